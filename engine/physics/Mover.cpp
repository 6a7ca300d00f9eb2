#include "engine/physics/Mover.h"

#include "engine/physics/Separation.h"

namespace Engine {
namespace {

/// The planes that a movement has hit so far, and the direction that is still free.
class Planes {
public:
  bool IsFull() const { return m_count == 3; }

  /// Adds a plane and returns the step redirected along it. On a ramp, the horizontal speed stays the same. If the
  /// result leads into an earlier plane, the step follows the edge between both. If a third plane blocks that edge,
  /// returns zero.
  Vec3 Redirect(Vec3 step, Vec3 normal, bool isRamp) {
    const Vec3 along = step - (isRamp ? Vec3::Up / normal.y : normal) * Dot(step, normal);
    const int older = m_count;
    m_normals[m_count++] = normal;
    for (int i = 0; i < older; ++i) {
      if (Dot(along, m_normals[i]) >= -Tolerance) continue;
      const Vec3 edge = Cross(normal, m_normals[i]).Normalized();
      const Vec3 alongBoth = edge * Dot(step, edge);
      for (int j = 0; j < older; ++j) {
        if (j != i && Dot(alongBoth, m_normals[j]) < -Tolerance) return {};
      }
      return alongBoth;
    }
    return along;
  }

private:
  static constexpr float Tolerance = 1e-6f;
  Vec3 m_normals[3];
  int m_count = 0;
};

class Mover {
public:
  Mover(const CollisionWorld& world, const CharacterCapsule& capsule, Vec3 from, Vec3 step)
      : m_world(world), m_capsule(capsule), m_minNormalY(Cos(capsule.m_maxSlope * RadiansPerDegree)), m_at(from) {
    m_solid.m_radius = capsule.m_radius;
    m_solid.m_halfExtents.y = Max(capsule.m_height / 2 - capsule.m_radius, 0);
    m_margin = Abs(step) + Vec3::Up * capsule.m_stepHeight;
  }

  void PushOut();
  void Slide(Vec3 step, bool mayClimb);
  void Rise(float height) { m_at.y += height * Sweep({0, height, 0}).m_time; }
  void Fall(float depth);
  MoveResult Result() const { return {m_at, m_grounded}; }

private:
  struct Hit {
    float m_time = 1;  // fraction of the step before the hit
    Vec3 m_normal;
    const Solid* m_solid = nullptr;  // valid until the next sweep
    explicit operator bool() const { return m_solid; }
  };

  void PlaceSolid() { m_solid.m_centre = m_at + Vec3::Up * (m_solid.m_halfExtents.y + m_solid.m_radius); }
  void UpdateObstacles(Vec3 step);
  Hit Sweep(Vec3 step);
  bool Climb(Vec3 motion, float& left);

  const CollisionWorld& m_world;
  const CharacterCapsule& m_capsule;
  const float m_minNormalY;  // minimum y of the normal of ground that isn't too steep
  Vec3 m_at;                 // lower end of the capsule
  Solid m_solid;
  bool m_grounded = false;

  Vec3 m_margin;
  Bounds m_known = Bounds::Empty;  // region for which m_obstacles is complete
  std::span<const CollisionWorld::Obstacle> m_obstacles;
};

/// Updates the list of obstacles if the step could leave the known region. Most moves query the world only once.
void Mover::UpdateObstacles(Vec3 step) {
  PlaceSolid();
  Bounds swept = m_solid.GetBounds();
  swept.Add(Bounds{swept.m_min + step, swept.m_max + step});
  if (m_known.Contains(swept.m_min) && m_known.Contains(swept.m_max)) return;
  m_known = swept.Expanded(m_margin + Vec3::One * m_capsule.m_skin);
  m_obstacles = m_world.ObstaclesIn(m_known, m_capsule.m_blockedBy);
}

Mover::Hit Mover::Sweep(Vec3 step) {
  UpdateObstacles(step);
  Hit first;
  uint64_t order = 0;
  for (const auto& obstacle : m_obstacles) {
    SweepHit contact;
    if (!SweepAgainst(m_solid, step, obstacle.m_solid, m_capsule.m_skin, contact)) continue;
    if (first && std::pair(contact.m_time, obstacle.m_order) > std::pair(first.m_time, order)) continue;
    first = {contact.m_time, contact.m_normal, &obstacle.m_solid};
    order = obstacle.m_order;
  }
  return first;
}

/// Takes small steps, because a long one could lead through another obstacle, such as the door behind a character when
/// a wall rises on them.
void Mover::PushOut() {
  constexpr float longestStep = 0.05f;  // metres
  for (int i = 0; i < 16; ++i) {
    UpdateObstacles({});
    Separation deepest{-m_capsule.m_skin, {}};
    uint64_t order = 0;
    for (const auto& obstacle : m_obstacles) {
      const Separation gap = SeparationBetween(m_solid, obstacle.m_solid);
      if (std::pair(gap.m_distance, obstacle.m_order) >= std::pair(deepest.m_distance, order)) continue;
      deepest = gap;
      order = obstacle.m_order;
    }
    if (order == 0) return;
    m_at -= deepest.m_normal * Max(deepest.m_distance, -longestStep);
  }
}

void Mover::Slide(Vec3 step, bool mayClimb) {
  Planes planes;
  Vec3 motion = step;
  float left = 1;  // fraction of the step
  for (int i = 0; i < 6 && motion.SquaredLength() > 0; ++i) {
    const Hit hit = Sweep(motion * left);
    m_at += motion * (left * hit.m_time);
    if (!hit) return;
    left *= 1 - hit.m_time;
    Vec3 normal = hit.m_normal;
    const bool isRamp = normal.y >= m_minNormalY;
    if (!isRamp) {
      if (mayClimb && Climb(motion, left)) continue;
      // Steep slopes act like vertical walls, so that nobody slides up.
      const Vec3 flat = Vec3{normal.x, 0, normal.z}.Normalized();
      if (flat.SquaredLength() > 0) normal = flat;
    }
    if (planes.IsFull()) return;
    motion = planes.Redirect(step, normal, isRamp);
  }
}

/// Tries to climb a stair or kerb: up, forward, and down to its surface. Returns false, with the position unchanged, if
/// there is none or it is too high.
bool Mover::Climb(Vec3 motion, float& left) {
  const Vec3 start = m_at;
  const float highest = m_capsule.m_stepHeight;
  Rise(highest);
  const float risen = m_at.y - start.y;
  const float ahead = left * Sweep(motion * left).m_time;
  m_at += motion * ahead;
  const Hit ground = Sweep({0, -risen, 0});
  m_at.y -= risen * ground.m_time;
  // The capsule's round end touches the edge of a stair above its lower end, so the height limit applies to the edge.
  const float rim = m_at.y - start.y + m_capsule.m_radius * (1 - ground.m_normal.y);
  const bool climbed = (motion * ahead).SquaredLength() > 1e-8f && ground &&
                       ground.m_solid->GroundNormalY(ground.m_normal) >= m_minNormalY &&
                       rim <= highest + m_capsule.m_skin;
  if (climbed) {
    left -= ahead;
  } else {
    m_at = start;
  }
  return climbed;
}

void Mover::Fall(float depth) {
  Planes planes;
  const Vec3 down{0, -depth, 0};
  Vec3 motion = down;
  float left = 1;
  while (motion.SquaredLength() > 0) {
    const Hit hit = Sweep(motion * left);
    m_at += motion * (left * hit.m_time);
    if (!hit) return;
    left *= 1 - hit.m_time;
    m_grounded = hit.m_solid->GroundNormalY(hit.m_normal) >= m_minNormalY;
    if (m_grounded || planes.IsFull()) return;
    motion = planes.Redirect(down, hit.m_normal, false);
  }
}

}  // namespace

MoveResult Move(const CollisionWorld& world, const CharacterCapsule& capsule, Vec3 from, Vec3 step) {
  if (!from.IsFinite() || !step.IsFinite()) return {from, false};
  Mover mover(world, capsule, from, step);
  mover.PushOut();
  mover.Slide({step.x, 0, step.z}, step.y <= 0);
  if (step.y > 0) mover.Rise(step.y);
  if (step.y < 0) mover.Fall(-step.y);
  return mover.Result();
}

}  // namespace Engine
