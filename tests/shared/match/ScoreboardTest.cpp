#include "base/events/GameplayEvents.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

GameModeScoreboard WithTotals(std::initializer_list<int32_t> totals) {
  GameModeScoreboard scoreboard;
  scoreboard.Initialize(int(totals.size()), GameModeDominationStateToken::ManagedTypes);
  uint8_t team = 0;
  for (const int32_t total : totals) scoreboard.FindTeam(team++)->SetTeamScore(ScoreTypes::TotalScore, total);
  return scoreboard;
}

TEST(ScoreboardTest, RanksTeams) {
  struct Case {
    std::initializer_list<int32_t> m_totals;
    int m_leading, m_second;  // -1 if there is no such team
    int32_t m_secondHighest;
  };
  for (const Case& c : {Case{{3, 8, 5}, 1, 2, 5}, Case{{10, 10, 4}, 0, -1, 10}, Case{{7}, 0, -1, 0},
                        Case{{-5, -9}, 0, 1, -9}, Case{{}, GameModeScoreboard::NoTeam, -1, 0}}) {
    const GameModeScoreboard scoreboard = WithTotals(c.m_totals);
    const std::string name = testing::PrintToString(std::vector(c.m_totals));
    EXPECT_EQ(scoreboard.GetLeadingTeamId(), c.m_leading) << name;
    EXPECT_EQ(scoreboard.GetSecondHighestScore(), c.m_secondHighest) << name;
    for (uint8_t team = 0; team < 4; ++team) EXPECT_EQ(scoreboard.IsSecondPlace(team), team == c.m_second) << name;
  }
}

/// The scores on a server and on a client. Send transmits them in a snapshot.
struct TokenTest : testing::Test {
  GameModeDominationStateToken m_server, m_client;
  std::string m_events;

  void SetUp() override {
    for (GameModeDominationStateToken* token : {&m_server, &m_client}) {
      token->Initialize(2, GameModeDominationStateToken::ManagedTypes);
      token->RegisterForScore(7, 1);
    }
    s_test = this;
    EventsContainer::Gameplay::ScoreChangedForTeam.Subscribe(&OnTeam);
    EventsContainer::Gameplay::ScoreChangedForPlayer.Subscribe(&OnPlayer);
  }
  void TearDown() override {
    EventsContainer::Gameplay::ScoreChangedForTeam.Unsubscribe(&OnTeam);
    EventsContainer::Gameplay::ScoreChangedForPlayer.Unsubscribe(&OnPlayer);
  }
  std::string Send() {
    ZanterPacketWriter writer(50);
    m_server.Serialize(writer);
    ZanterPacketReader reader(50);
    reader.Unpack(writer.Pack());
    m_client.Serialize(reader);
    EXPECT_FALSE(reader.HasOverrun());
    m_client.ApplyState();
    return std::exchange(m_events, {});
  }

private:
  static inline TokenTest* s_test;
  static void OnTeam(uint8_t team, ScoreTypes type, int32_t score) { Record("team", team, type, score); }
  static void OnPlayer(uint32_t pawn, ScoreTypes type, int32_t score) { Record("player", pawn, type, score); }
  static void Record(const char* who, uint32_t id, ScoreTypes type, int32_t score) {
    s_test->m_events += Format("{0} {1}: {2} {3}; ", who, id, type, score);
  }
};

TEST_F(TokenTest, FiresOneEventForEachChange) {
  EXPECT_EQ(Send(), "");
  m_server.m_Timer = 12.5f;
  m_server.m_GameModeState = GameModeDominationStateToken::GameModeState::InFight;
  m_server.m_Scoreboard.FindTeam(1)->SetTeamScore(ScoreTypes::TotalScore, -3);
  m_server.m_Scoreboard.FindTeam(1)->FindPawn(7)->SetScore(ScoreTypes::Kills, 1);
  EXPECT_EQ(Send(), "team 1: TotalScore -3; player 7: Kills 1; ");
  EXPECT_EQ(Send(), "");
  EXPECT_NEAR(m_client.m_Timer, 12.5f, 0.001f);
  EXPECT_EQ(m_client.m_GameModeState, GameModeDominationStateToken::GameModeState::InFight);
}

TEST_F(TokenTest, SendsInternalScoresOnlyIfEnabled) {
  m_server.m_Scoreboard.FindTeam(1)->FindPawn(7)->SetScore(ScoreTypes::Kills, 2);
  m_server.m_Scoreboard.FindTeam(1)->FindPawn(7)->SetScore(ScoreTypes::Passive, 9);
  m_server.m_Scoreboard.FindTeam(1)->SendInternalScoreTypes(false);
  EXPECT_EQ(Send(), "player 7: Kills 2; ");
  m_server.m_Scoreboard.FindTeam(1)->SendInternalScoreTypes(true);
  EXPECT_EQ(Send(), "player 7: Passive 9; ");
}

TEST_F(TokenTest, KeepsPlayersWhoLeaveAfterTheEnd) {
  m_server.m_Scoreboard.FindTeam(1)->FindPawn(7)->SetScore(ScoreTypes::Kills, 2);
  Send();
  m_client.m_Scoreboard.FreezeEntries();
  m_client.UnregisterForScore(7, 1);
  m_client.ApplyState();  // the received scores no longer contain this pawn
  EXPECT_EQ(m_client.m_Scoreboard.GetPlayerScore(1, 7, ScoreTypes::Kills), 2);
  m_client.RegisterForScore(8, 1);
  EXPECT_THAT(m_client.m_Scoreboard.GetTeamPlayers(1), ElementsAre(7));
}

TEST_F(TokenTest, IgnoresUnknownTeamsAndPawns) {
  const LogCapture log;
  m_server.Resize(3);
  m_server.RegisterForScore(9, 0);
  m_server.m_Scoreboard.FindTeam(0)->FindPawn(9)->SetScore(ScoreTypes::Kills, 4);
  EXPECT_EQ(Send(), "");
  EXPECT_THAT(log.Lines(), HasSubstr("Scoreboard size mismatch, got 3 expected 2"));
  EXPECT_THAT(log.Lines(), HasSubstr("PlayerScoreboard not found for networkId 9"));
  EXPECT_EQ(m_client.m_Scoreboard.GetTeamCount(), 2);

  m_client.m_LocalScoreboard.Resize(1);  // the scoreboard on the screen has one more team
  m_client.ApplyState();
  EXPECT_EQ(m_client.m_Scoreboard.GetTeamCount(), 2);

  m_client.Resize(1);
  m_client.UnregisterForScore(7, 1);
  EXPECT_THAT(log.Lines(), HasSubstr("Trying to access an unregistered team 1"));
}

}  // namespace
