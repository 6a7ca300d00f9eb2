#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers all of the game's classes that content files can name. Every program that reads the client's files must
/// call this when it starts. Each layer and each topic has its own function for its classes.
void AddClientTypes(Engine::Types& types);

void AddDevtoolsTypes(Engine::Types& types);

}  // namespace Zanter
