#include "engine/math/Vec3.h"

namespace Engine {

Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float seconds, float maxSpeed) {
  // Each axis moves independently. The speed limit is divided among them in proportion to their distances.
  const Vec3 offset = to - from;
  const float distance = offset.Length();
  Vec3 next;
  for (int i = 0; i < 3; ++i) {
    const float limit = distance > 0 ? maxSpeed * Abs(offset[i]) / distance : maxSpeed;
    next[i] = SmoothDamp(from[i], to[i], velocity[i], smoothTime, seconds, limit);
  }
  return next;
}

}  // namespace Engine
