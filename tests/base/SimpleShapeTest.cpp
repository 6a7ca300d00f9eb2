#include "base/math/shapes/SimpleShape.h"

#include "base/math/shapes/SimpleShapeHelper.h"

#include <gtest/gtest.h>

using namespace Tessaryn::SimpleShape;
using Helper = SimpleShapeHelper;

namespace {

TEST(SimpleShapeTest, BoxAndSphereUseLocalSpace) {
  Node node;
  auto* box = node.Add<SimpleShapeBox>();
  auto* sphere = node.Add<SimpleShapeSphere>();
  EXPECT_EQ(box->ProjectPointOnZone({3, 0.5f, -4}).m_point, (Vec3{1, 0.5f, -1}));
  EXPECT_TRUE(box->IsGlobalPositionInZone({1, 1, 1}));
  EXPECT_FALSE(sphere->IsGlobalPositionInZone({0, 1, 0}));
  EXPECT_EQ(sphere->ProjectPointOnZone({0, 0, 3}).m_point, (Vec3{0, 0, 1}));

  // Moved by 10, rotated to the right, and three times as long.
  node.SetLocalPose({{10, 0, 0}, Quat::FromEuler(0, 90, 0), {1, 1, 3}});
  EXPECT_TRUE(box->IsGlobalPositionInZone({12.9f, 0, 0.9f}));
  EXPECT_FALSE(box->IsGlobalPositionInZone({10, 0, 1.1f}));
  EXPECT_EQ(box->ProjectPointOnZone({20, 0, 0}).m_point, (Vec3{13, 0, 0}));
  EXPECT_EQ(sphere->ProjectPointOnZone({20, 0, 0}).m_point, (Vec3{13, 0, 0}));
}

TEST(SimpleShapeTest, PathIsNotClosed) {
  Node node;
  auto* path = node.Add<SimpleShapePath>();
  path->Points() = {{5, 5, 5}};
  EXPECT_EQ(path->ProjectPointOnZone({3, 3, 3}).m_point, Vec3::Zero);
  path->Points() = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
  EXPECT_EQ(path->ProjectPointOnZone({5, 0, 3}).m_point, (Vec3{5, 0, 0}));
  EXPECT_EQ(path->ProjectPointOnZone({12, 0, 5}).m_point, (Vec3{10, 0, 5}));
  EXPECT_FALSE(path->IsGlobalPositionInZone({5, 0, 0}));
}

TEST(SimpleShapeTest, NearestPoints) {
  EXPECT_EQ(Helper::ClosestPointToLineSegment({}, {2, 0, 0}, {-3, 1, 0}), Vec3::Zero);
  EXPECT_EQ(Helper::ClosestPointToLineSegment({}, {2, 0, 0}, {5, 1, 0}), (Vec3{2, 0, 0}));
  EXPECT_EQ(Helper::ClosestPointToLineSegment({1, 1, 1}, {1, 1, 1}, {5, 1, 0}), Vec3::One);

  const Vec3 a, b{1, 0, 0}, c{0, 0, 1};
  for (const auto& [p, wanted] : {std::pair(Vec3{0.2f, 5, 0.2f}, Vec3{0.2f, 0, 0.2f}),
                                  {{-1, 0, -1}, {}},
                                  {{1, -2, 1}, {0.5f, 0, 0.5f}},
                                  {{-1, 1, 0.5f}, {0, 0, 0.5f}}}) {
    EXPECT_EQ(Helper::ClosestPointToTriangle(a, b, c, p), wanted);
    EXPECT_EQ(Helper::ClosestPointToTriangle(a, c, b, p), wanted);
  }
  EXPECT_EQ(Helper::GetBarycentric({0, 0}, {2, 0}, {0, 2}, {0.5f, 1}), (Vec3{0.25f, 0.25f, 0.5f}));
  EXPECT_EQ(Helper::GetBarycentric({0, 0}, {2, 0}, {4, 0}, {0.5f, 1}), (Vec3{1, 0, 0}));
}

TEST(SimpleShapeTest, DampingIsTheSameAtEveryFrameRate) {
  float slow = 0, quick = 0;
  for (int i = 0; i < 10; ++i) slow = Helper::Dampen(slow, 10, 2, 0.1f);
  for (int i = 0; i < 100; ++i) quick = Helper::Dampen(quick, 10, 2, 0.01f);
  EXPECT_NEAR(slow, quick, 1e-4f);
  EXPECT_EQ(Helper::Dampen(3, 10, 0, 1), 3);
  EXPECT_EQ(Helper::Dampen3({}, {1, 0, 0}, 0, 0.5f, 4), (Vec3{1, 0, 0}));  // even the smallest step reaches the target
  EXPECT_EQ(Helper::Dampen(Quat(), Quat::FromEuler(0, 90, 0), 0, 1, 45), Quat::FromEuler(0, 45, 0));
}

}  // namespace
