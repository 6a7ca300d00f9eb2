#pragma once
#include <string>
#include <vector>

namespace Engine {
class Content;
}

namespace Zanter {

/// Checks the data for fights: abilities must fit the network protocol, launch tables must be complete, and each
/// character's pools and animators must cover everything that the character can start or leave behind. Returns one
/// message for each fault.
std::vector<std::string> CheckCharactersAndAbilities(Engine::Content& content);

}  // namespace Zanter
