#include "server/Referee.h"

#include "engine/text/Format.h"
#include "server/ArenaPlan.h"
#include "tests/common/ServerContent.h"

#include <gmock/gmock.h>

using namespace Zanter;
using namespace Zanter::Server;
using testing::ElementsAre;

namespace {

struct ZoneTest : testing::Test {
  /// Puts one pawn into the zone for each letter, which is the number of its team.
  std::string Play(std::string_view inside, float seconds) {
    m_pawns.assign(inside.size(), {});
    m_zone.m_inside.clear();
    for (size_t i = 0; i < inside.size(); ++i) {
      m_pawns[i].m_team = uint8_t(inside[i] - '0');
      m_zone.m_inside.push_back(&m_pawns[i]);
    }
    for (int tick = 0; tick < int(seconds * 60); ++tick) m_zone.Tick(1.0f / 60);
    const ControlZoneMessageData& state = m_zone.State();
    const std::string owner = m_zone.Owner() == Zone::Nobody ? "nobody" : Format("{0}", m_zone.Owner());
    return Format("{0} {1:F1} of {2}", state.m_CurrentState, state.m_ZoneCaptureProgress, owner);
  }
  ControlZone m_rules;
  Zone m_zone{m_rules};
  std::vector<SpawnInfoMessageData> m_pawns;
};

TEST_F(ZoneTest, OccupantsDetermineTheState) {
  const struct {
    const char* m_inside;
    float m_seconds;
    const char* m_result;
  } moments[] = {
      {"", 1, "Free 0.0 of nobody"},
      {"0", 5, "Capturing 0.5 of nobody"},
      {"01", 9, "CaptureConflict 0.5 of nobody"},
      {"", 4, "CapturePaused 0.5 of nobody"},
      {"00", 2, "Capturing 0.7 of nobody"},  // two players aren't faster than one
      {"1", 2, "Capturing 0.2 of nobody"},   // another team starts from 0
      {"", 6, "Free 0.0 of nobody"},         // the progress is lost
      {"1", 10.1f, "Captured 0.0 of 1"},
      {"", 60, "Captured 0.0 of 1"},
      {"0", 3, "Stealing 0.6 of 1"},
      {"01", 3, "Contested 0.6 of 1"},
      {"", 60, "StealingPaused 0.6 of 1"},
      {"1", 1, "Clearing 0.4 of 1"},
      {"", 60, "ClearingPaused 0.4 of 1"},
      {"0", 1, "Stealing 0.6 of 1"},
      {"2", 1, "Stealing 0.2 of 1"},
      {"02", 1, "Contested 0.2 of 1"},
      {"1", 2, "Captured 0.0 of 1"},
      {"2", 5.1f, "Captured 0.0 of 2"},
  };
  for (const auto& moment : moments) EXPECT_EQ(Play(moment.m_inside, moment.m_seconds), moment.m_result);
}

TEST(RefereeTest, ZonesGivePointsToTheirOwner) {
  ServerContent content;
  const ContentTables tables(content);
  const MatchOrder order{.m_Players = std::vector<Seat>(3), .m_Bots = BotSpawnMode::Disabled};
  const ArenaPlan arena(tables, "Map_Yard");
  Lineup lineup(order, 3);
  lineup.SetUp({}, {});
  Referee referee(arena, lineup);
  referee.Begin();
  const auto play = [&](int seconds) {
    referee.UpdateOccupants();
    for (int tick = 0; tick < seconds * 60; ++tick) referee.Tick(1.0f / 60);
  };
  const auto stand = [&](size_t pawn, Vec3 position) { lineup.Pawns()[pawn]->m_position = position; };
  const Vec3 zoneA{-14, 0, 0}, zoneB{0, 1, 0}, zoneC{14, 0, 0}, edge{2.9f, 0, 0}, nowhere{0, 0, 15};

  stand(0, zoneA + edge);
  stand(1, zoneC - edge);
  stand(2, zoneC - edge * 1.1f);  // just outside of the zone
  play(11);
  stand(0, nowhere);
  play(10);
  stand(0, zoneB);
  play(11);
  GameModeScoreboard& scores = referee.m_token.m_Scoreboard;
  const auto total = [&](uint8_t team) { return scores.GetTeamScore(team); };
  // One point every 7.5 s for an outer zone.
  EXPECT_THAT((std::array{total(0), total(1), total(2)}), ElementsAre(2, 2, 0));
  EXPECT_EQ(scores.GetPlayerScore(0, 1, ScoreTypes::Captures), 2);
  EXPECT_EQ(scores.GetPlayerScore(0, 1, ScoreTypes::TotalScore), 60);
  EXPECT_EQ(scores.GetPlayerScore(2, 3, ScoreTypes::TotalScore), 0);
  EXPECT_EQ(referee.Zones()[0].State().m_TotalScoreGivenOnZoneTick, 2);

  const MatchEndDominationMessageData result = referee.Result(32);
  EXPECT_EQ(result.m_WinningTeams[0], 0);
  EXPECT_EQ(result.m_WinningTeams[1], 1);
  EXPECT_EQ(result.m_WinningTeams[2], 255);
  const std::vector<float>& held = result.m_TimePerNumberOfControlZonesCaptured[0];
  EXPECT_THAT(held,
              ElementsAre(testing::FloatNear(10, 0.1f), testing::FloatNear(21, 0.1f), testing::FloatNear(1, 0.1f), 0));

  const int32_t forKill = referee.CountKill(*lineup.Pawns()[0], *lineup.Pawns()[1]).m_Points;
  ASSERT_GT(forKill, 0);
  EXPECT_EQ(scores.GetTeamScore(0, ScoreTypes::KillScore), forKill);
  EXPECT_EQ(scores.GetTeamScore(0, ScoreTypes::Passive), 2);
  EXPECT_EQ(total(0), forKill + 2);
}

}  // namespace
