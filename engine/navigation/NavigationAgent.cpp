#include "engine/navigation/NavigationAgent.h"

#include "engine/navigation/NavigationMesh.h"

namespace Engine {

void NavigationAgent::SetPosition(Vec3 position) {
  constexpr float reached = 0.5f;  // in metres
  m_position = position;
  while (HasPath() && Distance(m_corners.front(), position) < reached) m_corners.erase(m_corners.begin());
}

void NavigationAgent::Warp(Vec3 position) {
  m_position = position;
  ResetPath();
}

bool NavigationAgent::SetDestination(const NavigationMesh& mesh, Vec3 destination) {
  const bool isFound = mesh.FindPath(m_position, destination, m_corners);
  if (isFound) m_corners.erase(m_corners.begin());  // the first corner is the current position
  return isFound;
}

Vec3 NavigationAgent::DesiredVelocity() const {
  return m_enabled && HasPath() ? (m_corners.front() - m_position).Normalized() * m_speed : Vec3();
}

}  // namespace Engine
