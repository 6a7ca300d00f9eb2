#include "base/math/Math.h"

#include "base/math/FloatRollingAverage.h"
#include "base/math/GameplayMathHelpers.h"
#include "base/math/KalmanFilter.h"
#include "base/math/RollingAverage.h"
#include "base/math/VectorUtility.h"

#include <gtest/gtest.h>

using namespace Zanter;
using Helpers = GameplayMathHelpers;

namespace ClientMathTests {

TEST(ClientMathTest, ComparisonsTolerateRoundingErrors) {
  using namespace Tessaryn::Math;
  EXPECT_TRUE(LesserOrEqualWithEpsilon(1, 1));
  EXPECT_FALSE(LesserOrEqualWithEpsilon(1.000001f, 1));  // the tolerance is exclusive
  EXPECT_TRUE(IsEqualWithEpsilon(0.5f, 0.500001f));
  EXPECT_FALSE(IsEqualWithEpsilon(0.5f, 0.500003f));
  EXPECT_TRUE(IsNullWithEpsilon(Vec3{0, 0.01f, -0.01f}, 0.01f));
  EXPECT_FALSE(IsNullWithEpsilon(Vec3{0, 0, 0.02f}, 0.01f));
  EXPECT_FALSE(Helpers::EqualsWithEpsilon(0, 0.01f));
  EXPECT_FALSE(IsEqualWithEpsilon(NAN, NAN) || GreaterOrEqualWithEpsilon(NAN, 0) || LesserWithEpsilon(0, NAN));
  EXPECT_FLOAT_EQ(ArcLenghtToAngle(2, AngleToArcLength(2, 90)), 90);
}

TEST(ClientMathTest, IntersectsLines) {
  float a = 9, b = 9;
  EXPECT_FALSE(Helpers::IntersectLineWithLine({}, {1, 0, 0}, {0, 1, 0}, {2, 0, 0}, a, b));  // parallel
  EXPECT_EQ(std::pair(a, b), std::pair(0.0f, 0.0f));
  EXPECT_FALSE(Helpers::IntersectLineWithLine({}, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}, a, b));  // skew lines

  // Each of the three axes is used once to find the intersection.
  for (int turn = 0; turn < 3; ++turn) {
    const auto turned = [turn](Vec3 v) { return Vec3{v[turn], v[(turn + 1) % 3], v[(turn + 2) % 3]}; };
    const Vec3 originA{1, 2, 3}, directionA{2, 1, 0}, originB{6, 2, 3}, directionB{-1, 2, 0};
    ASSERT_TRUE(
        Helpers::IntersectLineWithLine(turned(originA), turned(directionA), turned(originB), turned(directionB), a, b));
    EXPECT_EQ(originA + directionA * a, originB + directionB * b);
    EXPECT_EQ(std::pair(a, b), std::pair(2.0f, 1.0f));
  }
}

TEST(ClientMathTest, IntersectsRaysAndSegmentsWithBoxes) {
  const Vec3 low{0, 0, 0}, high{1, 1, 1};
  static constexpr struct {
    Vec3 m_origin, m_direction;
    bool m_hits;
    Vec3 m_at;
  } table[] = {
      {{-2, 0.5f, 0.5f}, {1, 0, 0}, true, {0, 0.5f, 0.5f}},
      {{-2, 0.5f, 0.5f}, {-1, 0, 0}, false, {}},
      {{-2, 2, 0.5f}, {1, 0, 0}, false, {}},  // parallel to a face, outside of the box
      {{0.5f, 1, 0.5f}, {1, 0, 0}, true, {0.5f, 1, 0.5f}},
      {{-1, 3, 0.5f}, {1, -2, 0}, true, {0, 1, 0.5f}},
      {{-1, 3.5f, 0.5f}, {1, -1, 0}, false, {}},
  };
  for (const auto& [origin, direction, hits, at] : table) {
    Vec3 coord;
    EXPECT_EQ(Helpers::IntersectRayAABBox(origin, direction, low, high, coord), hits);
    EXPECT_TRUE(!hits || coord == at);
  }

  Vec3 first, second;
  EXPECT_TRUE(Helpers::IntersectSegmentWithAABBox({-1, 0.5f, 0.5f}, {3, 0.5f, 0.5f}, low, high, first, second));
  EXPECT_EQ(first, (Vec3{0, 0.5f, 0.5f}));
  EXPECT_EQ(second, (Vec3{1, 0.5f, 0.5f}));
  EXPECT_FALSE(Helpers::IntersectSegmentWithAABBox({-2, 0.5f, 0.5f}, {-1, 0.5f, 0.5f}, low, high, first, second));
}

TEST(ClientMathTest, ProjectsPoints) {
  using Tessaryn::Utilities::Math::Circle, Tessaryn::Utilities::Math::VectorUtility;
  EXPECT_EQ(Helpers::ProjectVectorOnVector({3, 4, 0}, {0, 2, 0}), (Vec3{0, 4, 0}));
  EXPECT_EQ(Helpers::ProjectVectorOnVector({3, 4, 0}, {}), Vec3::Zero);
  const Circle circle{{1, 0, 0}, 2, {0, 5, 0}};
  EXPECT_EQ(VectorUtility::FindClosestPointOnCircle({9, 7, 0}, circle), (Vec3{3, 0, 0}));
  EXPECT_EQ(VectorUtility::FindClosestPointOnCircle({1, 7, 0}, circle), circle.Center);
  EXPECT_EQ(VectorUtility::FindClosestPointOnRay({-3, 5, 0}, {{1, 1, 0}, {4, 0, 0}}), (Vec3{-3, 1, 0}));
}

// Statistics

struct Figures {
  float m_min, m_max, m_average, m_deviation;
};
void Expect(const FloatRollingAverageBase& statistics, Figures wanted) {
  EXPECT_FLOAT_EQ(statistics.min(), wanted.m_min);
  EXPECT_FLOAT_EQ(statistics.max(), wanted.m_max);
  EXPECT_FLOAT_EQ(statistics.average(), wanted.m_average);
  EXPECT_FLOAT_EQ(statistics.stdDeviation(), wanted.m_deviation);
}

TEST(ClientMathTest, RollingAverageOfAWindow) {
  static const struct {
    std::vector<float> m_samples;
    Figures m_figures;
  } table[] = {
      {{}, {0, 0, 0, 0}},
      {{5}, {5, 5, 5, 0}},
      {{-1, -3}, {-3, -1, -2, 1}},
      {{1, 2, 3, 4}, {2, 4, 3, std::sqrt(2 / 3.0f)}},  // the smallest value is no longer among the last ones
      {{1, 2, 3, 1}, {1, 3, 2, std::sqrt(2 / 3.0f)}},
      {{2, 1, 3, 4}, {1, 4, 8 / 3.0f, std::sqrt(14 / 9.0f)}},
  };
  for (const auto& [samples, figures] : table) {
    FloatRollingAverage eager(3);
    FloatLazyRollingAverage lazy(3);
    for (const float sample : samples) {
      eager.Update(sample);
      lazy.Update(sample);
    }
    Expect(eager, figures);
    Expect(lazy, figures);
    EXPECT_EQ(eager.IsFull(), samples.size() >= 3);
    EXPECT_EQ(lazy.latest(), samples.empty() ? 0 : samples.back());
  }

  FloatLazyRollingAverage lazy;
  lazy.Update(3);
  lazy.Reset();
  Expect(lazy, {3.4028235e38f, -3.4028235e38f, 0, 0});
}

TEST(ClientMathTest, RollingAverageOfAllSamples) {
  RollingAverage all;
  EXPECT_EQ(std::pair(all.Min(), all.Max()), std::pair(3.4028235e38f, -3.4028235e38f));
  for (int i = 0; i < 1'000'000; ++i) all.Update(i % 2 ? 100.1f : 100.3f);
  EXPECT_FLOAT_EQ(all.Average(), 100.2f);
  EXPECT_NEAR(all.StdDeviation(), 0.1f, 1e-3f);
  EXPECT_NEAR(all.Sum(), 100'200'000, 10);
  all.Reset();
  all.Update(-2);
  EXPECT_EQ(std::tuple(all.Min(), all.Max(), all.Average(), all.StdDeviation()), std::tuple(-2, -2, -2, 0));
}

TEST(ClientMathTest, KalmanFilterReducesNoise) {
  Tessaryn::Utilities::KalmanFilter filter;
  for (int i = 0; i < 1000; ++i) filter.update(i % 2 ? 4.9f : 5.1f);
  EXPECT_NEAR(filter.X, 5, 0.01f);
  EXPECT_LT(filter.P, 0.001f);
}

}  // namespace ClientMathTests
