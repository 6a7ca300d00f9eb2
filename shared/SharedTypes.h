#pragma once
#include <span>
#include <string_view>

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers the classes of the shared and base layers that can occur in content files. This includes everything that
/// the game server reads.
void AddSharedTypes(Engine::Types& types);

/// Names of client classes that occur in shared files, such as those for the sounds of an arena. A program without the
/// client ignores them: `g_types.Skip(ClientTypeNames());`
std::span<const std::string_view> ClientTypeNames();

}  // namespace Zanter
