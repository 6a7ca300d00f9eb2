#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// How a pawn really moves, for bots that steer around it. Its movement tells each place where it comes to stand.
class NavMeshAgentWrapper {
public:
  /// Whoever steers divides by velocities, so none is quite zero.
  static constexpr Vec3 SmallNonZeroVector{1e-5f, 1e-5f, 1e-5f};

  void UpdatePosition(Vec3 position, float deltaTime) {
    if (deltaTime > 0) m_AgentVelocity = (position - m_LastUpdatedPosition) / deltaTime;
    m_LastUpdatedPosition = position;
  }
  /// It was put there, and didn't walk.
  void SnapToPosition(Vec3 position) {
    m_LastUpdatedPosition = position;
    m_AgentVelocity = SmallNonZeroVector;
  }

  Vec3 Velocity() const { return m_ForceStop || m_AgentVelocity == Vec3() ? SmallNonZeroVector : m_AgentVelocity; }
  Vec3 Position() const { return m_LastUpdatedPosition; }

  bool m_ForceStop = false;  // counts as standing, whatever it does

private:
  Vec3 m_AgentVelocity, m_LastUpdatedPosition;
};

}  // namespace Zanter
