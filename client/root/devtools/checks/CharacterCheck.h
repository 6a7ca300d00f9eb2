#pragma once
#include <string>
#include <vector>

namespace Engine {
class Content;
}

namespace Zanter {

/// The content check's rules for fighting: abilities fit the wire, launch tables are complete, and each character's
/// pools and animators cover all that it can start or leave behind. Returns a line for each fault.
std::vector<std::string> CheckCharactersAndAbilities(Engine::Content& content);

}  // namespace Zanter
