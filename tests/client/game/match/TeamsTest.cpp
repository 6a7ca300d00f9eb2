#include "base/events/GameplayEvents.h"
#include "client/game/match/modes/GameModeKillFeed.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/modes/TeamData.h"
#include "engine/math/Random.h"
#include "engine/type/Json.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;
using testing::Not;
using Mode = TeamAssignmentMode;

namespace {

TEST(TeamAssignmentTest, EachModeChoosesItsTeam) {
  struct Case {
    TeamAssignmentMode m_mode;
    std::vector<uint8_t> m_order;
    std::vector<int32_t> m_headCounts;
    uint8_t m_defaultTeam, m_chosen;
  };
  Random random;
  for (const Case& c : {
           Case{Mode::Fill, {0, 1, 2}, {3, 1, 0}, 0, 1}, Case{Mode::Fill, {0, 1, 2}, {3, 3, 3}, 2, 2},
           Case{Mode::Spread, {1, 0, 2}, {2, 2, 5}, 0, 1}, Case{Mode::Random, {0, 1, 2}, {3, 3, 3}, 1, 1},
           Case{Mode::Random, {0, 1, 2}, {3, 3, 2}, 0, 2}, Case{Mode::Disabled, {0, 1, 2}, {0, 0, 0}, 2, 2},
           Case{Mode::Disabled, {0, 1, 2}, {0, 0, 0}, 7, 0}, Case{TeamAssignmentMode(9), {0, 1, 2}, {0, 0, 0}, 2, 0},
           Case{Mode::Fill, {9}, {0, 0}, 1, 1},  // the match order contains a team that doesn't exist
       }) {
    EXPECT_EQ(GameModeUtils::ComputeTeamForPlayer(c.m_defaultTeam, c.m_mode, {c.m_order, c.m_headCounts, 3}, random),
              c.m_chosen)
        << int(c.m_mode) << testing::PrintToString(c.m_headCounts);
  }
}

TEST(TeamDataTest, IsReadFromFiles) {
  TeamData team;
  EXPECT_EQ(ReadJson(R"({"color": "#FF0000FF", "SkaterModels": [{"crowdModelId": 3}],
                         "BallGradientColor": {"colours": [{"colour": "#00FF00FF"}], "alphas": [{"alpha": 0}]}})",
                     team, {.m_refuseUnknown = true}),
            "");
  EXPECT_EQ(team.m_BallGradientColor.At(0.5f).ToText(), "#00FF0000");
  EXPECT_EQ(team.m_SkaterModels.at(0).m_defaultName, "PLAYER");
}

/// The world only knows the killer, 1, and the victim, 2.
struct KillFeedTest : testing::Test, ISimulationWorld, HubSubscriber {
  using Hub = EventsContainer::Gameplay;
  void SetUp() override { Hub::EventPlayerKilled.Subscribe<&KillFeedTest::OnKilled>(this); }
  void TearDown() override { Hub::EventPlayerKilled.Unsubscribe<&KillFeedTest::OnKilled>(this); }
  void OnKilled(PawnProto* killer, PawnProto* target, Hub::KillEventScoring scoring) {
    EXPECT_EQ(killer, m_killer.get());
    EXPECT_EQ(target, m_target.get());
    m_score += scoring.Score;
  }
  static void Receive(uint32_t killer, uint32_t target) {
    KillNotification kill;
    kill.m_KillerId = killer;
    kill.m_TargetId = target;
    kill.m_Points = 5;
    kill.FireNotificationReceived();
  }

  const GameTime& CommandTime() const override { return m_simulation.CommandTime(); }
  double EngineTime() const override { return m_simulation.EngineTime(); }
  PawnProto* FindPawn(uint32_t id) override { return id == 1 ? m_killer.get() : id == 2 ? m_target.get() : nullptr; }
  std::vector<PawnProto*> Pawns() const override { return {m_killer.get(), m_target.get()}; }
  CollisionWorld& Collision() override { return m_simulation.Collision(); }
  const PawnUtils& Tables() const override { return m_simulation.Tables(); }
  AbilityPoolManager& Abilities() override { return m_simulation.Abilities(); }
  AbilityParametersPoolManager& AbilityParameters() override { return m_simulation.AbilityParameters(); }

  SimulationFixture m_simulation;
  std::unique_ptr<PawnProto> m_killer = m_simulation.MakePawn(), m_target = m_simulation.MakePawn();
  int32_t m_score = 0;
};

TEST_F(KillFeedTest, OnlyKillsOfKnownPawnsAreReported) {
  {
    const GameModeKillFeed feed(*this);
    Receive(1, 2);
    EXPECT_EQ(m_score, 5);
    const LogCapture log;
    Receive(8, 2);
    EXPECT_THAT(log.Lines(), HasSubstr("invalid killer player id 8"));
    EXPECT_THAT(log.Lines(), Not(HasSubstr("target")));
  }
  Receive(1, 2);
  EXPECT_EQ(m_score, 5);
}

}  // namespace
