#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Engine {

/// The shape and abilities of a walking character: an upright capsule.
struct CharacterCapsule {
  float m_radius = 0.35f;
  float m_height = 1.8f;      // in metres, including the round ends
  float m_maxSlope = 45;      // in degrees; steeper ground counts as a wall, on which the character slides down
  float m_stepHeight = 0.3f;  // maximum height of steps that the character climbs
  /// Tolerated overlap with obstacles, which hides gaps between floor tiles and rounding errors.
  float m_skin = 0.001f;
  QueryFilter m_blockedBy;
};

struct MoveResult {
  Vec3 m_position;
  bool m_grounded;  // whether the move ended on ground that isn't too steep
};

/// Moves a capsule whose lower end is at `from`, and returns its new position. The function has no state, so simulating
/// a match again produces the same bits. It allocates no memory.
///
///  1. If the capsule begins inside an obstacle, it is pushed out by the shortest way.
///  2. The horizontal part of `step` slides along up to three obstacles. Unless `step` leads upwards, it also
///     climbs obstacles up to m_stepHeight: up, forward, down.
///  3. The vertical part follows. A downward movement ends on the ground, and slides on if the ground is too steep.
///
/// The capsule doesn't snap to the ground. On a downward ramp, the caller's own downward speed keeps it on the ground.
MoveResult Move(const CollisionWorld& world, const CharacterCapsule& capsule, Vec3 from, Vec3 step);

}  // namespace Engine
