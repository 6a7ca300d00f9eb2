#pragma once
#include <cstdint>

namespace Zanter {

enum class CollisionSurfaceType : int32_t {
  Default,
  Wood,
  Concrete,
  Steel,
  Vinyl,
  Plastic,
  Glass,
  Goal,
  TBD2,
  TBD3,
  Stone
};

}  // namespace Zanter
