#include "engine/physics/Separation.h"

#include <gtest/gtest.h>

#include "engine/math/Random.h"

using namespace Engine;

namespace {

Vec3 Anywhere(Random& random, float size) { return random.InSphere() * size; }
Quat AnyTurn(Random& random) { return Quat::AngleAxis(random.Float(0, 360), random.InSphere()); }

Solid Turn(Solid solid, Quat turn) {
  solid.m_centre = turn * solid.m_centre;
  for (Vec3& axis : solid.m_axes) axis = turn * axis;
  if (solid.m_kind == Solid::Upright) solid.m_kind = Solid::Oriented;
  return solid;
}

TEST(GapTest, DistancesOfEveryPairOfShapes) {
  const Solid box(Shape::OfBox({2, 2, 2}), {}, {});
  const Solid tilted(Shape::OfBox({2, 2, 2}), {}, Quat::FromEuler(0, 0, 45));
  const Solid triangle({Vec3{-5, 0, -5}, Vec3{0, 0, 5}, Vec3{5, 0, -5}});
  const float root = std::sqrt(2.0f);
  const auto sphere = [](Vec3 at) { return Solid(Shape::OfSphere(0.5f), at, {}); };
  const auto capsule = [](Vec3 at, Quat turn = {}) { return Solid(Shape::OfCapsule(0.5f, 3), at, turn); };
  const Quat lying = Quat::FromEuler(0, 0, 90);
  const struct {
    Solid m_a, m_b;
    float m_distance;
    Vec3 m_normal;
  } table[] = {
      {sphere({3, 0, 0}), box, 1.5f, Vec3::Right},
      {sphere({2, 2, 0}), box, root - 0.5f, {root / 2, root / 2, 0}},
      {sphere({0.8f, 0.1f, 0}), box, -0.7f, Vec3::Right},  // the centre of the sphere is inside of the box
      {sphere({3, 0, 0}), sphere({0, 0, 0}), 2, Vec3::Right},
      {capsule({0, 4, 0}), box, 1.5f, Vec3::Up},
      {capsule({0, 4, 0}, lying), box, 2.5f, Vec3::Up},
      {capsule({0, 0, 3}), capsule({0, 0.3f, 0}, lying), 2, Vec3::Forward},
      {sphere({0, 3, 0}), tilted, 2.5f - root, Vec3::Up},
      {capsule({2, 2, 0}), tilted, (3 - root) / root - 0.5f, {root / 2, root / 2, 0}},
      // Even the line inside of the capsule touches the box.
      {capsule({0, 1.2f, 0}, lying), tilted, 1.2f - root - 0.5f, Vec3::Up},
      {sphere({0, -1, 0}), triangle, 0.5f, -Vec3::Up},
      {capsule({0, 0.9f, 0}), triangle, -0.6f, Vec3::Up},  // passes through the triangle
      {Solid(Shape::OfBox({1, 1, 1}), {0, 2, 0}, {}), triangle, 1.5f, Vec3::Up},
  };
  for (auto& row : table) {
    SCOPED_TRACE(&row - table);
    const Separation gap = SeparationBetween(row.m_a, row.m_b), back = SeparationBetween(row.m_b, row.m_a);
    EXPECT_NEAR(gap.m_distance, row.m_distance, 1e-4f);
    EXPECT_NEAR(back.m_distance, row.m_distance, 1e-4f);
    EXPECT_LT(Distance(gap.m_normal, row.m_normal), 1e-3f);
    EXPECT_LT(Distance(back.m_normal, -row.m_normal), 1e-3f);
  }
}

/// Upright shapes have a faster algorithm. When both shapes are rotated, the general one is used, and must have the
/// same result.
TEST(GapTest, FastPathMatchesGeneralAlgorithm) {
  Random random(3);
  int meetings = 0, grazed = 0;
  for (int i = 0; i < 20000; ++i) {
    const Solid walker(Shape::OfCapsule(0.4f, 1.8f), Anywhere(random, 4), {});
    const Vec3 size = Anywhere(random, 3) + Vec3{3, 3, 3};
    const Solid box(Shape::OfBox(size), {}, Quat::FromEuler(0, random.Float(0, 360), 0));
    const Quat turn = AnyTurn(random);
    const Solid turnedController = Turn(walker, turn), turnedBox = Turn(box, turn);

    const Separation quick = SeparationBetween(walker, box), general = SeparationBetween(turnedController, turnedBox);
    ASSERT_NEAR(quick.m_distance, general.m_distance, 1e-4f) << i;

    const Vec3 step = Anywhere(random, 3);
    SweepHit quickTouch, generalTouch;
    const bool meets = SweepAgainst(walker, step, box, 0.001f, quickTouch);
    if (meets != SweepAgainst(turnedController, turn * step, turnedBox, 0.001f, generalTouch)) {
      ++grazed;
      continue;
    }
    if (!meets) continue;
    ++meetings;
    ASSERT_NEAR(quickTouch.m_time, generalTouch.m_time, 1e-3f) << i;
    if (quick.m_distance < 0) continue;
    // The shapes must touch at the time that was found, and not before.
    Solid there = walker;
    there.m_centre += step * quickTouch.m_time;
    ASSERT_NEAR(SeparationBetween(there, box).m_distance, 0, 1e-4f) << i;
  }
  EXPECT_GT(meetings, 3000);
  EXPECT_LT(grazed, 10);
}

}  // namespace
