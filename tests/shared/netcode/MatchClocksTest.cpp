#include "shared/netcode/ticks/MatchClocks.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Zanter;

namespace {

/// The newest snapshot is from tick 94. Six ticks pass until a snapshot contains the effect of a command.
TEST(MatchClocksTest, ThePredictedTimeStaysAheadOfTheServer) {
  const struct {
    int32_t m_tick, m_expected;
    bool m_jumps;
  } cases[] = {{1, 110, true}, {106, 110, true}, {107, 107, false}, {116, 116, false}, {117, 110, true}};
  for (const auto& test : cases) {
    MatchClocks clocks;
    clocks.m_PredictedTime.SetTime(test.m_tick, 0);
    EXPECT_EQ(clocks.AdvancePredicted(0, {94, 104, 0.101f}), test.m_jumps) << test.m_tick;
    EXPECT_EQ(clocks.m_PredictedTime.m_tick, test.m_expected);
  }
}

TEST(MatchClocksTest, LateCommandsSpeedUpThePredictedClock) {
  const struct {
    int32_t m_newestCommand;
    float m_scale;
  } cases[] = {{103, 1.01f}, {104, 1}, {105, 0.99f}, {std::numeric_limits<int32_t>::min(), 1.01f}};
  for (const auto& test : cases) {
    MatchClocks clocks;
    clocks.m_PredictedTime.SetTime(110, 0);
    for (int i = 0; i < 2; ++i) clocks.AdvancePredicted(0.008f * float(i), {94, test.m_newestCommand, 0.101f});
    EXPECT_FLOAT_EQ(clocks.m_PredictedTime.m_tickDuration, 0.008f * test.m_scale);
  }
}

TEST(MatchClocksTest, RemotePawnsAreShownWithARenderDelay) {
  const struct {
    int32_t m_tick, m_expected;
    float m_duration;
  } cases[] = {{49, 49, 0.01f}, {50, 50, 0}, {60, 50, 0}, {45, 45, 0.0101f}, {39, 42, 0.0001f}};
  for (const auto& test : cases) {
    MatchClocks clocks;
    clocks.m_RenderTime.SetTime(test.m_tick, 0);
    clocks.AdvanceRender(0.01f, 50);
    EXPECT_EQ(clocks.m_RenderTime.m_tick, test.m_expected) << test.m_tick;
    EXPECT_NEAR(clocks.m_RenderTime.m_tickDuration, test.m_duration, 1e-6f) << test.m_tick;
  }
}

}  // namespace
