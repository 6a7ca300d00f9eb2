#include "base/core/ZanterBehaviourManager.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "engine/animation/Animator.h"
#include "shared/pawn/core/PawnCollider.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "tests/common/GameContent.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

/// The game's first character, loaded from the game's content.
class ProtoNetworkComponentTest : public testing::Test {
protected:
  ProtoNetworkComponentTest() {
    m_match.m_tables = PawnUtils(m_content, m_content.Load<GlobalConfigsAsset>("Global/GlobalConfigs"));
    SpawnInfoMessageData spawnInfo;
    spawnInfo.m_networkId = 3;
    spawnInfo.m_name = "Ann";
    const PawnDescriptor& descriptor = *m_match.m_tables.ResolveWeaponClass(WeaponClass::SwordAndShield);
    m_component = m_match.m_world.Instantiate(descriptor.m_PawnTemplate)->Add<ProtoNetworkComponent>();
    m_component->InitializePawn(m_match, spawnInfo, descriptor, std::make_unique<NaiveReplicaMovementSystemHandler>());
  }

  GameContent m_content;
  SimulationFixture m_match;
  Ref<ProtoNetworkComponent> m_component;
};

TEST_F(ProtoNetworkComponentTest, CanBeGivenToThePlayer) {
  PawnProto& pawn = *m_component->PawnProto();
  const ProtoBlackboard& blackboard = pawn.ProtoBB();
  EXPECT_EQ(m_component->GetNode().Name(), "ProtoReplica #3 [Ann]");
  EXPECT_EQ(blackboard.CurrentPOV(), POV::ThirdPerson);
  EXPECT_EQ(blackboard.CurrentVisual().GetBodyPartColliderTransform(ColliderPart::Head)->Name(), "B_Head");
  EXPECT_FLOAT_EQ(pawn.GetAttributeValue(GameplayAttributeType::Health), 100);

  ProtoStateRemoteMessageData others;
  ProtoStateLocalMessageData localState;
  LogCapture log;
  m_component->LoadProtoState(localState, 1, {});
  EXPECT_THAT(log.Lines(), HasSubstr("Received a local message while the pawn is remote"));
  others.m_CommonStateData.m_Position = {0, 0, 7};
  others.m_CommonStateData.m_GameplayAttributes[0] = {40, 0, 100};
  m_component->LoadProtoState(others, 1);
  EXPECT_FLOAT_EQ(blackboard.CurrentProtoVisual()->Position().z, 7);
  EXPECT_FLOAT_EQ(pawn.GetAttributeValue(GameplayAttributeType::Health), 40);

  m_component->GiveControl(true);
  EXPECT_TRUE(blackboard.IsFirstPerson());
  EXPECT_FALSE(blackboard.Visual(POV::ThirdPerson).m_Root->IsActive());
  m_component->LoadProtoState(others, 2);
  EXPECT_THAT(log.Lines(), HasSubstr("Received a remote message while the pawn is local"));

  // The visible body is where the pawn is. Only after a correction does it follow smoothly.
  pawn.m_ControlInput.m_RawInput = {0, 1};
  for (int tick = 0; tick < 60; ++tick) m_component->OnCommandTick(m_match.m_time);
  EXPECT_NEAR(pawn.GetNode().Position().z, 13, 0.01f);
  pawn.OnUpdateInterface(0.25f);
  EXPECT_NEAR(blackboard.CurrentProtoVisual()->Position().z, 13, 0.01f);
  PawnPredictionContext correction;
  correction.ReportMovementError(1);
  localState.m_CommonStateData.m_Position = {0, 0, 7};
  m_component->LoadProtoState(localState, 3, correction);
  pawn.OnUpdateInterface(0.25f);
  EXPECT_NEAR(blackboard.CurrentProtoVisual()->Position().z, 13 - 0.15f * 6, 0.02f);
  pawn.OnUpdateInterface(0.25f);
  EXPECT_NEAR(blackboard.CurrentProtoVisual()->Position().z, 7, 0.01f);
}

/// A player who takes over from a bot gets a skater that has moved on.
TEST_F(ProtoNetworkComponentTest, OnlyTheFirstCorrectionIsShownAtOnce) {
  m_component->GiveControl(true);
  PawnProto& pawn = *m_component->PawnProto();
  PawnPredictionContext correction;
  correction.ReportMissingPrediction();
  ProtoStateLocalMessageData state;
  for (const bool isFirst : {true, false}) {
    pawn.OnUpdateInterface(0.02f);
    state.m_CommonStateData.m_Position.z += 3;
    m_component->LoadProtoState(state, 1, correction);
    m_component->OnCommandTick(m_match.m_time);
    pawn.OnUpdateInterface(0.02f);
    const float gap = Distance(pawn.ProtoBB().CurrentProtoVisual()->Position(), pawn.GetNode().Position());
    EXPECT_EQ(gap < 0.01f, isFirst) << gap;
  }
}

TEST_F(ProtoNetworkComponentTest, WithoutSmoothingItsBodyIsWhereItIs) {
  m_match.m_tables.m_GlobalConfigs = {};
  m_component->GiveControl(true);
  PawnProto& pawn = *m_component->PawnProto();
  pawn.m_ControlInput.m_RawInput = {0, 1};
  for (int tick = 0; tick < 60; ++tick) m_component->OnCommandTick(m_match.m_time);
  pawn.OnUpdateInterface(0.25f);
  EXPECT_NEAR(pawn.GetNode().Position().z, 6, 0.01f);
  EXPECT_LT(Distance(pawn.ProtoBB().CurrentProtoVisual()->Position(), pawn.GetNode().Position()), 0.01f);
}

TEST_F(ProtoNetworkComponentTest, ItIsFoundByItsColliders) {
  const auto hit = m_match.Collision().Raycast({{0, 1, -5}, Vec3::Forward}, 10);
  ASSERT_TRUE(hit && hit->m_collider);
  const Ref<PawnCollider> touched = hit->m_collider->GetNode().Find<PawnCollider>(In::Parents);
  EXPECT_EQ(touched->PawnProto(), m_component->PawnProto());
  Destroy(m_component);
  m_match.m_world.Frame();
  EXPECT_EQ(touched->PawnProto(), nullptr);
}

TEST_F(ProtoNetworkComponentTest, ItsBodyFollowsItsMovementGradually) {
  PawnProto& pawn = *m_component->PawnProto();
  ProtoStateRemoteMessageData state;
  const auto skating = [&](Vec3 velocity, float seconds) {
    state.m_CommonStateData.m_NormalizedVelocity = velocity;
    m_component->LoadProtoState(state, 1);
    for (; seconds > 0; seconds -= 0.02f) pawn.OnUpdateInterface(0.02f);
    return pawn.ProtoBB().CurrentVisual().m_AnimController->Get("NormZVelocity");
  };
  const float afterStart = skating({0, 0, 1}, 0.1f);
  EXPECT_GT(afterStart, 0.05f);
  EXPECT_LT(afterStart, 0.7f);
  EXPECT_NEAR(skating({0, 0, -1}, 2), -1, 0.01f);
  EXPECT_NEAR(skating({0, 0, 1}, 2), 1, 0.01f);
  m_component->GiveControl(false);  // the animation continues on the other body
  EXPECT_NEAR(skating({0, 0, 1}, 0.02f), 1, 0.01f);
}

/// The server's confirmation that the prediction was right can come late.
TEST_F(ProtoNetworkComponentTest, AResimulationDoesNotDelayItsBody) {
  m_component->GiveControl(true);
  PawnProto& pawn = *m_component->PawnProto();
  PawnPrediction& prediction = *m_component->Prediction();
  GameTime& time = m_match.m_time;
  pawn.m_ControlInput.m_RawInput = {0, 1};
  const auto wayInAFrame = [&] {  // there are two frames per tick
    const float before = pawn.ProtoBB().CurrentProtoVisual()->Position().z;
    pawn.OnUpdateInterface(time.TickInterval() / 2);
    return pawn.ProtoBB().CurrentProtoVisual()->Position().z - before;
  };
  const auto tick = [&] {
    prediction.StoreCommand(++time.m_tick, 0);
    m_component->OnCommandTick(time);
  };
  for (int i = 0; i < 60; ++i) tick(), wayInAFrame(), wayInAFrame();

  ProtoStateLocalMessageData predicted;
  PawnPredictionContext correction;
  pawn.FillPredictedProtoState(predicted);
  GameTime again = time;
  for (int i = 0; i < 5; ++i) tick(), wayInAFrame(), wayInAFrame();
  tick();
  EXPECT_NEAR(wayInAFrame(), 0.05f, 0.001f);
  correction.ReportRollback();
  m_component->LoadProtoState(predicted, again.m_tick, correction);
  while (again.m_tick < time.m_tick) ++again.m_tick, prediction.Resimulate(again);
  EXPECT_NEAR(wayInAFrame(), 0.05f, 0.001f);
}

/// The predicted time jumps when the client has to catch up with the server.
TEST_F(ProtoNetworkComponentTest, ItsBodyMovesSmoothlyWhenManyTicksArriveTogether) {
  m_component->GiveControl(true);
  PawnProto& pawn = *m_component->PawnProto();
  GameTime& time = m_match.m_time;
  pawn.m_ControlInput.m_RawInput = {0, 1};
  const auto wayInAFrame = [&](int ticks) {
    for (; ticks > 0; --ticks) ++time.m_tick, m_component->OnCommandTick(time);
    const float before = pawn.ProtoBB().CurrentProtoVisual()->Position().z;
    pawn.OnUpdateInterface(time.TickInterval());
    return pawn.ProtoBB().CurrentProtoVisual()->Position().z - before;
  };
  for (int i = 0; i < 60; ++i) wayInAFrame(1);
  ASSERT_NEAR(wayInAFrame(1), 0.1f, 0.001f);
  EXPECT_LT(wayInAFrame(6), 0.2f);
  float distance = 0;
  for (int i = 0; i < 60; ++i) distance += wayInAFrame(1);
  EXPECT_GT(distance, 6.3f);
}

TEST_F(ProtoNetworkComponentTest, HoldsStillWhileTheMatchIsPaused) {
  ZanterBehaviour& behaviour = *m_component;
  const Node& hand = *m_component->PawnProto()->ProtoBB().CurrentVisual().m_RightAnchor;
  const auto distance = [&] {
    const Vec3 before = hand.Position();
    m_match.m_clock.Advance(0.5);
    m_match.m_world.Frame();
    return Distance(before, hand.Position());
  };
  distance();
  EXPECT_GT(distance(), 0);
  behaviour.OnPause();
  EXPECT_EQ(distance(), 0);
  behaviour.OnUnpause();
  EXPECT_GT(distance(), 0);
}

TEST_F(ProtoNetworkComponentTest, DestroysItsBodies) {
  m_component->GiveControl(true);
  const Ref<Node> first = m_component->PawnProto()->ProtoBB().Visual(POV::FirstPerson).m_Root;
  const Ref<Node> third = m_component->PawnProto()->ProtoBB().Visual(POV::ThirdPerson).m_Root;
  EXPECT_TRUE(first && third);
  Destroy(m_component->GetNode());
  m_match.m_world.Frame();
  m_match.m_world.Frame();
  EXPECT_FALSE(first || third);
}

}  // namespace
