#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers all classes of the client that content files name. Every program that reads them calls it at its start.
void AddClientTypes(Engine::Types& types);

}  // namespace Zanter
