#include "shared/match/data/ArenaStartConfig.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(StartConfigTest, CopiesAreDeepExceptForTheTeamAssignment) {
  ArenaStartConfig source, copy;
  source.m_arenaSceneName = "Map_Yard";
  source.m_teamAssignmentMode = TeamAssignmentMode::Fill;
  source.m_playerSpawnInfos = {std::make_shared<SpawnInfoMessageData>()};
  source.m_playerSpawnInfos[0]->m_name = "Ann";
  copy.m_teamAssignmentMode = TeamAssignmentMode::Spread;
  source.CopyTo(copy);
  copy.m_playerSpawnInfos[0]->m_name = "Bob";
  EXPECT_EQ(source.m_playerSpawnInfos[0]->m_name, "Ann");
  EXPECT_EQ(copy.m_arenaSceneName, "Map_Yard");

  copy.Reset();
  EXPECT_TRUE(copy.m_arenaSceneName.empty() && copy.m_playerSpawnInfos.empty() && !copy.m_allowDropIn);
  EXPECT_EQ(copy.m_teamAssignmentMode, TeamAssignmentMode::Spread);
}

}  // namespace
