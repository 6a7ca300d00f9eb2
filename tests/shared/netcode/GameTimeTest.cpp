#include "shared/netcode/ticks/GameTime.h"
#include "shared/netcode/ticks/TickStateControlInputBuffer.h"
#include "shared/netcode/ticks/TickStateSparseBuffer.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

TEST(GameTimeTest, ConvertsBetweenTicksAndSeconds) {
  GameTime time(60);
  EXPECT_EQ(time.m_tick, 1);
  time.AddDuration(0.025f);
  EXPECT_EQ(time.m_tick, 2);
  EXPECT_NEAR(time.m_tickDuration, 0.00833f, 1e-5f);
  EXPECT_NEAR(time.TickDurationAsFraction(), 0.5f, 1e-3f);
  EXPECT_EQ(time.GetFutureTick(0.01f), 3);
  time.AddDuration(1);
  EXPECT_EQ(time.m_tick, 62);
  EXPECT_NEAR(time.DurationSinceTick(63), -0.00833f, 1e-4f);
  EXPECT_EQ(GameTime::SubtractDurationFromTick(100, 0.5f, 60), 70);

  // Rounding errors must not add up if the frame time isn't a multiple of the tick interval.
  GameTime match(60);
  for (int frame = 0; frame < 144 * 600; ++frame) match.AddDuration(1 / 144.0f);
  EXPECT_NEAR(match.m_tick, 1 + 60 * 600, 1);

  GameTime slow(60);
  slow.AddDuration(0.05f);
  EXPECT_NEAR(slow.DurationSinceTick(1), 0.05f, 1e-6f) << "three ticks exactly";
}

TEST(GameTimeTest, RejectsInvalidValues) {
  EXPECT_THROW(GameTime(0), std::invalid_argument);
  GameTime time(60);
  EXPECT_THROW(time.SetTime(5, -0.001f), std::invalid_argument);
  EXPECT_EQ(time.m_tick, 1);
  const LogCapture log;
  EXPECT_EQ(GameTime::GetDuration(time, GameTime(30)), 0);
  EXPECT_THAT(log.Lines(), HasSubstr("Trying to compare time with different tick rates (60 and 30)"));
}

TEST(TickBufferTest, FindsTheStatesBeforeAndAfterATime) {
  TickStateSparseBuffer<int> buffer(4);
  EXPECT_EQ(buffer.LastTick(), -1);
  for (const int tick : {10, 12, 15}) buffer.AddByCopy(tick, tick * 100);
  TickStateSparseBuffer<int>::Around around;
  ASSERT_TRUE(buffer.GetStates(12, 0.5f, around));
  EXPECT_EQ(buffer[around.m_low], 1200);
  EXPECT_EQ(buffer[around.m_high], 1500);
  EXPECT_FLOAT_EQ(around.m_blend, 0.5f / 3);
  EXPECT_FALSE(buffer.GetStates(16, 0, around));
  EXPECT_FALSE(buffer.GetStates(9, 0, around));

  int found = 0;
  EXPECT_FALSE(buffer.TryGetValue(11, found));
  EXPECT_TRUE(buffer.TryGetValue(12, found));
  EXPECT_EQ(found, 1200);

  buffer.AddByCopy(20, 0);
  buffer.AddByCopy(21, 0);
  EXPECT_EQ(buffer.FirstTick(), 12) << "the oldest has made room";
  EXPECT_THROW(buffer.Add(21), std::logic_error);
}

TEST(TickBufferTest, KeepsTheNewestCommandsAndClearsThemAtAGap) {
  TickStateControlInputBuffer buffer(32);
  ControlInputClass command, found;
  for (int tick = 10; tick <= 50; ++tick) {
    command.m_ClientTick = tick;
    buffer.Add(command, tick);
  }
  EXPECT_EQ(buffer.FirstTick(), 19);
  EXPECT_FALSE(buffer.TryGetValue(18, found));
  ASSERT_TRUE(buffer.TryGetValue(19, found));
  EXPECT_EQ(found.m_ClientTick, 19);
  buffer.Add(command, 52);
  EXPECT_EQ(buffer.Size(), 1);
  EXPECT_FALSE(buffer.IsValidTick(50));
}

}  // namespace
