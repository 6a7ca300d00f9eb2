// A client that joins a running match as a spectator, and watches it to its end.
#include "base/events/GameplayEvents.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/show/AnnouncerManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/InputScript.h"
#include "engine/input/Rebinding.h"
#include "shared/input/InputActionIds.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/data/GameModeDominationNewCaptureInfo.h"
#include "tests/scenarios/hud/BotMatch.h"
#include "tests/server/TestClient.h"

using namespace Zanter;

namespace {

class SpectatorTest : public testing::Test {
protected:
  static constexpr double Duration = 20;

  /// The match waits for one player, who is there first. The client is the next.
  void SetUp() override {
    Server::MatchOrder order = LocalMatch::Order();
    order.m_Spectators = 1;
    order.m_SimulationLevel = Server::SimulationLevel::Match;
    order.m_GameDuration = Duration;
    m_match.Serve(order);
    m_player.emplace(m_match.m_memory, m_match.Manager().m_serverPort);
    m_player->m_reader.m_Context.m_Tables = m_match.Manager().Tables().Sizes();
    ASSERT_TRUE(RunUntil([&] { return m_player->HasHeard("S2C_CONNECTIONS_UPDATED"); }));
    m_player->SendVersion();
    ASSERT_TRUE(RunUntil([&] { return m_player->HasHeard("S2C_ARENA_LOADED"); }));
    m_player->SendLoaded();
    ASSERT_TRUE(RunUntil([] { return Main::Instance->ClientFlow().IsIdle(); }));
    HudDataManager::Get().SetIsHurt(true);  // the spectator has left another match while they were hit
    ASSERT_TRUE(Main::Instance->ClientFlow().LaunchStandardMatchmaking());
    ASSERT_TRUE(RunUntil([] { return BotMatch::Hud() && Main::Instance->GameManager()->m_IsLocalPlayerDrone; }));
  }
  template <class F> bool RunUntil(F condition, double seconds = 60) {
    return m_match.RunUntil([&] { return m_player->m_transport->Deliver(), condition(); }, seconds);
  }
  void Run(double seconds) {
    RunUntil([] { return false; }, seconds);
  }
  void Play(std::string_view script, double seconds = 0.3) {
    InputScript input(script);
    ASSERT_EQ(input.Error(), "");
    input.m_view = std::make_unique<CanvasSearch>(Canvases::Of(m_match.m_client.GetWorld()));
    m_match.m_client.GetInput().AddSource(input);
    Run(seconds);
    m_match.m_client.GetInput().RemoveSource(input);
  }
  static const Node& Panel() { return *BotMatch::Hud()->Child("content/spectator"); }
  static std::string Caption() {
    const Ref<Node> name = Panel().Child("caption/name");
    return name->IsActive() ? name->Find<Label>()->PlainText() : "";
  }
  static Vec3 Eyes() { return CameraSystem::InGame()->GetNode().Position(); }
  static Vec3 View() { return CameraSystem::InGame()->GetNode().Forward(); }

  BotMatch m_match;
  std::optional<TestClient> m_player;
};

TEST_F(SpectatorTest, FliesTurnsAndFollows) {
  const auto& players = Main::Instance->GameManager()->PlayerList();
  ASSERT_EQ(players.size(), 9u);
  EXPECT_FALSE(LocalMatch::LocalPawn());
  EXPECT_EQ(Caption(), "");
  EXPECT_FALSE(BotMatch::Hud()->Child("content/hurt")->IsActive());

  Run(1.5);  // until the camera is behind the drone
  const Vec3 before = Eyes(), ahead = View();
  Play("0 W down\n1 W up", 1.2);
  EXPECT_GT(Dot(Eyes() - before, ahead), 3);
  Play("0 finger 1 down 0.4 0.6\n0.1 finger 1 at 0.5 0.6\n0.2 finger 1 at 0.8 0.6\n0.3 finger 1 up", 0.5);
  EXPECT_GT(Angle(ahead, View()), 30);

  Play("0 R tap");
  EXPECT_EQ(Caption(), players[0]->PawnProto()->GetName());
  Play("0 touch spectator/next", 1);
  EXPECT_EQ(Caption(), players[1]->PawnProto()->GetName());
  Play("0 R tap", 1);
  EXPECT_LT(Distance(Eyes(), players[1]->GetNode().Position()), 6);
  Play("0 Q tap", 1);
  EXPECT_GT(Dot(View(), players[0]->GetNode().Forward()), 0.9f);  // from behind
  Play("0 finger 1 down 0.4 0.6\n0.1 finger 1 at 0.5 0.6\n0.2 finger 1 at 0.8 0.6\n0.3 finger 1 up", 0.5);
  EXPECT_LT(Dot(View(), players[0]->GetNode().Forward()), 0.8f);
  EXPECT_GT(Distance(View(), players[0]->PawnProto()->m_ControlInput.m_CameraForward), 0.5f);  // looks elsewhere
  Play("0 X tap\n0.2 Backspace tap", 0.5);
  EXPECT_EQ(Caption(), "");

  Rebinding options(m_match.m_client.GetInput());
  options.Listen({.m_action = InputActionIds::TargetLock, .m_kind = ControllerKind::Joystick});
  Play("0 PadB tap\n0.2 PadB tap", 0.5);
  EXPECT_EQ(Caption(), players[0]->PawnProto()->GetName()) << "the new button does something else as well";
}

TEST_F(SpectatorTest, ChangesTheViewWithoutAJump) {
  for (const char* input : {"0 R tap", "0 R tap", "0 X tap", "0 X tap"}) {
    Play(input, 0.6);  // almost until the end of the flight
    Vec3 place = Eyes(), ahead = View();
    float longestStep = 0, largestTurn = 0;
    RunUntil(
        [&] {
          longestStep = Max(longestStep, Distance(std::exchange(place, Eyes()), Eyes()));
          largestTurn = Max(largestTurn, Angle(std::exchange(ahead, View()), View()));
          return false;
        },
        0.4);
    EXPECT_LT(longestStep, 0.5) << input;
    EXPECT_LT(largestTurn, 12) << input;
  }
}

TEST_F(SpectatorTest, HasNoZonesAndNoEnemies) {
  const Ref<ControlZone> zone = m_match.m_client.GetWorld().Find<ControlZone>();
  const GameModeDominationNewCaptureInfo captures[] = {{zone.Get(), 1, GameModeScoreboard::NoTeam, 2, false, false},
                                                       {zone.Get(), 1, 2, 3, false, true}};
  for (const auto& capture : captures) EventsContainer::Gameplay::FireDominationNewCaptureMessage(capture);
  const Ref<AnnouncerManager> announcer = Main::Instance->GameManager()->AnnouncerManager();
  for (const auto& announcement : std::span(announcer->PriorityQueue()).last(2)) {
    EXPECT_EQ(announcement->m_CurrentSoundProperty, AnnouncerSoundProperties::NoSound);
  }
}

TEST_F(SpectatorTest, WatchesTheMatchToItsEndAndEarnsNothing) {
  const auto points = [] { return OnlineManager::Current()->PlayerSlotModule()->Progression().m_CurrentTrophyPoints; };
  const int64_t before = points();
  ASSERT_TRUE(RunUntil([] { return BotMatch::IsFight(); }));
  const GameModeScoreboard& known = m_match.m_server->Scores().m_token.m_Scoreboard;
  ASSERT_TRUE(RunUntil([&] { return m_match.m_client.Shows("Match over"); }));
  for (uint8_t team = 0; team < known.GetTeamCount(); ++team) {
    EXPECT_EQ(GameModeBase::Running()->Scoreboard().GetTeamScore(team), known.GetTeamScore(team));
    EXPECT_EQ(known.GetTeamPlayers(team).size(), 3u);
  }
  Main::Instance->UIManager().m_isUnattended = false;
  using enum ScreenType;
  for (const ScreenType screen : {PostMatchPodium, PostMatchScoreboard, PostMatchLobby}) {  // and no rewards
    const auto isReady = [&] { return BotMatch::Screen(screen) && ScreenManager::Get()->IsInteractionEnabled(); };
    ASSERT_TRUE(RunUntil(isReady)) << NameOf(screen);
    Run(1.1);  // the podium takes no input before
    EXPECT_TRUE(m_match.m_client.Click(Format("{0}/btnContinue", screen)));
  }
  EXPECT_TRUE(RunUntil([] { return BotMatch::Screen(MainMenu) != nullptr; }));
  EXPECT_EQ(points(), before);
}

}  // namespace
