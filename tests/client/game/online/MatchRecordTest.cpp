#include "base/json/Json.h"
#include "client/game/online/matchmaking/MatchMakingEndMatchData.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(MatchRecordTest, TheRecordOfAMatchIsReadByTheServicesNames) {
  const auto record = Quillon::Json::DeserializeType<MatchMakingEndMatchData>(
      R"({ "TotalWin": 12, "goalPro": 2, "ScoreB": 5, "WinPerfect": 1 })");
  ASSERT_TRUE(record);
  EXPECT_EQ(
      (std::array{record->m_TotalWin, record->m_goalPro, record->m_ScoreA, record->m_ScoreB, record->m_WinPerfect}),
      (std::array{12, 2, 0, 5, 1}));
}

}  // namespace
