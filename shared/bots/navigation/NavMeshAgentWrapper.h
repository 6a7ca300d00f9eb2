#pragma once
#include "engine/navigation/NavigationAgent.h"

namespace Zanter {

using namespace Engine;

/// Tells a pawn's navigation agent how the pawn really moves, for bots that steer around it. The pawn's movement tells
/// each place where it comes to stand. A server has no frames, so the agent hears of each change at once.
class NavMeshAgentWrapper {
public:
  /// Whoever steers divides by velocities, so none is quite zero.
  static constexpr Vec3 SmallNonZeroVector{1e-5f, 1e-5f, 1e-5f};

  NavigationAgent& NavAgent() { return m_NavMeshAgent; }
  void Activate() { m_NavMeshAgent.m_enabled = true; }
  void Deactivate() { m_NavMeshAgent.m_enabled = false; }

  void UpdatePosition(Vec3 position, float deltaTime) {
    if (deltaTime > 0) m_AgentVelocity = (position - Position()) / deltaTime;
    m_NavMeshAgent.SetPosition(position);
    HandOverVelocity();
  }
  /// It was put there, and didn't walk.
  void SnapToPosition(Vec3 position) {
    m_NavMeshAgent.Warp(position);
    m_AgentVelocity = SmallNonZeroVector;
    HandOverVelocity();
  }
  /// While it is set, it counts as standing, whatever it does.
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
