#include "client/game/match/prediction/GameStateHolder.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// Only the last snapshot that arrives in a frame is applied, unless the match already has a state that is as new.
TEST(GameStateHolderTest, KeepsTheNewestSnapshot) {
  const struct {
    std::vector<int32_t> m_arriving;
    int32_t m_applied;  // 0 if no snapshot is applied
  } frames[] = {{{105, 106}, 106},    {{}, 0},         {{106, 99}, 0},       {{110, 108}, 108},
                {{110}, 110},         {{109, 110}, 0}, {{112 + 0x10000}, 0}, {{114}, 114},
                {{116 + 0x10000}, 0}, {{118}, 118},     // with damaged tick numbers
                {{2000}, 0},          {{2002}, 2002}};  // after an interruption of the connection
  GameStateHolder holder;
  for (const auto& frame : frames) {
    for (const int32_t tick : frame.m_arriving) {
      const auto content = uint8_t(tick);
      holder.SetGameState(tick, {&content, 1}, tick);
    }
    EXPECT_EQ(holder.BeginApplying(), frame.m_applied != 0);
    EXPECT_FALSE(holder.BeginApplying());
    if (frame.m_applied == 0) continue;
    EXPECT_EQ(holder.LastAppliedServerTick(), frame.m_applied);
    EXPECT_EQ(holder.StateData()[0], uint8_t(frame.m_applied));
    EXPECT_EQ(holder.TimeSinceLastSnapshot(frame.m_applied + 2), 2000);
  }
}

}  // namespace
