#include "client/game/bots/brain/AIBrainServices.h"

#include "client/game/bots/brain/BrainServiceAILookAt.h"
#include "client/game/bots/tactics/AIUtilities.h"
#include "client/game/input/brain/BrainBase.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/Mover.h"
#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/AITarget.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

struct Post : IAITarget {
  explicit Post(Vec3 position) { m_node.SetPosition(position); }
  Node& GetTransform() const override { return m_node; }
  mutable Node m_node;
};

struct AIBrainServicesTest : testing::Test {
  AIBrainServicesTest() {
    m_settings.m_AwarenessSettings = &m_awareness;
    AIUtilities::SetAISettings(&m_settings);
  }

  template <class T> T& Add() {
    auto service = std::make_unique<T>();
    T& added = *service;
    m_brain.RegisterService(std::move(service), BrainBase::ServiceStatus::Active);
    return added;
  }
  /// Runs a frame, and returns true if the bot looks from its eyes at this point.
  bool LooksAt(Vec3 point) {
    m_brain.OnUpdate(0.1f);
    const Vec3 eyes = Vec3::Up * (0.9f * m_pawn->Height());
    return Distance(m_brain.NewInput().m_CameraForward, (point - eyes).Normalized()) < 1e-4f;
  }
  NavMeshAgentWrapper& Agent() { return m_pawn->ProtoBB().m_NavAgentWrapper; }
  bool HeadFor(Vec3 destination) {
    return Agent().NavAgent().SetDestination(NavigationMesh(m_match.Collision(), {{-9, -2, -9}, {9, 4, 9}}, {}),
                                             destination);
  }

  AIAwarenessSettings m_awareness;
  AISettings m_settings;
  SimulationFixture m_match;
  const std::unique_ptr<PawnProto> m_pawn = m_match.MakePawn();
  BrainBase m_brain{*m_pawn, m_match.m_world.GetTime()};
};

TEST_F(AIBrainServicesTest, APositionOverridesATargetAndATargetOverridesThePath) {
  auto& view = Add<BrainServiceAILookAt>();
  const Post post({0, 0, 10}), other({5, 0, 0});
  const Vec3 chest = Vec3::Up * (0.75f * m_pawn->Height());
  ASSERT_TRUE(HeadFor({-6, 0, 0}));

  view.RequestLookAt(post);
  view.RequestLookAt(post);
  view.ReleaseLookAt(other);
  view.ReleaseLookAt(post);
  EXPECT_TRUE(LooksAt(Vec3{0, 0, 10} + chest));
  view.ApplyLeadTargetAiming({2, 0, 0});
  view.SnapToGround(true);
  EXPECT_TRUE(LooksAt({2, 0, 10}));
  view.SetAimingPosition({0, 9, -3});
  EXPECT_TRUE(LooksAt({0, 9, -3}));
  view.ClearAimingRequests();
  EXPECT_TRUE(LooksAt(Vec3{0, 0, 10} + chest));

  view.ReleaseLookAt(post);
  m_brain.OnUpdate(0.1f);
  EXPECT_LT(Angle(m_brain.NewInput().m_CameraForward, -Vec3::Right), 3);
  EXPECT_EQ(m_brain.NewInput().m_BillboardTargetNetworkID, ControlInputClass::InvalidBillboardID);
  const LogCapture log;
  view.SnapToGround(true);
  EXPECT_THAT(log.Lines(), testing::HasSubstr("without a pawn target"));
}

TEST_F(AIBrainServicesTest, NavigationStopsItsAgentDuringAPauseAndClearsItsPathOnShutdown) {
  struct Travelling : BrainServiceAINavigation {
    Travelling() { m_ActiveRequest.Initialize(1, {}, Speed::Run, 1, 0); }
  };
  auto& navigation = Add<Travelling>();
  ASSERT_TRUE(HeadFor({0, 0, 6}));
  Agent().UpdatePosition({0, 0, 2}, 0.5f);
  navigation.SetPaused(true);
  EXPECT_LT(Agent().NavAgent().m_velocity.Length(), 0.001f);
  navigation.SetPaused(false);
  EXPECT_EQ(Agent().NavAgent().m_velocity, (Vec3{0, 0, 4}));
  m_brain.DeactivateService(BrainServiceID::AINavigation);
  EXPECT_FALSE(Agent().NavAgent().HasPath());
}

TEST_F(AIBrainServicesTest, TheMonkeyMovesToItsDestinationAndPressesAttackForOneFrame) {
  Add<BrainServiceMonkeyBehavior>().m_DestinationPosition = {3, 0, 0};
  std::string attacks;
  for (int frame = 0; frame < 7; ++frame) {
    m_brain.OnUpdate(1);
    attacks += m_brain.NewInput().IsButtonPressed(ButtonType::Attack) ? 'x' : '.';
  }
  EXPECT_EQ(attacks, "..x..x.");
  EXPECT_EQ(m_brain.NewInput().m_MoveInput, (Vec2{1, 0}));
}

}  // namespace
