#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Zanter {
using namespace Engine;

/// Where and how a projectile begins.
struct ProjectileLaunchInfo {
  Vec3 m_Position;
  Quat m_Rotation;
  Vec3 m_TargetPosition;
  Vec3 m_LaunchDirection;
  RayHit m_Hit;  // of a shot that ended there
};

}  // namespace Zanter
