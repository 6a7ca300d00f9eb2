#include "engine/shots/Spline.h"

#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

class SplineTest : public testing::Test {
protected:
  static Spline::Point At(Vec3 position, float yaw = 0) { return {position, Quat::AngleAxis(yaw, Vec3::Up), {}}; }

  SteppedClock m_clock;
  World m_world{m_clock};
  Spline& m_spline = *m_world.Create("Path")->Add<Spline>();
};

TEST_F(SplineTest, SpeedIsConstantForAnySpacingOfThePoints) {
  m_spline.SetPoints({At({0, 0, 0}), At({0, 0, 3}), At({0, 0, 10}, 90)});
  m_spline.GetNode().SetWorldPose({{5, 0, 0}, Quat::AngleAxis(90, Vec3::Up)});
  for (float ratio = 0; ratio <= 1; ratio += 0.125f)
    EXPECT_NEAR(m_spline.At(ratio).m_position.x, 5 + 10 * ratio, 0.02f);
  EXPECT_EQ(m_spline.At(7).m_position, Vec3(15, 0, 0));
  EXPECT_EQ(m_spline.At(7).m_rotation, Quat::AngleAxis(180, Vec3::Up));
}

TEST_F(SplineTest, LoopsWrapAroundAndSinglePointsAreConstant) {
  m_spline.SetPoints({At({1, 0, 0}), At({0, 0, 1}), At({-1, 0, 0}), At({0, 0, -1})}, true);
  EXPECT_LT(Distance(m_spline.At(1.75f).m_position, {0, 0, -1}), 0.01f);
  m_spline.SetPoints({At({1, 2, 3})});
  EXPECT_EQ(m_spline.At(0.5f).m_position, Vec3(1, 2, 3));
  m_spline.SetPoints({});
  EXPECT_EQ(m_spline.At(0.5f).m_position, Vec3());
}

}  // namespace
