#pragma once
#include "engine/render/Mesh.h"

namespace Engine::Shapes {

// Simple meshes, around the middle unless told otherwise, with normals and places on a texture. Sizes are metres.

MeshData Box(Vec3 size = Vec3::One);

}  // namespace Engine::Shapes
