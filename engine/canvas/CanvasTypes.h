#pragma once

namespace Engine {

class Types;

/// Registers the components and assets of this folder, so that content files can use them.
void AddCanvasTypes(Types& types);

}  // namespace Engine
