#pragma once
#include "engine/physics/Solid.h"

namespace Engine {

/// The way between two solids. The normal points from the second to the first. Negative when they overlap: then it is
/// the shortest way out.
struct Separation {
  float m_distance;
  Vec3 m_normal;
};
Separation SeparationBetween(const Solid& a, const Solid& b);

/// Where a moving solid meets another.
struct SweepHit {
  float m_time;  // the part of the step that is free, from 0 to 1
  Vec3 m_normal;
};
/// Tells whether a step takes the solid into the other one by more than the skin. What only grazes it, like the next
/// tile of an even floor, doesn't count. `touch` is filled in only then.
bool SweepAgainst(const Solid& moving, Vec3 step, const Solid& other, float skin, SweepHit& touch);

}  // namespace Engine
