#pragma once
#include <span>
#include <string_view>

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers the classes of the shared and base layers that content files name: all that the game server reads.
void AddSharedTypes(Engine::Types& types);

/// Names of the client's classes that shared files mention, such as the sounds of an arena. A program without the
/// client skips them: `g_types.Skip(ClientTypeNames());`
std::span<const std::string_view> ClientTypeNames();

}  // namespace Zanter
