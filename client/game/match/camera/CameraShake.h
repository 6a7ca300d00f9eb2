#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// Shakes the camera after a hit. The shaking fades out over its duration.
class CameraShake {
public:
  /// `amount` is the largest offset along each axis of the world, in metres.
  void Start(Vec3 amount, float seconds) {
    m_amount = amount;
    m_duration = m_remaining = seconds;
  }
  void Advance(float deltaTime) { m_remaining = Max(0, m_remaining - deltaTime); }

  Vec3 Offset() const {
    if (m_remaining <= 0) return {};
    const float time = m_duration - m_remaining;
    // About ten times per second, with a different frequency for each axis
    const Vec3 swing{Sin(time * 60), Sin(time * 73), Sin(time * 67)};
    return Scale(m_amount, swing) * (m_remaining / m_duration);
  }

private:
  Vec3 m_amount;
  float m_duration = 0, m_remaining = 0;
};

}  // namespace Zanter
