#include "shared/pawn/prediction/PawnPrediction.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstring>

using namespace Zanter;

namespace {

std::vector<int> PendingTicks(const PawnPrediction& prediction) {
  ControlInputMessageData message;
  prediction.FillPendingCommands(message);
  std::vector<int> ticks;
  for (const ControlInputClass& command : message.m_ControlInputs) ticks.push_back(command.m_ClientTick);
  return ticks;
}

TEST(PawnPredictionTest, SendsTheNewestCommands) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  PawnPrediction prediction(*pawn);
  const auto store = [&](int first, int last) {
    for (int tick = first; tick <= last; ++tick) prediction.StoreCommand(tick, 7);
  };
  EXPECT_THAT(PendingTicks(prediction), testing::Each(-1));
  store(40, 42);
  store(42, 42);
  EXPECT_THAT(PendingTicks(prediction), testing::ElementsAre(-1, -1, -1, -1, -1, -1, -1, 40, 41, 42));
  store(43, 64);
  EXPECT_THAT(PendingTicks(prediction), testing::ElementsAre(55, 56, 57, 58, 59, 60, 61, 62, 63, 64));
  store(70, 70);
  EXPECT_EQ(prediction.GetBufferedCommandRange(), std::pair(70, 70));
}

TEST(PawnPredictionTest, MeasuresThePredictionError) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  PawnPrediction prediction(*pawn);
  ProtoStateLocalMessageData server;
  PawnPredictionContext context;
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 1);
  EXPECT_EQ(context.PredictionResult(), PawnPredictionContext::Result::MissingPrediction);

  prediction.StorePredictedState(10);
  context.Reset();
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 0);
  EXPECT_FALSE(context.IsRollback());
  server.m_CommonStateData.m_Position.x = 0.25f;
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 0.5f);
  EXPECT_EQ(context.PredictionResult(), PawnPredictionContext::Result::MovementError);

  server.m_CommonStateData.m_Position = {};
  server.m_ActiveAbilitiesCount = 2;  // one of the two is empty
  server.m_Abilities[1].SetAbility(7, AbilityPoolID::Sprint);
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 1);
  EXPECT_EQ(context.RollbackingAbility(), 7);

  prediction.RemoveOldPredictedTicks(10);
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 1);
}

TEST(PawnPredictionTest, TheStateBufferGrowsWithLatencyUpToALimit) {
  PredictedStateBuffer buffer(128);
  ProtoStateLocalMessageData state;
  const auto store = [&](int first, int last) {
    for (int tick = first; tick <= last; ++tick) {
      state.m_LastCommandTickUsedByServer = tick;
      buffer.SetOrAdd(tick, state, {});
    }
  };
  store(1000, 1400);
  for (int tick = 1000; tick <= 1400; ++tick) {
    ASSERT_TRUE(buffer.Find(tick)) << tick;
    EXPECT_EQ(buffer.Find(tick)->m_PredictedPawnState.m_LastCommandTickUsedByServer, tick);
  }
  store(1401, 5000);
  EXPECT_TRUE(buffer.Find(4000));
  EXPECT_FALSE(buffer.Find(3900)) << "it doesn't grow without end";
}

TEST(PawnPredictionTest, AnAbilityThatStartedInAnotherTickIsAMisprediction) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  ProtoStateLocalMessageData server, predicted;
  for (ProtoStateLocalMessageData* state : {&server, &predicted}) {
    state->m_ActiveAbilitiesCount = 1;
    state->m_Abilities[0].SetAbility(7, AbilityPoolID::Sprint)->m_StartTick = 40;
  }
  EXPECT_EQ(pawn->AbilitySystem().EvaluateRollbackingAbility(server, predicted), -1);
  server.m_Abilities[0].SetAbility(7, AbilityPoolID::Sprint)->m_StartTick = 41;
  EXPECT_EQ(pawn->AbilitySystem().EvaluateRollbackingAbility(server, predicted), 7);
}

/// The server has moved the pawn to the side. The same commands must lead to a position that is moved by the same
/// distance.
TEST(PawnPredictionTest, ResimulatesTheCommandsAfterACorrection) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  PawnPrediction prediction(*pawn);
  ProtoStateLocalMessageData server;
  PawnPredictionContext context;
  const int first = 5, last = 105;  // more ticks than the number of commands that are kept
  match.Run(*pawn, 2);
  for (int tick = first; tick <= last; ++tick) {
    pawn->m_ControlInput.m_RawInput = {tick % 7 * 0.1f, 1};
    prediction.StoreCommand(tick, 0);
    match.Run(*pawn, 1);
    prediction.StorePredictedState(tick);
    if (tick == first) pawn->FillPredictedProtoState(server);
  }
  const Vec3 predicted = pawn->GetNode().Position();

  server.m_CommonStateData.m_Position.x += 2;
  context.ReportMovementError(4);
  pawn->LoadProtoState(server, first, context);
  for (int tick = first + 1; tick <= last; ++tick) {
    match.m_time.m_tick = tick;
    prediction.Resimulate(match.m_time);
  }
  EXPECT_LT(Distance(pawn->GetNode().Position(), predicted + Vec3{2, 0, 0}), 1e-4f);
}

TEST(PawnPredictionTest, ASuspendedPawnDoesntMove) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  PawnPrediction prediction(*pawn);
  pawn->m_ControlInput.m_RawInput = {0, 1};
  prediction.StoreCommand(5, 0);
  pawn->OnSuspend();
  match.m_time.m_tick = 5;
  prediction.Resimulate(match.m_time);
  EXPECT_EQ(pawn->GetNode().Position(), Vec3());
}

/// Commands are transmitted with reduced precision. Client and server must still calculate exactly the same positions.
TEST(PawnPredictionTest, TheServerCalculatesTheSamePositions) {
  SimulationFixture client, server;
  for (SimulationFixture* match : {&client, &server}) {
    match->m_settings.m_DefaultMovementData.m_RotationType = MovementPhaseData::RotationTypes::AlignToCameraDir;
    match->m_settings.m_DefaultMovementData.m_RotationSpeed = 12;
    match->Collision().Add({.m_shape = Shape::OfBox({3, 3, 3}), .m_rotation = Quat::FromEuler(0, 30, 0)});
  }
  const auto predicted = client.MakePawn(), simulated = server.MakePawn();
  PawnPrediction prediction(*predicted);
  ControlInputMessageData sent, received;
  ZanterPacketWriter writer{1000};
  ZanterPacketReader reader{1000};
  Buffer frame;
  Random random(3);
  for (int tick = 1; tick <= 1000; ++tick) {
    const Quat camera = Quat::FromEuler(random.Float() * 60 - 30, float(tick) * 0.7f, 0);
    predicted->m_ControlInput.m_CameraForward = camera * Vec3::Forward;
    predicted->m_ControlInput.m_CameraUp = camera * Vec3::Up;
    predicted->m_ControlInput.m_RawInput = {random.Float() - 0.5f, random.Float()};
    if (tick % 7 == 0) predicted->m_ControlInput.m_RawInput.x *= 0.0005f;  // travels as zero, or nearly so
    prediction.StoreCommand(tick, 0);
    prediction.FillPendingCommands(sent);
    sent.Write(frame, writer);
    ASSERT_TRUE(received.Read(frame, reader));
    simulated->m_ControlInput = received.m_ControlInputs.back();
    client.Run(*predicted, 1);
    server.Run(*simulated, 1);
    const Pose here = predicted->GetNode().WorldPose(), there = simulated->GetNode().WorldPose();
    ASSERT_EQ(std::memcmp(&here, &there, sizeof here), 0) << tick;
  }
  EXPECT_GT(predicted->GetNode().Position().Length(), 3);
}

}  // namespace
