#pragma once
#include "engine/math/Bounds.h"

#include <memory>
#include <span>

namespace Engine {

struct CharacterCapsule;
struct Solid;

/// A navigation mesh in the binary format of the Detour library. A dtNavMesh that is created from the bytes takes
/// ownership of them.
struct BakedNavigation {
  std::unique_ptr<uint8_t[], void (*)(void*)> m_bytes;  // null if there is no walkable ground
  int m_size = 0;
};

/// Finds the ground in `area` on which a character of this shape can walk.
BakedNavigation BakeNavigation(std::span<const Solid> obstacles, const Bounds& area, const CharacterCapsule& walker);

}  // namespace Engine
