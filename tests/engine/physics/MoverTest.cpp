#include "engine/physics/Mover.h"

#include <gtest/gtest.h>

#include "engine/geometry/CollisionMesh.h"
#include "engine/math/Random.h"

using namespace Engine;

namespace {

struct Block {
  Vec3 m_from, m_to;  // two opposite corners
  Vec3 m_turn = {};   // Euler angles about the centre
};

void Build(CollisionWorld& world, std::span<const Block> blocks) {
  for (const Block& block : blocks) {
    world.Add({.m_shape = Shape::OfBox(block.m_to - block.m_from),
               .m_position = (block.m_from + block.m_to) / 2,
               .m_rotation = Quat::FromEuler(block.m_turn)});
  }
}

/// Returns a box whose top starts at the origin and rises along the z axis.
Block Ramp(float degrees) {
  const float s = Sin(degrees * RadiansPerDegree), c = Cos(degrees * RadiansPerDegree);
  const Vec3 middle = Vec3{0, s, c} * 5 + Vec3{0, -c, s} * 0.5f;
  return {middle - Vec3{5, 0.5f, 5}, middle + Vec3{5, 0.5f, 5}, {-degrees, 0, 0}};
}

const Block Floor{{-50, -1, -50}, {50, 0, 50}};

/// Moves for one second with 60 ticks, with a downward speed that keeps the capsule on the ground.
TEST(MoverTest, WalksForOneSecond) {
  const struct {
    const char* m_name;
    std::vector<Block> m_blocks;
    Vec3 m_from, m_speed, m_to;
    bool m_grounded = true;
  } table[] = {
      {"free floor", {Floor}, {0, 0, 0}, {3, -6, 4}, {3, 0, 4}},
      {"nothing below", {}, {0, 0, 0}, {3, -6, 4}, {3, -6, 4}, false},
      {"onto the floor", {Floor}, {0, 3, 0}, {0, -6, 0}, {0, 0, 0}},
      {"a wall stops", {Floor, {{-5, 0, 2}, {5, 3, 3}}}, {0, 0, 0}, {0, -6, 5}, {0, 0, 1.65f}},
      {"along a wall", {Floor, {{-9, 0, 2}, {9, 3, 3}}}, {0, 0, 0}, {3, -6, 5}, {3, 0, 1.65f}},
      {"into a corner",
       {Floor, {{-9, 0, 2}, {9, 3, 3}}, {{1, 0, -9}, {2, 3, 9}}},
       {0, 0, 0},
       {3, -6, 5},
       {0.65f, 0, 1.65f}},
      {"into a sharp corner",
       {Floor, {{-9, 0, 2}, {9, 3, 3}}, {{1, 0, -9}, {2, 3, 9}, {0, -45, 0}}},
       {0, 0, 0},
       {1, -6, 5},
       {-1.352f, 0, 1.65f}},
      {"a thin wall, fast", {Floor, {{-5, 0, 2}, {5, 3, 2.001f}}}, {0, 0, 0}, {0, -6, 600}, {0, 0, 1.65f}},
      {"out at the end of a wall that has just risen, not through the door behind",
       {Floor, {{-9, 0, -0.1f}, {9, 3, 0.1f}}, {{-2, 0, 0.25f}, {2, 2, 0.75f}}},
       {0, 0, 0.45f},
       {5, -6, 0},
       {5.267f, 0, 0.45f}},
      {"a step of 0.3", {Floor, {{-5, 0, 1}, {5, 0.3f, 9}}}, {0, 0, 0}, {0, -6, 4}, {0, 0.3f, 4}},
      {"a step of 0.35", {Floor, {{-5, 0, 1}, {5, 0.35f, 9}}}, {0, 0, 0}, {0, -6, 4}, {0, 0, 0.65f}},
      {"a step, slowly", {Floor, {{-5, 0, 0.5f}, {5, 0.3f, 9}}}, {0, 0, 0}, {0, -6, 1}, {0, 0.3f, 1}},
      {"a ledge of two steps", {Floor, {{-5, 0, 1}, {5, 0.6f, 9}}}, {0, 0, 0}, {0, -6, 4}, {0, 0, 0.65f}},
      {"a stair",
       {Floor, {{-5, 0, 1}, {5, 0.3f, 9}}, {{-5, 0, 1.4f}, {5, 0.6f, 9}}, {{-5, 0, 1.8f}, {5, 0.9f, 9}}},
       {0, 0, 0},
       {0, -6, 4},
       {0, 0.9f, 4}},
      {"a step under a low ceiling",
       {Floor, {{-5, 0, 1}, {5, 0.3f, 9}}, {{-5, 1.7f, 1}, {5, 3, 9}}},
       {0, 0, 0},
       {0, -6, 4},
       {0, 0, 0.65f}},
      {"down from a ledge", {Floor, {{-5, 0, -9}, {5, 1, 1}}}, {0, 1, 0}, {0, -6, 4}, {0, 0, 4}},
      {"under a bridge", {Floor, {{-5, 1.81f, 1}, {5, 3, 3}}}, {0, 0, 0}, {0, -6, 4}, {0, 0, 4}},
      {"a seam between tiles",
       {{{-50, -1, -50}, {0, 0, 50}}, {{0, -1, -50}, {50, 0, 50}}},
       {-2, 0, 0},
       {4, -6, 0.5f},
       {2, 0, 0.5f}},
      {"pressed against a ceiling", {{{-5, 2, -5}, {5, 3, 5}}}, {0, 0, 0}, {0, 6, 1}, {0, 0.2f, 1}, false},
  };
  for (auto& row : table) {
    SCOPED_TRACE(row.m_name);
    CollisionWorld world;
    Build(world, row.m_blocks);
    MoveResult at{row.m_from, false};
    for (int i = 0; i < 60; ++i) at = Move(world, {}, at.m_position, row.m_speed / 60);
    EXPECT_LT(Distance(at.m_position, row.m_to), 0.005f)
        << at.m_position.x << ", " << at.m_position.y << ", " << at.m_position.z;
    EXPECT_EQ(at.m_grounded, row.m_grounded);
  }
}

TEST(MoverTest, Ramps) {
  // On a slope, the rounded end of the capsule keeps its lowest point a little above the ground.
  const auto soles = [](float degrees, float z) {
    return z * Tan(degrees * RadiansPerDegree) + 0.35f * (1 / Cos(degrees * RadiansPerDegree) - 1);
  };
  for (float degrees : {10.0f, 30.0f, 44.0f}) {
    SCOPED_TRACE(degrees);
    CollisionWorld world;
    Build(world, std::array{Floor, Ramp(degrees)});
    Vec3 at{0, 0, -1};
    for (int i = 0; i < 60; ++i) {
      const MoveResult moved = Move(world, {}, at, Vec3{0, -6, 4} / 60);
      ASSERT_TRUE(moved.m_grounded) << i;
      at = moved.m_position;
    }
    EXPECT_LT(Distance(at, {0, soles(degrees, 3), 3}), 0.02f) << at.y << ", " << at.z;
    for (int i = 0; i < 60; ++i) {
      const MoveResult moved = Move(world, {}, at, Vec3{0, -6, -4} / 60);
      ASSERT_TRUE(moved.m_grounded) << i;
      at = moved.m_position;
    }
    EXPECT_LT(Distance(at, {0, 0, -1}), 0.02f) << at.y << ", " << at.z;
  }
  // If a slope is too steep, it acts like a wall from below, and the capsule slides down from above.
  CollisionWorld world;
  Build(world, std::array{Floor, Ramp(60)});
  Vec3 at{0, 0, -1};
  for (int i = 0; i < 60; ++i) at = Move(world, {}, at, Vec3{0, -6, 4} / 60).m_position;
  EXPECT_LT(at.y, 0.01f);
  at = {0, soles(60, 2), 2};
  EXPECT_FALSE(Move(world, {}, at, {0, -0.1f, 0}).m_grounded);
  for (int i = 0; i < 60; ++i) at = Move(world, {}, at, {0, -0.1f, 0}).m_position;
  EXPECT_LT(at.y, 0.01f);
  EXPECT_LT(at.z, 0);
}

/// Returns a floor with boxes in all orientations, balls and a pile of triangles. Each collider has a fixed number that
/// doesn't depend on the order in which they are added.
std::vector<ColliderSettings> Playground() {
  Random random(11);
  std::vector<ColliderSettings> all = {{.m_shape = Shape::OfBox({60, 1, 60}), .m_position = {0, -0.5f, 0}}};
  const auto anyPosition = [&] {
    const float x = random.Float(-15, 15), y = random.Float(-0.5f, 1), z = random.Float(-15, 15);
    return Vec3{x, y, z};
  };
  for (int i = 0; i < 260; ++i) {
    const float width = random.Float(0.3f, 3), height = random.Float(0.1f, 3), yaw = random.Float(0, 360);
    const Vec3 axis = random.InSphere();
    const Quat tilt = i % 3 ? Quat() : Quat::AngleAxis(random.Float(0, 90), axis);
    all.push_back({.m_shape = Shape::OfBox({width, height, 1}),
                   .m_position = anyPosition(),
                   .m_rotation = Quat::FromEuler(0, i % 2 ? yaw : 0, 0) * tilt});
  }
  for (int i = 0; i < 20; ++i) {
    all.push_back({.m_shape = Shape::OfSphere(random.Float(0.2f, 1)), .m_position = anyPosition()});
    all.push_back({.m_shape = Shape::OfCapsule(0.4f, 2),
                   .m_position = anyPosition(),
                   .m_rotation = Quat::FromEuler(anyPosition())});
  }
  std::vector<Vec3> points;
  std::vector<uint32_t> indices;
  for (uint32_t i = 0; i < 90; ++i) {
    indices.push_back(i);
    points.push_back(anyPosition() / 5);
  }
  all.push_back({.m_shape = Shape::OfMesh(std::make_shared<CollisionMesh>(points, indices))});
  for (size_t i = 0; i < all.size(); ++i) all[i].m_number = int(i + 1);
  return all;
}

/// Client and server must calculate the same positions, regardless of the compiler and of the order in which they have
/// created doors and props.
TEST(MoverTest, ResultsAreBitExactInAnyOrderOfCreation) {
  std::vector<ColliderSettings> all = Playground();
  Random random(4);
  for (int order = 0; order < 5; ++order) {
    SCOPED_TRACE(order);
    CollisionWorld world;
    for (const ColliderSettings& settings : all) world.Add(settings);
    uint64_t hash = 14695981039346656037u;
    Random walk(9);
    Vec3 at, step;
    for (int i = 0; i < 12000; ++i) {
      if (i % 600 == 0) at = {walk.Float(-12, 12), 3, 0};
      if (i % 60 == 0) step = Quat::FromEuler(0, walk.Float(0, 360), 0) * Vec3{0, i % 1200 ? -0.1f : 0.05f, 0.1f};
      at = Move(world, {}, at, step).m_position;
      ASSERT_TRUE(at.IsFinite()) << i;
      for (int axis = 0; axis < 3; ++axis) hash = (hash ^ std::bit_cast<uint32_t>(at[axis])) * 1099511628211u;
    }
    EXPECT_EQ(hash, 7532632960895464998u);
    for (size_t i = all.size() - 1; i > 0; --i) std::swap(all[i], all[size_t(random.Int(0, int(i) + 1))]);
  }
}

/// Even among many obstacles, no movement may end inside of an obstacle, and most movements must not be blocked
/// completely.
TEST(MoverTest, NeverEndsInsideAnObstacle) {
  CollisionWorld world;
  for (const ColliderSettings& settings : Playground()) world.Add(settings);
  const CharacterCapsule capsule;
  const auto overlaps = [&](Vec3 at, float by) {
    std::vector<ColliderId> found;
    const Shape shape = Shape::OfCapsule(capsule.m_radius - by, capsule.m_height - 2 * by);
    world.Overlap(shape, at + Vec3::Up * (capsule.m_height / 2), {}, found);
    return !found.empty();
  };
  Random random(5);
  int touching = 0, resting = 0;
  for (int walker = 0; walker < 300; ++walker) {
    Vec3 at{random.Float(-12, 12), 4, 0};
    at.z = random.Float(-12, 12);
    for (int i = 0; i < 120; ++i) {
      const Vec3 step = Quat::FromEuler(0, float(i / 30 * 100 + walker * 7), 0) * Vec3{0, -0.1f, 0.12f};
      const Vec3 before = at;
      at = Move(world, capsule, at, step).m_position;
      EXPECT_FALSE(overlaps(at, 0.003f)) << walker << " " << i;
      touching += overlaps(at, -0.003f);
      resting += at == before;
    }
  }
  EXPECT_GT(touching, 18000);
  EXPECT_LT(resting, 9000);
}

}  // namespace
