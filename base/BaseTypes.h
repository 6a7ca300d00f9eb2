#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers the classes of the base layer that content files name.
void AddBaseTypes(Engine::Types& types);

}  // namespace Zanter
