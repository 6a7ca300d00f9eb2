#pragma once
#include "engine/math/Bounds.h"

#include <memory>

namespace Engine {

struct Capsule;
class CollisionWorld;

/// A navigation mesh in the library's own form. Who makes a mesh of the bytes releases them to it.
struct BakedNavigation {
  std::unique_ptr<uint8_t[], void (*)(void*)> m_bytes;  // none when there is nowhere to stand
  int m_size = 0;
};

BakedNavigation BakeNavigation(const CollisionWorld& world, const Bounds& area, const Capsule& walker);

}  // namespace Engine
