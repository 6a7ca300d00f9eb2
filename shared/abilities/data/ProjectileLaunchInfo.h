#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Zanter {
using namespace Engine;

/// Initial position and direction of a projectile.
struct ProjectileLaunchInfo {
  Vec3 m_Position;
  Quat m_Rotation;
  Vec3 m_TargetPosition;
  Vec3 m_LaunchDirection;
  RayHit m_Hit;  // for a hitscan attack, the point that it has hit
};

}  // namespace Zanter
