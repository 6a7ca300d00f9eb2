#pragma once

namespace Engine {

class Types;

/// All components and assets of this folder that files may name.
void AddCanvasTypes(Types& types);

}  // namespace Engine
