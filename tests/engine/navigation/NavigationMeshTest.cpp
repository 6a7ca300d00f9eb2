#include "engine/navigation/NavigationMesh.h"

#include "engine/geometry/CollisionMesh.h"
#include "engine/physics/Mover.h"

#include <gtest/gtest.h>

#include <future>

using namespace Engine;

namespace {

/// A floor with a wall that has a gap at one end, a platform with a ramp, and a platform that can't be reached.
class NavigationMeshTest : public testing::Test {
protected:
  static void Add(CollisionWorld& world, Vec3 size, Vec3 position, float tilt = 0) {
    world.Add({.m_shape = Shape::OfBox(size), .m_position = position, .m_rotation = Quat::FromEuler(tilt, 0, 0)});
  }
  static CollisionWorld MakeWorld() {
    CollisionWorld world;
    Add(world, {40, 1, 40}, {0, -0.5f, 0});
    Add(world, {30, 4, 1}, {-5, 1, 0});          // the gap starts at x = 10
    Add(world, {6, 1.5f, 6}, {-12, 0.75f, 12});  // has a ramp on its south side
    Add(world, {4, 0.4f, 6}, {-12, 0.55f, 6.6f}, -16);
    Add(world, {6, 1.5f, 6}, {12, 0.75f, 12});
    world.Add({.m_shape = Shape::OfCapsule(1, 6), .m_position = {0, 2, -10}});
    const std::vector<Vec3> vertices = {{-3, 0, -3}, {3, 0, -3}, {3, 0, 3}, {-3, 0, 3}};
    const uint32_t bothWaysRound[] = {0, 1, 2, 0, 3, 2};
    const auto bridge = std::make_shared<CollisionMesh>(vertices, bothWaysRound);
    world.Add({.m_shape = Shape::OfMesh(bridge), .m_position = {12, 2.5f, -12}});
    return world;
  }

  const CollisionWorld m_world = MakeWorld();
  const NavigationMesh m_mesh{m_world, {{-25, -2, -25}, {25, 8, 25}}, CharacterCapsule()};
};

TEST_F(NavigationMeshTest, FindsWalkableGround) {
  const struct {
    const char* m_name;
    Vec3 m_point;
    std::optional<Vec3> m_nearest;
  } table[] = {
      {"on the floor", {5, 0.1f, -5}, Vec3{5, 0, -5}},
      {"above it", {5, 0.9f, -5}, Vec3{5, 0, -5}},
      {"too far above it", {5, 3, -5}, {}},
      {"in the wall", {0, 0, 0}, Vec3{0, 0, 1}},
      {"in a pillar", {0, 0, -10}, Vec3{0, 0, -8.6f}},
      {"beyond the edge", {20.5f, 0, -5}, Vec3{19.6f, 0, -5}},
      {"on a platform", {12, 1.5f, 12}, Vec3{12, 1.5f, 12}},
      {"in the platform", {12, 0.2f, 12}, Vec3{12, 1.5f, 12}},
      {"on a bridge of triangles", {13, 2.6f, -11}, Vec3{13, 2.5f, -11}},
      {"on its other one", {11, 2.6f, -13}, Vec3{11, 2.5f, -13}},
      {"under it", {12, 0.1f, -12}, Vec3{12, 0, -12}},
      {"outside", {100, 0, 0}, {}},
  };
  for (const auto& [name, point, expected] : table) {
    const std::optional<Vec3> found = m_mesh.Nearest(point, 2);
    ASSERT_EQ(found.has_value(), expected.has_value()) << name;
    if (!found) continue;
    EXPECT_NEAR(found->y, expected->y, 0.15f) << name;
    EXPECT_NEAR(Distance(*found, point), Distance(*expected, point), 0.35f) << name;
  }
}

TEST_F(NavigationMeshTest, PathsLeadAroundWallsAndUpRamps) {
  std::vector<Vec3> path;
  ASSERT_TRUE(m_mesh.FindPath({-10, 0, -5}, {-10, 0, 4}, path));
  ASSERT_GE(path.size(), 3u);
  EXPECT_GT(path[1].x, 10);  // through the gap
  EXPECT_LT(path[1].x, 12);
  EXPECT_NEAR(*m_mesh.GetPathLength({-10, 0, -5}, {-10, 0, 4}), 42, 2);

  EXPECT_TRUE(m_mesh.FindPath({-12, 0, 2}, {-12, 1.5f, 12}, path));
  EXPECT_FALSE(m_mesh.FindPath({12, 0, 2}, {12, 1.5f, 12}, path));
  EXPECT_TRUE(path.empty());
  EXPECT_FALSE(m_mesh.GetPathLength({12, 0, 2}, {12, 1.5f, 12}));
}

TEST(EmptyNavigationMeshTest, FindsNoPath) {
  const CollisionWorld empty;
  const NavigationMesh mesh(empty, {{-5, -5, -5}, {5, 5, 5}}, CharacterCapsule());
  std::vector<Vec3> path;
  EXPECT_FALSE(mesh.Nearest({}, 10));
  EXPECT_FALSE(mesh.FindPath({}, {1, 0, 0}, path));
}

TEST_F(NavigationMeshTest, AnotherThreadCanBakeWhileTheWorldChanges) {
  CollisionWorld world = MakeWorld();
  const std::vector<Solid> obstacles = NavigationMesh::ObstaclesOf(world, m_mesh.Area(), CharacterCapsule());
  auto baking = std::async(std::launch::async, [&] {
    return NavigationMesh(obstacles, m_mesh.Area(), CharacterCapsule()).GetPathLength({0, 0, -5}, {0, 0, 5});
  });
  Add(world, {12, 4, 1}, {15, 1, 0});  // closes the gap
  const std::optional<float> length = baking.get();
  ASSERT_TRUE(length);
  EXPECT_EQ(length, m_mesh.GetPathLength({0, 0, -5}, {0, 0, 5}));
}

}  // namespace
