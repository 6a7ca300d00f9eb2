#pragma once
#include "engine/navigation/NavigationAgent.h"

namespace Zanter {

using namespace Engine;

/// Passes the actual movement of a pawn to its navigation agent, so that bots can avoid it. The pawn's movement handler
/// reports each new position. The agent is updated immediately and not once per frame, because a server has no frames.
class NavMeshAgentWrapper {
public:
  /// Used instead of zero, because the avoidance code divides by velocities.
  static constexpr Vec3 SmallNonZeroVector{1e-5f, 1e-5f, 1e-5f};

  NavigationAgent& NavAgent() { return m_NavMeshAgent; }
  void Activate() { m_NavMeshAgent.m_enabled = true; }
  void Deactivate() { m_NavMeshAgent.m_enabled = false; }

  void UpdatePosition(Vec3 position, float deltaTime) {
    if (deltaTime > 0) m_AgentVelocity = (position - Position()) / deltaTime;
    m_NavMeshAgent.SetPosition(position);
    HandOverVelocity();
  }
  /// For a pawn that was placed at a position without walking there.
  void SnapToPosition(Vec3 position) {
    m_NavMeshAgent.Warp(position);
    m_AgentVelocity = SmallNonZeroVector;
    HandOverVelocity();
  }
  /// While set, the agent reports no movement, whatever the pawn does.
  void SetForceStop(bool forceStop) {
    m_ForceStop = forceStop;
    HandOverVelocity();
  }

  Vec3 Velocity() const { return m_ForceStop || m_AgentVelocity == Vec3() ? SmallNonZeroVector : m_AgentVelocity; }
  Vec3 Position() const { return m_NavMeshAgent.Position(); }

private:
  void HandOverVelocity() {
    if (m_NavMeshAgent.m_enabled) m_NavMeshAgent.m_velocity = Velocity();
  }

  NavigationAgent m_NavMeshAgent;
  Vec3 m_AgentVelocity;
  bool m_ForceStop = false;
};

}  // namespace Zanter
