#include "client/game/match/prediction/ClientPrediction.h"

#include "shared/netcode/ticks/MatchClocks.h"
#include "tests/client/game/match/PredictedPawn.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

class ClientPredictionTest : public PredictedPawn {
protected:
  /// Updates the prediction up to a tick. Returns the ticks that were simulated.
  std::vector<int32_t> PredictTo(int32_t tick) {
    EXPECT_TRUE(m_prediction.Update(*m_localPawn, m_clocks,
                                    {.m_duration = 1.0f / 60,
                                     .m_previousServerTick = std::exchange(m_previousServerTick, m_serverTick),
                                     .m_serverTick = m_serverTick,
                                     .m_previousPredictedTick = std::exchange(m_predictedTick, tick),
                                     .m_predictedTick = tick,
                                     .m_isRunning = true}));
    return std::exchange(m_simulated, {});
  }
  void Receive(int32_t serverTick, Vec3 position) {
    ProtoStateLocalMessageData state;
    state.m_CommonStateData.m_Position = position;
    m_serverTick = serverTick;
    m_prediction.ReceiveState(*m_localPawn, state, serverTick);
  }

  MatchClocks m_clocks;
  ClientPrediction m_prediction;
  int32_t m_previousServerTick = -1, m_serverTick = -1, m_predictedTick = 0;
};

TEST_F(ClientPredictionTest, SimulatesEachNewTickOnce) {
  EXPECT_THAT(PredictTo(3), testing::ElementsAre(0, 1, 2));
  EXPECT_THAT(PredictTo(3), testing::IsEmpty());
  EXPECT_NEAR(DistanceCovered(), 3 * s_step, 0.001f);
  const LogCapture log;
  const std::vector<int32_t> ticks = PredictTo(200);
  EXPECT_EQ(ticks.size(), 120u);
  EXPECT_EQ(ticks.front(), 80);
  EXPECT_THAT(log.Lines(), HasSubstr("Overriding to predict only [120] ticks"));
}

/// The player gets their pawn in a match that has been running for a long time.
TEST_F(ClientPredictionTest, DoesNotPredictThePast) {
  const LogCapture log;
  Receive(5000, {});
  EXPECT_THAT(PredictTo(15), testing::IsEmpty());
  EXPECT_THAT(PredictTo(5004), testing::ElementsAre(5001, 5002, 5003));
  EXPECT_EQ(log.Lines(), "");
}

TEST_F(ClientPredictionTest, OnlyALargeErrorCorrectsThePawn) {
  const struct {
    float m_error;
    int m_rollbacks;
  } cases[] = {{0, 0}, {0.24f, 0}, {0.26f, 1}, {0, 1}};
  PredictTo(10);
  int32_t serverTick = 4;
  for (const auto& test : cases) {
    const float predicted = DistanceCovered();
    const float position = predicted - float(9 - serverTick) * s_step;  // the predicted position in that tick
    Receive(serverTick, {0, 0, position + test.m_error});
    PredictTo(10);
    EXPECT_EQ(m_prediction.TotalRollbacks(), test.m_rollbacks) << test.m_error;
    EXPECT_NEAR(DistanceCovered(), predicted + (test.m_error > 0.25f ? test.m_error : 0), 0.001f);
    ++serverTick;
  }
}

TEST_F(ClientPredictionTest, TheFirstSnapshotAfterALongGapAlwaysCorrectsThePawn) {
  PredictTo(50);
  Receive(10, {0, 0, 11 * s_step});
  PredictTo(50);
  Receive(41, {0, 0, 42 * s_step});
  PredictTo(50);
  EXPECT_EQ(m_prediction.TotalRollbacks(), 0);
  PredictTo(90);
  Receive(73, {0, 0, 74 * s_step});
  PredictTo(90);
  EXPECT_EQ(m_prediction.TotalRollbacks(), 1);
  EXPECT_NEAR(DistanceCovered(), 90 * s_step, 0.001f);
}

/// Ticks without a command are simulated without any input.
TEST_F(ClientPredictionTest, ResimulatesAtMost120Ticks) {
  PredictTo(100);
  Receive(20, {0, 0, 50});
  const LogCapture log;
  EXPECT_THAT(PredictTo(220), testing::IsEmpty());
  EXPECT_NEAR(DistanceCovered(), 50 + (100 - 21) * s_step, 0.001f);
  EXPECT_THAT(log.Lines(), HasSubstr("Tried to resimulate[199] ticks from [21] to [220]. Overriding endTick to [141]"));
}

}  // namespace
