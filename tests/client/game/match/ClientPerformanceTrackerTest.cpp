#include "client/game/match/prediction/ClientPerformanceTracker.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct ClientPerformanceTrackerTest : testing::Test {
  /// Runs frames whose duration changes from `first` to `last` seconds. Returns false as soon as the client should
  /// leave the match.
  bool Run(int frames, bool rollback, float first, float last) {
    for (int i = 0; i < frames; ++i) {
      const float duration = first + (last - first) * float(i) / float(frames);
      m_milliseconds += duration * 1000;
      if (m_tracker.Update(rollback, duration, int64_t(m_milliseconds))) return false;
      m_started += m_tracker.RecoveryStarted();
      m_succeeded += m_tracker.RecoverySucceeded();
    }
    return true;
  }
  ClientPerformanceTracker m_tracker;
  double m_milliseconds = 0;
  int m_started = 0, m_succeeded = 0;
};

TEST_F(ClientPerformanceTrackerTest, SimulatesLessWhileItCantKeepUp) {
  EXPECT_TRUE(Run(200, true, 0.016f, 0.016f));  // rollbacks alone have no effect
  EXPECT_TRUE(Run(200, false, 0.3f, 0.3f));     // slow frames alone have no effect
  EXPECT_TRUE(m_tracker.UsePredictionMultiTick());

  EXPECT_TRUE(Run(40, true, 0.3f, 0.2f));
  EXPECT_TRUE(m_tracker.RecoveryActive());
  EXPECT_FALSE(m_tracker.UsePredictionMultiTick());
  EXPECT_TRUE(Run(60, false, 0.016f, 0.016f));
  EXPECT_FALSE(m_tracker.RecoveryActive());
  EXPECT_TRUE(m_tracker.UsePredictionMultiTick());
  EXPECT_EQ(m_started, 1);
  EXPECT_EQ(m_succeeded, 1);
}

TEST_F(ClientPerformanceTrackerTest, SteadilySlowFramesStartNothing) {
  for (int milliseconds = 51; milliseconds <= 150; ++milliseconds) {
    m_tracker = {};
    Run(300, true, float(milliseconds) / 1000, float(milliseconds) / 1000);
    ASSERT_EQ(m_started, 0) << milliseconds;
  }
}

TEST_F(ClientPerformanceTrackerTest, LeavesOnceIfRecoveryFails) {
  EXPECT_FALSE(Run(1000, true, 0.3f, 0.1f));
  EXPECT_TRUE(Run(1000, true, 0.3f, 0.1f));
}

}  // namespace
