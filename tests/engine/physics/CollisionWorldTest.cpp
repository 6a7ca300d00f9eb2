#include "engine/physics/CollisionWorld.h"

#include <gtest/gtest.h>

#include "engine/geometry/CollisionMesh.h"
#include "engine/math/Random.h"
#include "engine/physics/Separation.h"

using namespace Engine;

namespace {

/// Two triangles that face up. They form a square around the origin with sides of 2 m.
std::shared_ptr<CollisionMesh> Square() {
  const uint32_t indices[] = {0, 1, 2, 0, 2, 3, 7, 8, 9};  // the last triangle refers to points that don't exist
  return std::make_shared<CollisionMesh>(std::vector<Vec3>{{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}}, indices);
}

TEST(CollisionWorldTest, RaycastHitsEveryShape) {
  const Quat lying = Quat::FromEuler(0, 0, 90);
  const struct {
    ColliderSettings m_collider;
    Ray m_ray;
    float m_distance;  // -1 if nothing is hit
    Vec3 m_normal = {};
    int m_triangle = -1;
  } table[] = {
      {{.m_shape = Shape::OfBox({2, 2, 2})}, {{5, 0.5f, 0}, {-3, 0, 0}}, 4, Vec3::Right},
      {{.m_shape = Shape::OfBox({2, 2, 2})}, {{5, 1.5f, 0}, {-3, 0, 0}}, -1},
      {{.m_shape = Shape::OfBox({2, 2, 2})}, {{5, 0, 0}, {3, 0, 0}}, -1},
      {{.m_shape = Shape::OfBox({2, 2, 2})}, {{0.5f, 0, 0}, {3, 0, 0}}, -1},  // starts inside of the box
      {{.m_shape = Shape::OfBox({2, 2, 2})}, {{5, 0, 0}, {0, 0, 0}}, -1},
      {{.m_shape = Shape::OfBox({2, 2, 2}), .m_rotation = Quat::FromEuler(0, 45, 0)},
       {{5, 0, 0.1f}, {-1, 0, 0}},
       5 - std::sqrt(2.0f) + 0.1f,
       {std::sqrt(0.5f), 0, std::sqrt(0.5f)}},
      {{.m_shape = Shape::OfSphere(1)}, {{0, 0, -90}, {0, 0, 1}}, 89, -Vec3::Forward},
      {{.m_shape = Shape::OfSphere(1)}, {{0, 1.01f, -90}, {0, 0, 1}}, -1},
      {{.m_shape = Shape::OfCapsule(0.5f, 3)}, {{4, 0.9f, 0}, {-1, 0, 0}}, 3.5f, Vec3::Right},
      {{.m_shape = Shape::OfCapsule(0.5f, 3)}, {{0, 9, 0}, {0, -1, 0}}, 7.5f, Vec3::Up},
      {{.m_shape = Shape::OfCapsule(0.5f, 3), .m_rotation = lying},
       {{1.2f, 9, 0}, {0, -1, 0}},
       8.54174f,
       {0.4f, 0.916515f, 0}},
      {{.m_shape = Shape::OfMesh(Square())}, {{0.5f, 3, -0.5f}, {0, -1, 0}}, 3, Vec3::Up, 1},
      {{.m_shape = Shape::OfMesh(Square())}, {{-0.5f, -3, 0.5f}, {0, 1, 0}}, 3, -Vec3::Up, 0},
      {{.m_shape = Shape::OfMesh(Square(), {3, 1, 1}), .m_position = {0, 1, 0}, .m_rotation = lying},
       {{4, 3.5f, 0.1f}, {-1, 0, 0}},
       4,
       Vec3::Right,
       1},
      {{.m_shape = Shape::OfMesh(Square())}, {{1.5f, 3, 0}, {0, -1, 0}}, -1},
  };
  for (auto& row : table) {
    SCOPED_TRACE(&row - table);
    CollisionWorld world;
    world.Add(row.m_collider);
    const auto hit = world.Raycast(row.m_ray, 100);
    ASSERT_EQ(hit.has_value(), row.m_distance >= 0);
    if (!hit) continue;
    EXPECT_NEAR(hit->m_distance, row.m_distance, 1e-3f);
    EXPECT_LT(Distance(hit->m_normal, row.m_normal), 1e-3f);
    EXPECT_EQ(hit->m_triangle, row.m_triangle);
    EXPECT_FALSE(world.Raycast(row.m_ray, row.m_distance - 0.01f));
  }
}

TEST(CollisionWorldTest, ChangesTakeEffectWithTheNextQuery) {
  CollisionWorld world;
  const Ray down{{0, 10, 0}, {0, -1, 0}};
  const ColliderId floor = world.Add({.m_shape = Shape::OfBox({9, 1, 9}), .m_layer = 3});
  const ColliderId zone = world.Add({.m_shape = Shape::OfBox({1, 5, 1}), .m_isTrigger = true});
  EXPECT_EQ(world.Raycast(down, 50)->m_id, floor);
  EXPECT_EQ(world.Raycast(down, 50, {.m_triggers = true})->m_id, zone);
  EXPECT_FALSE(world.Raycast(down, 50, {.m_layers = ~(1u << 3)}));

  world.SetPose(floor, {0, 2, 0}, {});
  EXPECT_FLOAT_EQ(world.Raycast(down, 50)->m_distance, 7.5f);
  world.SetPose(floor, {20, 2, 0}, {});
  EXPECT_FALSE(world.Raycast(down, 50));

  ColliderSettings settings = *world.Find(floor);
  settings.m_position = {};
  settings.m_shape = Shape::OfSphere(2);
  world.Change(floor, settings);
  EXPECT_FLOAT_EQ(world.Raycast(down, 50)->m_distance, 8);

  world.Remove(floor);
  const ColliderId next = world.Add({.m_shape = Shape::OfSphere(1)});
  EXPECT_EQ(world.Find(floor), nullptr);
  world.SetPose(floor, {5, 5, 5}, {});
  EXPECT_EQ(world.Raycast(down, 50)->m_id, next);
}

/// Queries use a tree and a list. They must have the same results as checking each collider, while colliders are moved,
/// removed and added.
TEST(CollisionWorldTest, QueriesMatchBruteForce) {
  Random random(8);
  const auto anyPosition = [&] { return random.InSphere() * 12; };
  CollisionWorld world;
  std::vector<ColliderId> all;
  std::vector<RayHit> hits;
  std::vector<ColliderId> found, expected;
  int met = 0;
  for (int round = 0; round < 2000; ++round) {
    const int choice = random.Int(0, 8);
    if (choice < 3 || all.empty()) {
      const float size = random.Float(0.1f, 4);
      const Vec3 axis = random.InSphere();
      all.push_back(world.Add({.m_shape = Shape::OfBox({size, 1, 4 - size}),
                               .m_position = anyPosition(),
                               .m_rotation = Quat::AngleAxis(random.Float(0, 360), axis)}));
    } else if (choice < 5) {
      world.SetPose(all[size_t(random.Int(0, int(all.size())))], anyPosition(), {});
    } else if (choice == 5) {
      std::swap(all[size_t(random.Int(0, int(all.size())))], all.back());
      world.Remove(all.back());
      all.pop_back();
    }

    const Ray ray{anyPosition(), random.InSphere()};
    world.RaycastAll(ray, 15, hits);
    met += int(hits.size());
    const auto nearest = world.Raycast(ray, 15);
    ASSERT_EQ(nearest ? nearest->m_id : ColliderId::None, hits.empty() ? ColliderId::None : hits[0].m_id);

    const Shape ball = Shape::OfSphere(2);
    world.Overlap(ball, ray.m_origin, {}, found);
    expected.clear();
    size_t through = 0;
    for (ColliderId id : all) {
      const ColliderSettings& one = *world.Find(id);
      const Solid solid(one.m_shape, one.m_position, one.m_rotation);
      if (SeparationBetween(Solid(ball, ray.m_origin, {}), solid).m_distance < 0) expected.push_back(id);
      CollisionWorld alone;
      alone.Add(one);
      through += alone.Raycast(ray, 15).has_value();
    }
    std::sort(expected.begin(), expected.end());
    std::sort(found.begin(), found.end());
    ASSERT_EQ(found, expected) << round;
    ASSERT_EQ(hits.size(), through) << round;
  }
  EXPECT_GT(met, 1000);
}

TEST(CollisionWorldTest, SweepsStopAtTheFirstContact) {
  CollisionWorld world;
  const ColliderId wall = world.Add({.m_shape = Shape::OfBox({1, 10, 10}), .m_position = {5, 0, 0}});
  world.Add({.m_shape = Shape::OfMesh(Square()), .m_position = {0, -3, 0}});
  const auto ball = world.Sweep(Shape::OfSphere(0.5f), {}, {}, {100, 0, 0});
  ASSERT_TRUE(ball);
  EXPECT_EQ(ball->m_id, wall);
  EXPECT_NEAR(ball->m_distance, 4, 1e-3f);
  EXPECT_EQ(ball->m_normal, -Vec3::Right);
  EXPECT_NEAR(world.Sweep(Shape::OfBox({1, 1, 1}), {}, {}, {0, -9, 0})->m_distance, 2.5f, 1e-3f);
  EXPECT_NEAR(world.Sweep(Shape::OfBox({1, 1, 1}), {}, Quat::FromEuler(0, 45, 0), {9, 0, 0})->m_distance,
              4.5f - std::sqrt(0.5f), 2e-3f);
  EXPECT_FALSE(world.Sweep(Shape::OfSphere(0.5f), {}, {}, {3.9f, 0, 0}));
  EXPECT_FALSE(world.Sweep(Shape::OfSphere(0.5f), {}, {}, {}));
}

}  // namespace
