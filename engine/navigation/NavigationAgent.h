#pragma once
#include "engine/math/Vec3.h"

#include <vector>

namespace Engine {

class NavigationMesh;

/// Somebody on a navigation mesh. It moves nothing: whoever does tells it place and velocity, and asks where it wants
/// to go.
class NavigationAgent {
public:
  bool m_enabled = true;
  float m_speed = 3.5f;  // m/s, at which it wants to follow its path
  Vec3 m_velocity;       // as others see it

  Vec3 Position() const { return m_position; }
  /// It has moved there, and leaves behind the corners that it has reached.
  void SetPosition(Vec3 position);
  /// It was put there, and has no path any more.
  void Warp(Vec3 position);

  /// False, and no path, when it can't get there.
  bool SetDestination(const NavigationMesh& mesh, Vec3 destination);
  void ResetPath() { m_corners.clear(); }
  bool HasPath() const { return !m_corners.empty(); }
  /// Towards its next corner. Zero without a path, and while it is disabled.
  Vec3 DesiredVelocity() const;

private:
  Vec3 m_position;
  std::vector<Vec3> m_corners;  // that lie ahead
};

}  // namespace Engine
