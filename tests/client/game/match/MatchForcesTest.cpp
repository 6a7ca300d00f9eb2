#include "client/game/match/root/MatchForces.h"
#include "engine/object/Node.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

constexpr float Step = 0.25f;

struct MatchForcesTest : testing::Test {
  /// Runs fixed steps, and returns the speed that the forces add in each of them.
  std::vector<float> Pushes(int steps) {
    std::vector<float> pushes;
    for (; steps > 0; --steps) {
      m_body.SetVelocity({});
      m_forces.OnFixedUpdate(Step);
      pushes.push_back(m_body.Velocity().y);
    }
    return pushes;
  }

  SteppedClock m_clock;
  World m_world{m_clock};
  Body& m_body = *m_world.Create("Stone")->Add<Body>();
  MatchForces m_forces;
};

TEST_F(MatchForcesTest, AForceGrowsHoldsAndFades) {
  GravityFactorParams wind;
  wind.m_Acceleration = {0, 8, 0};
  wind.m_UniqueID = 7;
  wind.m_EnterOfType = wind.m_ExitOfType = CommonFactorParams::TimeType::OverTime;
  wind.m_EnterTime = 1;
  wind.m_ActiveTime = 0.5f;
  wind.m_ExitTime = 0.5f;
  m_forces.RegisterForceEvaluator(m_body, wind);
  EXPECT_EQ(Pushes(10), (std::vector<float>{2, 4, 6, 0, 8, 8, 4, 0, 0, 0}));

  m_forces.GetForceSystem(7)->ApplyFactor(0.0f);  // restarts the force with its full strength
  EXPECT_EQ(Pushes(1), std::vector<float>{8});
  m_forces.UnRegisterForceEvaluator(m_body);
  EXPECT_EQ(m_forces.GetForceSystem(7), nullptr);
  EXPECT_EQ(Pushes(1), std::vector<float>{0});
}

TEST_F(MatchForcesTest, JumpsAndInstantForcesPushOnce) {
  JumpFactorParams jump;
  m_forces.RegisterForceEvaluator(m_body, jump);
  EXPECT_EQ(Pushes(2), (std::vector<float>{20, 0}));

  m_forces.AddInstantForce("Kick", m_body, {0, 3, 0}, false, ForceMode::VelocityChange);
  EXPECT_EQ(Pushes(2), (std::vector<float>{3, 0}));
  m_forces.AddInstantForce("Kick", m_body, {0, 3, 0}, true, ForceMode::VelocityChange);
  EXPECT_EQ(m_body.Velocity().y, 3);
  EXPECT_EQ(Pushes(1), std::vector<float>{0});
}

/// Forces on a body that was destroyed are ignored.
TEST_F(MatchForcesTest, BodiesCanBeDestroyedFirst) {
  const GravityFactorParams gravity;
  m_forces.RegisterForceEvaluator(m_body, gravity);
  m_forces.AddInstantForce("Kick", m_body, {0, 3, 0}, false, ForceMode::Force);
  DestroyNow(m_body.GetNode());
  m_forces.OnFixedUpdate(Step);
}

}  // namespace
