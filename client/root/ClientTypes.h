#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers all classes of the game that content files name. Every program that reads the client's files calls it at
/// its start. Each layer and each topic has a list of its own.
void AddClientTypes(Engine::Types& types);

void AddDevtoolsTypes(Engine::Types& types);

}  // namespace Zanter
