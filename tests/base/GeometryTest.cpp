#include "base/math/FittedCurves.h"
#include "base/math/GeometryHelper.h"
#include "base/math/GeometryQuery.h"
#include "base/math/PassHelper.h"
#include "engine/math/Random.h"
#include "engine/object/Node.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace GeometryTests {

using Query = Tessaryn::Physics::GeometryQuery;

struct GeometryTest : testing::Test {
  float Any(float size) { return size * float(m_random.Int(-10'000, 10'001)) / 10'000; }
  Vec3 AnyPoint(float size) { return {Any(size), Any(size), Any(size)}; }
  Random m_random{7};
};

/// Returns the minimum of `measure` for points that are spread over a triangle.
template <class F> float MinOn(Vec3 a, Vec3 b, Vec3 c, int steps, F measure) {
  float smallest = INFINITY;
  for (int i = 0; i <= steps; ++i) {
    for (int j = 0; i + j <= steps; ++j)
      smallest = std::min(smallest, measure(a + ((b - a) * float(i) + (c - a) * float(j)) / float(steps)));
  }
  return smallest;
}

TEST_F(GeometryTest, TriangleBoxOverlapMatchesSampledPoints) {
  int meeting = 0, apart = 0;
  for (int i = 0; i < 600; ++i) {
    const std::array vertices = {AnyPoint(3), AnyPoint(3), AnyPoint(3)};
    const Bounds box = Bounds::Around(AnyPoint(1), {1, 2, 3});
    const float gap =
        MinOn(vertices[0], vertices[1], vertices[2], 60, [&](Vec3 p) { return Distance(p, box.Nearest(p)); });
    if (gap > 0 && gap < 0.15f) continue;  // the distance between the points is too large to decide this case
    ++(gap == 0 ? meeting : apart);
    EXPECT_EQ(Query::TriangleBoxIntersection::TriBoxOverlap(box.Centre(), box.Extents(), vertices), gap == 0) << i;
  }
  EXPECT_GT(std::min(meeting, apart), 100);
}

TEST_F(GeometryTest, GridFindsTheClosestPointOfASurface) {
  std::vector<Vec3> points;
  std::vector<uint32_t> indices;
  const auto height = [](Vec3 p) { return 0.5f * p.x - 0.25f * p.z; };
  for (uint32_t i = 0; i < 16; ++i) {
    points.push_back({float(i % 4) * 3 + Any(0.5f), 0, float(i / 4) * 3 + Any(0.5f)});
    points.back().y = height(points.back());
    if (i % 4 < 3 && i < 12) indices.insert(indices.end(), {i, i + 1, i + 4, i + 1, i + 5, i + 4});
  }
  Node floor;
  const Vec3 origin{100, 2, -40};
  floor.SetLocalPosition(origin);
  const Query::Data grid = Query::PrepareData(floor, points, indices);
  for (int i = 0; i < 300; ++i) {
    const Vec3 from = origin + Vec3{4.5f, 0, 4.5f} + AnyPoint(7);
    ASSERT_TRUE(Query::IsComputable(grid, from));
    const auto away = [&](Vec3 p) { return std::hypot(p.x - from.x, p.z - from.z); };
    float smallest = INFINITY;
    for (const auto& t : grid.WorldSpaceTriangles) smallest = std::min(smallest, MinOn(t.P0, t.P1, t.P2, 30, away));
    const Vec3 found = Query::GetClosestPoint(grid, from);
    EXPECT_LE(away(found), smallest + 1e-3f);
    EXPECT_GE(away(found), smallest - 0.12f);
    EXPECT_NEAR(found.y - origin.y, height(found - origin), 1e-3);
  }
  EXPECT_FALSE(Query::IsComputable(grid, origin - Vec3{27, 0, 0}) || Query::IsComputable(grid, {NAN, 0, 0}));

  // Seen from above, a vertical triangle is a line.
  const Query::Data wall =
      Query::PrepareData(Node(), std::array{Vec3{0, 0, 0}, Vec3{0, 2, 0}, Vec3{4, 0, 0}}, std::array{0u, 1u, 2u}, 5);
  EXPECT_EQ(Query::GetClosestPoint(wall, {1, 9, 3}), Vec3(1, 0, 0));
}

TEST_F(GeometryTest, FastTrsMatchesQuaternions) {
  for (int i = 0; i < 200; ++i) {
    const Vec3 euler = AnyPoint(360), position = AnyPoint(10), point = AnyPoint(5);
    Mat4 there, back;
    GeometryHelper::FastTRSAndInvTRS(there, back, euler, position);
    EXPECT_LT(Distance(there.TransformPoint(point), position + Quat::FromEuler(euler) * point), 1e-4f);
    EXPECT_LT(Distance((back * there).TransformPoint(point), point), 1e-4f);
  }
}

TEST_F(GeometryTest, LeastSquaresFitIsOptimal) {
  using Fit = LeastSquaresPolynomialFit;
  for (int degree = 0; degree < 4; ++degree) {
    std::vector<Vec2> points;
    for (int i = 0; i < 12; ++i) points.push_back({Any(3), Any(3)});
    const std::vector<double> best = Fit::FindPolynomialLeastSquaresFit(points, degree);
    for (int i = 0; i < 200; ++i) {
      std::vector<double> other = best;
      for (double& coefficient : other) coefficient += double(Any(0.001f));
      EXPECT_GE(Fit::ErrorSquared(points, other), Fit::ErrorSquared(points, best));
    }
  }
  EXPECT_THROW(Fit::FindPolynomialLeastSquaresFit(std::array{Vec2{1, 1}, Vec2{1, 2}}, 1), std::domain_error);

  std::vector<Vec3> ends = {{0, 0, 0}, {4, 2, 8}};
  EXPECT_NEAR(CubicCurve::Fit(ends).Length(), std::sqrt(84), 1e-4);
  EXPECT_THAT(ends, testing::ElementsAre(Vec3(), Vec3(0.375f, 0.1875f, 0.75f), Vec3(1.5f, 0.75f, 3), Vec3(3, 1.5f, 6),
                                         Vec3(4, 2, 8)));
  std::vector<Vec3> arc = {{1, 0, 0}, {2, 1, 3}, {5, 2, 6}};  // x = 1 + y², z = 3 y
  EXPECT_EQ(QuadraticCurve::Fit(arc, QuadraticCurve::Axis::Y).Evaluate(1.5f), Vec3(10, 3, 9));
}

TEST_F(GeometryTest, SolversFindTheRootsOfPolynomials) {
  for (int i = 0; i < 3000; ++i) {
    // The polynomial gets up to four real roots. Its other factors have no real roots.
    const size_t degree = size_t(2 + i % 3), pairs = size_t(m_random.Int(0, int(degree / 2) + 1));
    std::vector<double> roots, c = {1.5};
    const auto multiply = [&](std::vector<double> factor) {
      std::vector<double> product(c.size() + factor.size() - 1);
      for (size_t j = 0; j < c.size(); ++j) {
        for (size_t k = 0; k < factor.size(); ++k) product[j + k] += c[j] * factor[k];
      }
      c = product;
    };
    for (size_t j = 0; j < pairs; ++j) multiply({1, double(Any(2)), 3 + double(Any(1))});
    while (c.size() <= degree) {
      roots.push_back(3 * double(roots.size()) - 4 + double(Any(1)));
      multiply({1, -roots.back()});
    }
    std::vector<double> s(4);
    s.resize(size_t(degree == 2   ? PassHelper::SolveQuadric(c[0], c[1], c[2], s[0], s[1])
                    : degree == 3 ? PassHelper::SolveCubic(c[0], c[1], c[2], c[3], s[0], s[1], s[2])
                                  : PassHelper::SolveQuartic(c[0], c[1], c[2], c[3], c[4], s[0], s[1], s[2], s[3])));
    std::ranges::sort(s);
    ASSERT_THAT(s, testing::Pointwise(testing::DoubleNear(1e-4), roots)) << i;
  }
}

TEST_F(GeometryTest, BallisticArcHitsTheTargetAtTheEarliestTime) {
  int hits = 0;
  for (int i = 0; i < 500; ++i) {
    const Vec3 from = AnyPoint(5), target = AnyPoint(30), velocity = AnyPoint(5);
    const auto launchFor = [&](float t) { return (target - from) / t + velocity + Vec3::Up * (9.81f * t / 2); };
    float first = 0;
    for (float t = 6; t > 0.002f; t -= 0.002f) first = launchFor(t).Length() <= 20 ? t : first;
    Vec3 launch;
    double time = 0;
    ASSERT_EQ(PassHelper::solve_ballistic_arc(from, 20, target, velocity, 9.81, launch, time), first > 0) << i;
    if (first == 0) continue;
    ++hits;
    EXPECT_NEAR(time, first, 0.003);
    EXPECT_LT(Distance(launch, launchFor(float(time))), 1e-3f);
  }
  EXPECT_THAT(hits, testing::AllOf(testing::Gt(100), testing::Lt(480)));
}

}  // namespace GeometryTests
