#include "client/pawn/PawnPrediction.h"
#include "tests/client/pawn/SimulationFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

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
  EXPECT_EQ(prediction.FirstBufferedCommand(), 70);
  EXPECT_EQ(prediction.LastBufferedCommand(), 70);
}

TEST(PawnPredictionTest, MeasuresHowWrongItWas) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  PawnPrediction prediction(*pawn);
  ProtoStateLocalMessageData server;
  PawnPredictionContext context;
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 1);
  EXPECT_EQ(context.PredictionResult(), PawnPredictionContext::Result::MissingPrediction);

  prediction.StorePredictedState(10, 7);
  context.Reset();
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 0);
  EXPECT_FALSE(context.IsRollback());
  server.m_CommonStateData.m_Position.x = 0.25f;
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 0.5f);
  EXPECT_EQ(context.PredictionResult(), PawnPredictionContext::Result::MovementError);

  prediction.RemoveOldPredictedTicks(10);
  EXPECT_FLOAT_EQ(prediction.GetWorstCriticalPredictionErrorPercent(server, 10, context), 1);
}

/// The server has pushed the pawn aside: the same commands from there lead to the same place, as far aside.
TEST(PawnPredictionTest, PlaysTheSameCommandsAgainAfterACorrection) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  PawnPrediction prediction(*pawn);
  ProtoStateLocalMessageData server;
  PawnPredictionContext context;
  const int first = 5, last = 105;  // more ticks than commands are kept
  match.Run(*pawn, 2);
  for (int tick = first; tick <= last; ++tick) {
    pawn->m_ControlInput.m_RawInput = {tick % 7 * 0.1f, 1};
    prediction.StoreCommand(tick, 0);
    match.Run(*pawn, 1);
    prediction.StorePredictedState(tick, 0);
    if (tick == first) pawn->FillPredictedProtoState(server);
  }
  const Vec3 predicted = pawn->GetNode().Position();

  server.m_CommonStateData.m_Position.x += 2;
  context.ReportMovementError(4);
  pawn->LoadProtoState(server, first, context);
  for (int tick = first + 1; tick <= last; ++tick) {
    match.m_time.m_tick = tick;
    prediction.Resimulate(match.m_time, first);
  }
  EXPECT_LT(Distance(pawn->GetNode().Position(), predicted + Vec3{2, 0, 0}), 1e-4f);
}

}  // namespace
