#include "base/events/GameplayEvents.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/input/brain/BrainBase.h"
#include "client/game/match/modes/GymModes.h"
#include "client/game/match/props/CourseProps.h"
#include "client/game/match/props/GoalProps.h"
#include "engine/input/InputScript.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/tutorial/ModeMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

struct Gym : ModeMatch {
  explicit Gym(GameModeType mode) : ModeMatch("Map_Gym", mode) {
    if (!RunUntil(LocalPawn)) throw std::runtime_error("the gym doesn't load");
    Run(1);
  }
  template <class T> Ref<T> Blueprint() {
    return dynamic_cast<T*>(Main::Instance->GameManager()->GameModeBlueprint().Get());
  }
};

TEST(GymTest, EachModeLoadsCanBeSkatedInAndLeft) {
  using enum GameModeType;
  for (const auto& [mode, state] :
       {std::pair(Empty, MatchState::Loading), std::pair(ShootingRange, MatchState::Playing),
        std::pair(Classic, MatchState::Loading)}) {
    SCOPED_TRACE(NameOf(mode));
    InputScript skating("0 W down\n1 W up");
    Gym gym(mode);
    const LogCapture log;
    EXPECT_EQ(Main::Instance->GameManager()->MatchState(), state);
    gym.m_client.GetInput().AddSource(skating);
    gym.Run(1.5);
    EXPECT_NEAR(gym.SkaterOf(1).Position().z, -6, 0.5);
    EXPECT_LT(Distance(gym.SkaterOf(1).Position(), Gym::LocalPawn()->GetNode().Position()), 0.05f);
    EXPECT_EQ(BrainBase::GetGoalPosition(), (mode == Classic ? Vec3{0, 3.5f, 17} : Vec3::Zero));
    EXPECT_EQ(log.Lines(), "") << "a snapshot that is read wrongly is logged";

    gym.Manager().Stop();
    EXPECT_TRUE(gym.RunUntil([&] { return gym.m_server->IsOver() && !Main::Instance->GameManager(); }, 10));
    EXPECT_THAT(gym.m_errors, testing::IsEmpty());
  }
}

TEST(GymTest, TheTargetGoesRoundItsTrackAndNowhereElse) {
  Gym gym(GameModeType::ShootingRange);
  TrainingTarget& target = gym.Blueprint<GameModeBlueprintTraining>()->m_trainingTargetList.front();
  const Node& stand = *target.m_Target->GetNode().Parent();
  for (const size_t place : {0, 1, 2, 3, 0}) {
    for (const int32_t wrong : {-1, 4}) target.MoveTo(wrong);
    EXPECT_EQ(stand.Position(), target.m_TrackPositions[place]->Position()) << place;
    gym.Run(3);
  }
}

TEST(GymTest, OnlyTheClassicModeWakesGoalAndCourse) {
  for (const GameModeType mode : {GameModeType::Empty, GameModeType::Classic}) {
    Gym gym(mode);
    const Node& arena = *Main::Instance->GameManager()->GameModeBlueprint()->GetNode().Parent();
    const bool isClassic = mode == GameModeType::Classic;
    EXPECT_EQ(arena.Child("Laps")->IsActive(), isClassic);
    EXPECT_EQ(arena.Child("Goal/Visual")->IsActive(), isClassic);
    if (!isClassic) continue;
    EXPECT_FALSE(arena.Child("Goal/Visual/Light")->IsActive());
    GoalDrone& drone = *arena.Find<GoalDrone>(In::Children);
    drone.SetState(GoalDrone::GoalDroneStates::DisplayingGoal);  // the drone has no data for this state
    EXPECT_EQ(drone.CurrentState(), GoalDrone::GoalDroneStates::Idle);
    EXPECT_LT(Distance(drone.GetNode().Position(), {0, 6.5f, 17}), 1);
  }
}

TEST(GymTest, AModeThatTheArenaLacksIsAnError) {
  const LogCapture log;
  ModeMatch match("Map_Yard", GameModeType::Classic);
  EXPECT_EQ(Server::GameServer::Validate(match.Manager().Tables(), match.m_order),
            "Classic can't be played in Map_Yard");
  EXPECT_TRUE(match.RunUntil([&] { return !match.m_errors.empty(); }, 20)) << log.Lines();
  EXPECT_THAT(log.Lines(), testing::HasSubstr("No GameModeBlueprint found for requested GameModeType : Classic"));
}

TEST(CoursePropsTest, TheZoneOfAPositionNeedsNoMoreThresholdsThanThereAre) {
  const std::pair<std::vector<float>, int32_t> cases[] = {
      {{}, 0},          {{0}, 0},          {{0, 1}, 1},          {{-2, -1}, 0},
      {{-2, -1, 1}, 2}, {{-3, -2, -1}, 0}, {{-3, -2, -1, 1}, 3}, {{-4, -3, -2, -1}, 4},
      {{1, 2, 3, 4}, 0}};
  for (const auto& [thresholds, zone] : cases) {
    LapManager laps;
    laps.m_thresholdPercentagesPerGate = thresholds;
    EXPECT_EQ(laps.GetZoneIdFromPosition({}), zone) << testing::PrintToString(thresholds);
  }
}

TEST(CoursePropsTest, StarsTriggerWhenOneTeamHasAllAndCloseForANewBall) {
  Client client;
  const LogCapture log;
  Node& row = *client.GetWorld().Create("Stars");
  StarBehavior* stars[] = {row.AddChild("a")->Add<StarBehavior>(), row.AddChild("b")->Add<StarBehavior>()};
  StarManager& manager = *row.Add<StarManager>();
  std::vector<int> triggered;
  manager.m_modifierToTrigger.Add(Bind(&manager, [&](uint8_t team) { triggered.push_back(team); }));
  client.RunFrames(2);
  EXPECT_THAT(log.Lines(), testing::HasSubstr("contains [2] stars but only have [0] sounds"));

  for (StarBehavior* star : stars) manager.starActivated(*star, star->m_starTeam = 2);
  EXPECT_THAT(triggered, testing::ElementsAre(2));
  EventsContainer::Gameplay::FireBallActivated();
  EXPECT_EQ(stars[1]->m_starTeam, 0);
}

}  // namespace
