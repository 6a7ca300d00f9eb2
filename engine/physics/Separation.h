#pragma once
#include "engine/physics/Solid.h"

namespace Engine {

/// The distance between two solids. The normal points from the second to the first. If they overlap, the distance is
/// negative, and the normal is the shortest way out.
struct Separation {
  float m_distance;
  Vec3 m_normal;
};
Separation SeparationBetween(const Solid& a, const Solid& b);

/// The first contact of a moving solid with another one.
struct SweepHit {
  float m_time;  // fraction of the step before the contact, from 0 to 1
  Vec3 m_normal;
};
/// Returns whether a step moves the solid into the other one by more than `skin`. A mere touch doesn't count, such as
/// that of the next tile of a level floor. `hit` is only set if the result is true.
bool SweepAgainst(const Solid& moving, Vec3 step, const Solid& other, float skin, SweepHit& hit);

}  // namespace Engine
