// Tests the tasks and scorings of bots that need a running match.
#include "client/game/bots/tactics/AwarenessScorings.h"
#include "client/game/bots/tactics/MatchScorings.h"
#include "client/game/bots/tree/AIBehaviorTree.h"
#include "client/game/bots/tree/MapTasks.h"
#include "client/game/input/brain/BrainServiceAbilityLauncher.h"
#include "client/game/input/targeting/BrainServiceBillboardTargeting.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "shared/bots/patrol/WayPoint.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "tests/common/LogCapture.h"
#include "tests/common/WrittenContent.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/shared/match/ZoneSnapshot.h"

#include <gmock/gmock.h>

#include <set>

using namespace Zanter;
using testing::ElementsAre, testing::HasSubstr;

namespace {

class BotsInAMatchTest : public testing::Test {
protected:
  /// Runs a task from its start in a behaviour tree of its own.
  template <class T> TaskStatus Run(const T& task) {
    m_tree->SetRoot(std::make_unique<T>(task));
    return m_tree->Tick(0);
  }
  static auto Zones() {
    return Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(
        GameModeItemType::ControlZone);
  }

  LocalMatch m_match;
  World& m_world = m_match.m_client.GetWorld();
  WrittenContent m_written{m_match.m_client.GetContent()};
  Ref<AIBehaviorTree> m_tree = m_world.Create("Patrol")->Add<AIBehaviorTree>();
};

TEST_F(BotsInAMatchTest, ATreeWaitsForItsPawnAndThenFindsItsBrain) {
  ASSERT_TRUE(m_match.Join());
  const LogCapture log;
  EXPECT_FALSE(m_tree->CheckInitialization());
  EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("[Patrol] is ready to receive behavior tree requests")));

  PawnProto& pawn = *LocalMatch::LocalPawn();
  AIBehaviorTree& tree = *pawn.GetNode().Add<AIBehaviorTree>();
  tree.SetEnabled(false);
  ASSERT_TRUE(tree.CheckInitialization());
  EXPECT_TRUE(tree.IsEnabled());
  EXPECT_FALSE(tree.m_StartWhenEnabled);
  EXPECT_EQ(tree.DebugInfo(), "(Agent: " + std::string(pawn.GetName()) + ", Bhv: )");
  EXPECT_TRUE(tree.GetBrainService<BrainServiceBillboardTargeting>(BrainServiceID::BillboardTargeting));
  EXPECT_FALSE(tree.GetBrainService<BrainServiceAbilityLauncher>(BrainServiceID::BillboardTargeting));
}

TEST_F(BotsInAMatchTest, TasksFindThePartsOfTheArena) {
  SelectWayPoint select;
  select.m_SelectedWayPoint.m_Name = "point";
  select.m_SelectedWayPointPosition.m_Name = "place";
  select.m_Owner.m_Name = "owner";
  EXPECT_EQ(Run(select), TaskStatus::Failure);
  const Ref<Node> arena = m_world.Instantiate(m_written.Write<Node>(R"({ "children": [
      { "name": "well", "position": [1, 0, 0], "components": [ { "type": "WayPoint", "Identifier": "well" } ] },
      { "name": "gate", "position": [2, 0, 0], "components": [ { "type": "WayPoint", "Identifier": "gate" } ] } ] })"));
  m_match.Frame();
  std::set<std::pair<std::string, float>> picks;
  for (int i = 0; i < 30; ++i) {
    ASSERT_EQ(Run(select), TaskStatus::Success);
    picks.emplace(m_tree->Variable<Ref<Node>>("point")->Name(), m_tree->Variable<Vec3>("place").x);
  }
  EXPECT_THAT(picks, ElementsAre(testing::Pair("gate", 2), testing::Pair("well", 1)));
  EXPECT_EQ(m_tree->Variable<Ref<Node>>("owner").Get(), &m_tree->GetNode());

  const LogCapture log;
  GetMapIngredientTask find;
  EXPECT_EQ(Run(find), TaskStatus::Failure);
  find.m_Output.m_Name = "found";
  EXPECT_EQ(Run(find), TaskStatus::Failure);
  find.m_Identifier = std::string("gate");
  EXPECT_EQ(Run(find), TaskStatus::Failure) << "it is no zone";
  find.m_ItemType = GameModeItemType::Waypoint;
  EXPECT_EQ(Run(find), TaskStatus::Success);
  EXPECT_EQ(m_tree->Variable<Ref<Node>>("found"), arena->Child("gate"));
  EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("No output variable"), HasSubstr("Invalid identifier"),
                                        HasSubstr("[gate] for task [GetMapIngredientTask] in behavior tree [Patrol]")));
}

TEST_F(BotsInAMatchTest, ScoringsCountTeamsZonesAndPoints) {
  const auto crowd = m_written.Write<EnemyInsideTargetCountDifferenceTacticScoring>(
      R"({ "type": "EnemyInsideTargetCountDifferenceTacticScoring", "PawnPerTeamInZone": [4] })");
  ASSERT_TRUE(m_match.Join());
  EXPECT_THAT(crowd->m_PawnPerTeamInZone, ElementsAre(4, 0, 0));
  EXPECT_THAT(crowd->m_EstimatedPawnPerTeam, ElementsAre(0, 0, 0));

  const PawnProto& bot = *LocalMatch::LocalPawn();
  const uint8_t team = bot.GetTeamId(), foes = uint8_t((team + 1) % 3);
  const auto zones = Zones();
  ASSERT_EQ(zones.size(), 3u);
  ControlZoneMessageData held;
  held.m_CurrentState = ZoneStates::Captured;
  held.m_TeamOwner = foes;
  for (const Ref<ControlZone>& zone : {zones[0], zones[1]}) {
    TellZone(*zone, held);
    static_cast<ZanterBehaviour&>(*zone).OnUpdate(0);
  }
  const ControlZone &theirs = *zones[0], &free = *zones[2];

  CapturedControlZoneCountTacticScoring count;
  EXPECT_EQ(count.TryGetValue(bot, theirs), 2);
  EXPECT_EQ(count.TryGetValue(bot, free), 0);
  EXPECT_EQ(count.TryGetValue(bot, bot), std::nullopt);
  count.m_QueryTarget = CapturedControlZoneCountTacticScoring::QueryTarget::AgentTeam;
  EXPECT_EQ(count.TryGetValue(bot, theirs), 0);

  GameModeBase& mode = *GameModeBase::Running();
  mode.Scoreboard().FindTeam(team)->SetTeamScore(ScoreTypes::TotalScore, 30);
  mode.Scoreboard().FindTeam(foes)->SetTeamScore(ScoreTypes::TotalScore, 100);
  const int toWin = int(mode.CurrentGameModeOptions().m_ScoreToWin);
  TargetOwnerTeamScoreTacticScoring owner;
  EXPECT_EQ(owner.TryGetValue(bot, theirs), toWin - 100);
  owner.m_Mode = AbstractTeamScoreTacticScoring::Mode::BotTeamComparison;
  owner.m_Scores = {{70, 0.5f}};
  owner.m_TargetNotControlledScore = 0.25f;
  EXPECT_EQ(owner.GetScoreMultiplier(bot, theirs), 0.5f);
  EXPECT_EQ(owner.GetScoreMultiplier(bot, free), 0.25f);
  EXPECT_EQ(AgentTeamScoreTacticScoring().TryGetValue(bot, bot), toWin - 30);
  EXPECT_EQ(AgentTeamScoreTacticScoring().TryGetValue(bot, theirs), std::nullopt);
}

}  // namespace
