#include "base/events/UIEvents.h"
#include "client/game/bots/tactics/AIUtilities.h"
#include "client/game/match/modes/GameModeTutorial.h"
#include "engine/content/Content.h"
#include "engine/type/Json.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/scripting/ScriptTasks.h"
#include "shared/match/scripting/TutorialMonitors.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/TutorialPlayer.h"
#include "tests/scenarios/tutorial/ModeMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

/// Tests monitors in the client's own match, which is in the fortress before the first workshop. Nothing moves unless a
/// test runs frames.
struct MonitorsTest : testing::Test {
  MonitorsTest() { m_match.RunUntil(LocalMatch::LocalPawn); }

  template <class T> std::unique_ptr<T> Make(std::string_view fields) {
    auto monitor = std::make_unique<T>();
    EXPECT_EQ(ReadJson(fields, *monitor), "");
    return monitor;
  }
  template <class T> bool Holds(std::string_view fields) {
    const auto monitor = Make<T>(fields);
    monitor->InitializeAndValidate();
    return monitor->IsConditionTrue();
  }
  template <class T> std::unique_ptr<T> CopyOf(std::string_view name) {
    Content& content = *m_match.m_client.GetWorld().Get<Content>();
    return content.Copy(*content.Load<T>(Format("Tutorial/Monitors/{0}", name)));
  }
  static GameModeTutorialWorkshopHandler& Workshops() { return *IScriptHost::OfRunningMatch()->Workshops(); }
  static WorkshopMessageData& Record() { return *Workshops().CurrentWorkshopData(); }
  /// Starts a workshop in which the coach takes part.
  static PawnProto& Begin(int32_t workshop) {
    Record().Initialize(workshop);
    Record().m_ObjectivesData[0].Initialize(0, 0, 3);
    ISimulationWorld& match = IScriptHost::OfRunningMatch()->World();
    SpawningUtilities::UnsuspendPawn(match, 2);
    return *match.FindPawn(2);
  }

  ModeMatch m_match{"Map_Fortress", GameModeType::Tutorial};
  const LogCapture m_log;
};

TEST_F(MonitorsTest, AnswerByWhatTheMatchHas) {
  // The distance between the player and the beacon is 13 m.
  const auto toWayPoint = [](const char* id, int squareMetres) {
    return Format(
        R"({{"SquareDistanceComparison": {{"Comparison": "LesserThan", "Value": {1}}}, "FirstPawnSelector": {{}},
      "SecondObjectType": "MapIngredient", "Ingredient": "Waypoint", "MapIngredientSelection": "One", "IngredientId": "{0}"}})",
        id, squareMetres);
  };
  EXPECT_TRUE(Holds<PawnDistanceMonitor>(toWayPoint("beacon", 171)));
  EXPECT_FALSE(Holds<PawnDistanceMonitor>(toWayPoint("beacon", 167)));
  EXPECT_TRUE(Holds<ControlZoneMonitor>(R"({"ControlZoneID": "zoneA", "DesiredZoneState": "Free"})"));
  EXPECT_FALSE(Holds<ControlZoneMonitor>(
      R"({"ControlZoneID": "zoneA", "DesiredZoneState": "Free", "TeamCondition": "ControlledBy", "Team": 1})"));
  EXPECT_TRUE(Holds<GameplayAttributeMonitor>(R"({"Attribute": "Health", "Criteria": {"Value": 100}})"));
  EXPECT_TRUE(Holds<StatsMonitor>("{}"));
  EXPECT_FALSE(Holds<StatsMonitor>(R"({"Condition": "GreaterThan"})"));
  EXPECT_THAT(m_log.Lines(), testing::Not(testing::HasSubstr("Monitor")));

  EXPECT_FALSE(Holds<PawnDistanceMonitor>(toWayPoint("moon", 999)));
  EXPECT_FALSE(Holds<ControlZoneMonitor>(R"({"ControlZoneID": "zoneZ", "DesiredZoneState": "Free"})"));
  EXPECT_FALSE(Holds<GameplayAttributeMonitor>("{}"));
  for (const char* error : {"Waypoint : moon could not be found", "zoneZ does not map", "an invalid attribute"}) {
    EXPECT_THAT(m_log.Lines(), testing::HasSubstr(error));
  }
}

TEST_F(MonitorsTest, AConditionTurnsAnswersIntoStatusesByItsMode) {
  using enum TaskStatus;
  using Mode = MonitorCondition::ExecutionMode;
  const std::tuple<Mode, TaskStatus, TaskStatus> cases[] = {{Mode::RunUntilSuccess, Running, Success},
                                                            {Mode::RunUntilFailure, Failure, Running},
                                                            {Mode::CheckCondition, Failure, Success},
                                                            {Mode(7), Failure, Failure}};
  StatsMonitor monitor;
  for (const auto& [mode, whenFalse, whenTrue] : cases) {
    MonitorCondition condition;
    condition.m_Mode = mode;
    EXPECT_EQ(condition.Tick(), Failure);
    condition.m_Monitor = &monitor;
    monitor.m_Value = 1;
    EXPECT_EQ(condition.Tick(), whenFalse);
    monitor.m_Value = 0;
    EXPECT_EQ(condition.Tick(), whenTrue);
  }
}

TEST_F(MonitorsTest, ThoseThatListenToTheHubDoSoOnceAndLeaveIt) {
  m_match.m_client.Mark();
  {
    GameWonMonitor won;
    PopupModalMonitor popup;
    for (int round = 0; round < 3; ++round) {
      won.InitializeAndValidate();
      popup.InitializeAndValidate();
    }
    EXPECT_FALSE(popup.IsConditionTrue());
    EventsContainer::Gameplay::FireModalPopupDisplayed(false);
    EXPECT_TRUE(popup.IsConditionTrue());
    EXPECT_FALSE(won.IsConditionTrue());
  }
  EXPECT_EQ(m_match.m_client.Growth(), "");
}

TEST_F(MonitorsTest, AHitCountsWhenItsSwingEndsEvenIfTheTargetHasRespawned) {
  using enum AbilityStatus;
  float& health = Begin(2).AbilitySystem().Attributes().m_Health.m_Value;
  const auto monitor = CopyOf<TUT_ObjectiveAbilityMonitor>("Hits");
  monitor->InitializeAndValidate();
  const std::tuple<AbilityStatus, float, int32_t> steps[] = {
      {Running, 90, 0}, {Stopped, 90, 0},  // the loss of health before the attack doesn't count
      {Running, 90, 0}, {Stopped, 0, 1},  {Running, 100, 1}, {Stopped, 80, 2},
      {Running, 80, 2}, {Stopped, 60, 3}, {Running, 60, 3},  {Stopped, 40, 3}};
  for (const auto& [status, left, count] : steps) {
    health = left;
    LocalMatch::LocalPawn()->AbilitySystem().EventMap().OnAbilityStatusChange(monitor->m_Ability.Get(), status);
    EXPECT_EQ(Record().m_ObjectivesData[0].m_ObjectiveCount, count);
    EXPECT_EQ(monitor->IsConditionTrue(), count == 3);
  }
}

TEST_F(MonitorsTest, ALockCountsOnceHoweverLongItLasts) {
  const uint32_t coach = Begin(1).NetworkID();
  const auto monitor = CopyOf<TUT_ObjectiveLockOnMonitor>("LockedOn");
  monitor->m_MaxCount = 2;
  monitor->InitializeAndValidate();
  ControlInputClass& command = LocalMatch::LocalPawn()->m_ControlInput;
  const std::tuple<bool, uint32_t, bool> steps[] = {{true, coach, false}, {true, coach, false}, {false, coach, false},
                                                    {true, coach, false}, {false, 9, false},    {true, coach, true}};
  for (const auto& [isLocked, target, holds] : steps) {
    command.m_CamTargetLocked = isLocked;
    command.m_BillboardLockTargetNetworkID = target;
    EXPECT_EQ(monitor->IsConditionTrue(), holds);
  }
}

TEST_F(MonitorsTest, AMonitorThatOutlivesItsMatchIsFalseAndCanBeReset) {
  const auto monitor = CopyOf<AbilityMonitor>("Dodged");
  monitor->InitializeAndValidate();
  LocalMatch::LocalPawn()->AbilitySystem().EventMap().OnAbilityStatusChange(monitor->m_Ability.Get(),
                                                                            AbilityStatus::Stopped);
  EXPECT_TRUE(monitor->IsConditionTrue());
  m_match.Manager().Stop();
  ASSERT_TRUE(m_match.RunUntil([] { return !Main::Instance->GameManager(); }));
  EXPECT_FALSE(monitor->IsConditionTrue());
  monitor->Reset();
}

struct ObjectiveListener : HubSubscriber {
  void OnUpdated(int32_t id, int32_t count) { m_heard += Format("{0}={1} ", id, count); }
  void OnCompleted(int32_t id) { m_heard += Format("{0}! ", id); }
  void OnStart(TutorialWorkshop* workshop) { m_heard += workshop ? "start " : "unknown "; }
  void OnEnd(TutorialWorkshop*) { m_heard += "end "; }
  std::string m_heard;
};

TEST_F(MonitorsTest, TheHubHearsOfEachChangeOfTheRecordOnce) {
  ObjectiveListener listener;
  HubSubscriptions hub;
  hub.Add<&ObjectiveListener::OnUpdated>(EventsContainer::UI::TutorialObjectiveUpdated, &listener);
  hub.Add<&ObjectiveListener::OnCompleted>(EventsContainer::UI::TutorialObjectiveCompleted, &listener);
  hub.Add<&ObjectiveListener::OnStart>(EventsContainer::Gameplay::LaunchTutorialWorkshopStart, &listener);
  hub.Add<&ObjectiveListener::OnEnd>(EventsContainer::Gameplay::LaunchTutorialWorkshopEnd, &listener);
  const auto heard = [&] {
    for (int snapshot = 0; snapshot < 3; ++snapshot) Workshops().UpdateState();
    return std::exchange(listener.m_heard, "");
  };
  EXPECT_EQ(heard(), "");
  Begin(2);
  Record().m_ObjectivesData[0].SetObjectiveCount(2);
  EXPECT_EQ(heard(), "start 0=2 ");
  Record().m_ObjectivesData[0].SetObjectiveCompleted();
  Record().SetWorkshopCompleted();
  EXPECT_EQ(heard(), "end 0=3 0! ");
  Record().m_WorkshopID = 70;
  EXPECT_EQ(heard(), "unknown end ");
  hub.Clear();
}

TEST_F(MonitorsTest, ASpawnerSleepsUntilItsPointIsActivated) {
  const Ref<NPCSpawner> spawner = AIUtilities::ResolveNPCSpawner("coach");
  EXPECT_FALSE(spawner->IsActivated());
  SpawningUtilities::ResolveSpawnPoint(m_match.m_client.GetWorld(), "coach")->Activate();
  EXPECT_TRUE(spawner->IsActivated());
  EXPECT_TRUE(AIUtilities::CanRespawnNPC("coach"));
  EXPECT_FALSE(AIUtilities::CanRespawnNPC("start"));
  EXPECT_FALSE(AIUtilities::CanRespawnNPC("nowhere"));
}

}  // namespace
