#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers the classes of the shared and base layers that content files name: all that the game server reads.
void AddSharedTypes(Engine::Types& types);

}  // namespace Zanter
