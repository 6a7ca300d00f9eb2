#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Engine {

/// Somebody who walks: an upright capsule and what it can do.
struct Capsule {
  float m_radius = 0.35f;
  float m_height = 1.8f;      // from the soles to the top
  float m_maxSlope = 45;      // degrees; steeper ground is a wall, and one slides down on it
  float m_stepHeight = 0.3f;  // what is no higher is climbed
  float m_skin = 0.001f;      // so deep it may sink into something; hides seams between tiles and rounding
  QueryFilter m_blockedBy;
};

struct Moved {
  Vec3 m_position;
  bool m_grounded;  // this move pressed onto ground that one can stand on
};

/// Moves a capsule that stands at `from` (its soles) and tells where it comes to stand. Nothing is remembered between
/// two calls, so taking a match back and playing it again gives the same bits. Allocates nothing.
///
///  1. Who begins inside something is pushed out by the shortest way.
///  2. The sideways part of the step slides along up to three obstacles, and climbs steps: up, over, down.
///  3. The vertical part follows. Downwards it ends on ground, and slides on where that is too steep.
///
/// There is no snapping down to the ground: the character controller's own downward speed keeps it on ramps.
Moved Move(const CollisionWorld& world, const Capsule& capsule, Vec3 from, Vec3 step);

}  // namespace Engine
