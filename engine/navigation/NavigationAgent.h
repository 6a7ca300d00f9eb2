#pragma once
#include "engine/math/Vec3.h"

#include <vector>

namespace Engine {

class NavigationMesh;

/// A character that finds its way on a navigation mesh. It doesn't move anything itself: its owner sets position and
/// velocity, and gets the velocity at which it should move.
class NavigationAgent {
public:
  bool m_enabled = true;
  float m_speed = 3.5f;  // desired speed along the path, in metres per second
  Vec3 m_velocity;       // current velocity, set by the owner

  Vec3 Position() const { return m_position; }
  /// Call this when the character has moved. Removes the corners of the path that it has reached.
  void SetPosition(Vec3 position);
  /// Call this after the character was teleported. Removes its path.
  void Warp(Vec3 position);

  /// Returns false, and removes the path, if the destination can't be reached.
  bool SetDestination(const NavigationMesh& mesh, Vec3 destination);
  void ResetPath() { m_corners.clear(); }
  bool HasPath() const { return !m_corners.empty(); }
  /// Returns the velocity towards the next corner of the path. Zero without a path, or while the agent is disabled.
  Vec3 DesiredVelocity() const;

private:
  Vec3 m_position;
  std::vector<Vec3> m_corners;  // corners ahead of the character
};

}  // namespace Engine
