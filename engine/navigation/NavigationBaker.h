#pragma once
#include "engine/math/Bounds.h"

#include <memory>
#include <span>

namespace Engine {

struct Capsule;
struct Solid;

/// A navigation mesh in the library's own form. Who makes a mesh of the bytes releases them to it.
struct BakedNavigation {
  std::unique_ptr<uint8_t[], void (*)(void*)> m_bytes;  // none when there is nowhere to stand
  int m_size = 0;
};

BakedNavigation BakeNavigation(std::span<const Solid> obstacles, const Bounds& area, const Capsule& walker);

}  // namespace Engine
