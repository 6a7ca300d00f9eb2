#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// A blow that the camera feels: it swings to and fro, and comes to rest.
class CameraShake {
public:
  /// So far at most, in metres along each axis of the world.
  void Start(Vec3 amount, float seconds) {
    m_amount = amount;
    m_duration = m_remaining = seconds;
  }
  void Advance(float deltaTime) { m_remaining = Max(0, m_remaining - deltaTime); }

  Vec3 Offset() const {
    if (m_remaining <= 0) return {};
    const float time = m_duration - m_remaining;
    const Vec3 swing{Sin(time * 60), Sin(time * 73), Sin(time * 67)};  // about ten times a second, never in step
    return Scale(m_amount, swing) * (m_remaining / m_duration);
  }

private:
  Vec3 m_amount;
  float m_duration = 0, m_remaining = 0;
};

}  // namespace Zanter
