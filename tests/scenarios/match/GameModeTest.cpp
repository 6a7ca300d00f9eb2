#include "base/events/GameplayEvents.h"
#include "client/game/match/modes/GameModeDomination.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/app/Dump.h"
#include "engine/render/Drawable.h"
#include "engine/text/Format.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/data/GameModeDominationNewCaptureInfo.h"
#include "shared/match/spawning/SpawnDoor.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/server/TestClient.h"
#include "tests/shared/match/ZoneSnapshot.h"

#include <gmock/gmock.h>

#include <numeric>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Records the phases of a match.
struct Listener : HubSubscriber {
  using Hub = EventsContainer::Gameplay;
  Listener() {
    Hub::EntranceStart.Subscribe<&Listener::OnEntrance>(this);
    Hub::WarmupStarted.Subscribe<&Listener::OnWarmup>(this);
    Hub::WarmupCountdownUpdated.Subscribe<&Listener::OnCountdown>(this);
    Hub::MatchStarted.Subscribe<&Listener::OnStart>(this);
    Hub::GameTimerChanged.Subscribe<&Listener::OnTimer>(this);
    Hub::TeamListWinsGame.Subscribe<&Listener::OnWinners>(this);
    Hub::MatchEnded.Subscribe<&Listener::OnEnd>(this);
  }
  ~Listener() {
    Hub::EntranceStart.Unsubscribe<&Listener::OnEntrance>(this);
    Hub::WarmupStarted.Unsubscribe<&Listener::OnWarmup>(this);
    Hub::WarmupCountdownUpdated.Unsubscribe<&Listener::OnCountdown>(this);
    Hub::MatchStarted.Unsubscribe<&Listener::OnStart>(this);
    Hub::GameTimerChanged.Unsubscribe<&Listener::OnTimer>(this);
    Hub::TeamListWinsGame.Unsubscribe<&Listener::OnWinners>(this);
    Hub::MatchEnded.Unsubscribe<&Listener::OnEnd>(this);
  }
  void OnEntrance() { m_heard += "entrance "; }
  void OnWarmup() { m_heard += "warmup "; }
  void OnCountdown(float seconds) { m_heard += Format("{0} ", int(seconds)); }
  void OnStart() { m_heard += "fight "; }
  void OnTimer(float time, float) { m_time = time; }
  void OnWinners(const std::vector<uint8_t>& teams) { m_heard += Format("{0} winners ", teams.size()); }
  void OnEnd() { m_heard += "end "; }

  std::string m_heard;
  float m_time = 0;
};

TEST(GameModeTest, EventsReportAMatchFromItsEntranceToItsEnd) {
  LocalMatch match;
  const Listener listener;
  const LogCapture log;
  EXPECT_TRUE(match.PlayMatch());
  EXPECT_THAT(listener.m_heard, testing::MatchesRegex("entrance warmup 1 0 (0 )?fight 3 winners end "));
  EXPECT_NEAR(listener.m_time, 10, 0.1);
  EXPECT_THAT(log.Lines(), testing::Not(HasSubstr("coreboard")));

  const EndMatchScoreboard& kept = Main::Instance->DataManager().m_LastEndMatchScoreboard;
  EXPECT_EQ(kept.m_Scoreboard.GetTeamCount(), 3);
  EXPECT_EQ(kept.m_Players.size(), 9u);
  for (const uint32_t player : kept.m_Scoreboard.GetTeamPlayers(0)) EXPECT_NE(kept.m_Players.at(player).m_Name, "");
  EXPECT_THAT(Main::Instance->DataManager().m_LastEndMatchResults.m_ListOfScores, ElementsAre(0, 0, 0));
}

/// The first team with three points wins long before the time runs out.
TEST(GameModeTest, BotsCanWinAMatchWithoutThePlayer) {
  ContentCopy content;
  content.Write("Gameplay/DominationOptions.json", R"({ "type": "GameModeOptions", "ScoreToWin": 3 })");
  LocalMatch match({.m_content = content.Folder()});
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Server::Pace::Test, .m_GameDuration = 600});
  const Listener listener;
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().HasReachEndOfMatch(); }, 300));
  EXPECT_THAT(listener.m_heard, HasSubstr("fight 1 winners end "));

  const EndMatchResults& results = Main::Instance->DataManager().m_LastEndMatchResults;
  const uint8_t winner = results.m_ListOfWinningTeams[0];
  ASSERT_LT(winner, 3);
  EXPECT_EQ(results.m_ListOfScores[winner], 3);
  EXPECT_EQ(std::ranges::max(results.m_ListOfScores), 3);
  const std::vector<float>& held = results.m_TimePerNumberOfControlZonesCaptured.at(winner);
  EXPECT_EQ(held.size(), 4u);
  EXPECT_NEAR(std::accumulate(held.begin(), held.end(), 0.0f), results.m_elapsedTime, 0.1f);
  EXPECT_LT(results.m_elapsedTime, 300);
}

TEST(GameModeTest, DumpsContainTheStateOfTheMatch) {
  LocalMatch match;
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Server::Pace::Test, .m_GameDuration = 600});
  match.Manager().Start();
  std::string dump;
  const auto isHeld = [&] {
    dump = Dump(match.m_client.GetWorld());
    return dump.find("ControlZone Captured, of team") != dump.npos;
  };
  EXPECT_TRUE(match.RunUntil(isHeld, 120));
  EXPECT_THAT(dump, testing::ContainsRegex("GameModeDomination InFight for [0-9]+ s, [0-9]+ : [0-9]+ : [0-9]+"));
  EXPECT_THAT(dump, testing::ContainsRegex("ProtoNetworkComponent of team 2 at -?[0-9.]+ -?[0-9.]+ -?[0-9.]+"));
}

TEST(GameModeTest, ALateClientShowsTheCurrentTimeAndWhoseDoorsTheseAre) {
  LocalMatch match;
  TestClient first(match.m_memory, match.m_transport->Local().m_port);
  first.m_reader.m_Context.m_Tables = match.Manager().Tables().Sizes();
  const auto run = [&](double seconds) {
    match.RunUntil([&] { return first.m_transport->Deliver(), false; }, seconds);
  };
  run(0.1);
  first.SendVersion();
  run(0.1);
  first.SendLoaded();
  run(5);
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }, 2));
  match.Run(1);
  EXPECT_NEAR(Main::Instance->GameManager()->GameMode()->GetTimer(), 3, 1);
  const Ref<SpawnDoor> door = match.m_client.GetWorld().Find<SpawnDoor>();
  EXPECT_TRUE(door->GetNode().Find<Drawable>(In::Children)->FindValue("colour"));
}

TEST(GameModeTest, TheStartFailsInAnArenaWithoutTheMode) {
  LocalMatch match;
  Server::MatchOrder order = LocalMatch::Order();
  order.m_Mode = GameModeType::Classic;
  match.Serve(order);
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return !match.m_errors.empty(); }, 20));
  EXPECT_THAT(match.m_errors, ElementsAre(ZanterResult::Code::NetworkFlow_MapNotAvailable));
}

/// A match whose state is set by the test.
struct StateTest : testing::Test {
  Client m_client;
  Ref<GameModeDomination> m_mode;
  Listener m_listener;

  void SetUp() override {
    Main& main = *Main::Instance;
    main.Loader()->AddAdditiveSceneOperationRequest(Loader::RequestType::Loading, "Map_Yard", false);
    ASSERT_TRUE(m_client.RunUntil([&] { return main.Loader()->Arena() && !main.Loader()->IsProcessingRequest(); }, 10));
    main.DataManager().m_lastServerArenaStartConfig.m_gameMode = GameModeType::Domination;
    main.CreateGameManager();
    m_mode = dynamic_cast<GameModeDomination*>(main.GameManager()->GameMode().Get());
    ASSERT_TRUE(m_mode);
  }
  void TearDown() override { Main::Instance->DestroyGameManager(); }
  std::string Tell(GameModeDomination::GameModeState state, float timer = 0) {
    m_mode->StateToken().m_GameModeState = state;
    m_mode->StateToken().m_Timer = timer;
    m_mode->ApplyState();
    m_client.Frame();
    return std::exchange(m_listener.m_heard, {});
  }
};

TEST_F(StateTest, OnlyTheNewPhaseIsReported) {
  using enum GameModeDominationStateToken::GameModeState;
  Main::Instance->GameManager()->ReplayManager().StartReplay(ReplayType::Celebration);
  EXPECT_EQ(Tell(InFight), "");  // the phase started before the replay
  Main::Instance->GameManager()->ReplayManager().StopReplay();
  Tell(Warmup);
  EXPECT_EQ(Tell(InFight), "0 fight ");
  m_mode->ActivateGameTimer();
  Tell(InFight, 12);
  EXPECT_EQ(m_mode->GetRemainingTime(), 288);
  for (const uint8_t team : {1, 2})
    m_mode->StateToken().m_LocalScoreboard.FindTeam(team)->SetTeamScore(ScoreTypes::TotalScore, 7);
  EXPECT_EQ(Tell(GameOver), "2 winners ");
  EXPECT_EQ(Tell(GameOver), "");
  EXPECT_THAT(m_mode->UpdateWinningTeamList(), ElementsAre(1, 2));
  EXPECT_EQ(m_mode->GetTopScoringTeamList(1)[0].m_team, 1);
}

/// Spectators have no pawn. An invalid message must not end the match.
TEST_F(StateTest, SpectatorsSeeTheEndAsWell) {
  MatchEndDominationMessageData end;
  end.m_WinningTeams[0] = 2;
  end.m_ElapsedTime = 90;
  end.m_TimePerNumberOfControlZonesCaptured = {{1, 2}, {3, 4}};
  Buffer bytes;
  ZanterPacketWriter writer(1000, {});
  end.Write(bytes, writer);

  GameManager& match = *Main::Instance->GameManager();
  const LogCapture log;
  match.HandleMatchEndedMessage(Bytes(bytes).first(bytes.size() / 2));
  EXPECT_EQ(m_listener.m_heard, "");
  EXPECT_THAT(log.Lines(), HasSubstr("Dropped the end of the match"));

  match.HandleMatchEndedMessage(bytes);
  EXPECT_EQ(m_listener.m_heard, "end ");
  const EndMatchResults& results = Main::Instance->DataManager().m_LastEndMatchResults;
  EXPECT_EQ(results.m_playerTeam, 255);
  EXPECT_EQ(results.m_playerNetworkId, 0u);
  EXPECT_EQ(results.m_ListOfWinningTeams[0], 2);
  EXPECT_EQ(results.m_TimePerNumberOfControlZonesCaptured, end.m_TimePerNumberOfControlZonesCaptured);
}

TEST_F(StateTest, AMatchCanEndWithoutItsMode) {
  Destroy(m_mode->GetNode());
  m_client.Frame();
  const LogCapture log;
  Main::Instance->GameManager()->HandleMatchEndedMessage({});
  EXPECT_EQ(m_listener.m_heard, "end ");
  EXPECT_THAT(log.Lines(), HasSubstr("The match has ended without a game mode."));
}

TEST_F(StateTest, PawnsThatAreLoadedAfterTheMatchDoNotAppear) {
  const auto npc = std::make_shared<SpawnInfoMessageData>();
  npc->m_custom.m_Presets.Validate();
  for (const bool isOver : {true, false}) {
    Main::Instance->GameManager()->SpawnNpc(npc);
    if (isOver) Main::Instance->DestroyGameManager();
    m_client.RunFrames(10);
    EXPECT_EQ(bool(m_client.GetWorld().Find<ProtoNetworkComponent>()), !isOver);
    if (isOver) Main::Instance->CreateGameManager();
  }
}

TEST_F(StateTest, TheWarmupCountsDown) {
  using enum GameModeDominationStateToken::GameModeState;
  EXPECT_EQ(Tell(Warmup), "warmup ");
  EXPECT_EQ(Tell(Warmup, 2), "");
  m_mode->StartWarmupCountdown();
  std::string announced;
  for (const float time : {0.2f, 0.9f, 1.1f, 2.0f}) announced += Tell(Warmup, time);
  EXPECT_EQ(announced, "4 3 ");
}

/// Tests the events of a capture for both teams. Team 1 takes all zones. Its last zone is C, because B was freed
/// before.
TEST_F(StateTest, ACaptureIsReportedWithItsConsequences) {
  static std::string s_heard;
  const auto domination = +[](uint8_t team) { s_heard += Format("all for {0}, ", team); };
  const auto loss = +[](uint8_t team) { s_heard += Format("none for {0}, ", team); };
  const auto capture = +[](const GameModeDominationNewCaptureInfo& info) {
    s_heard += Format("{0}-{1} has {2}", info.m_PreviousOwner, info.m_NewOwner, info.m_NewOwnerZoneCount);
  };
  Listener::Hub::ZoneTeamDomination.Subscribe(domination);
  Listener::Hub::TeamLostAllZones.Subscribe(loss);
  Listener::Hub::DominationNewCaptureMessage.Subscribe(capture);

  const auto zones =
      Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<ControlZone>(GameModeItemType::ControlZone);
  ASSERT_EQ(zones.size(), 3u);
  using enum ZoneStates;
  for (const Ref<ControlZone>& zone : zones)
    TellZone(*zone, zone->NetworkedProperties());  // the first state isn't reported as an event
  const struct {
    size_t m_zone;
    ZoneStates m_state;
    uint8_t m_owner;
    const char* m_heard;
  } steps[] = {
      {0, Captured, 1, "255-1 has 1"},
      {1, Captured, 1, "255-1 has 2"},
      {2, Captured, 1, "all for 1, 255-1 has 3"},
      {0, Captured, 0, "1-0 has 1"},
      {1, Free, 255, ""},
      {2, Captured, 0, "none for 1, 1-0 has 2"},
  };
  for (const auto& step : steps) {
    ControlZoneMessageData state = zones[step.m_zone]->NetworkedProperties();
    state.m_CurrentState = step.m_state;
    state.m_TeamOwner = state.m_CapturingTeam = step.m_owner;
    TellZone(*zones[step.m_zone], state);
    m_client.Frame();
    EXPECT_EQ(std::exchange(s_heard, {}), step.m_heard);
  }
  Listener::Hub::ZoneTeamDomination.Unsubscribe(domination);
  Listener::Hub::TeamLostAllZones.Unsubscribe(loss);
  Listener::Hub::DominationNewCaptureMessage.Unsubscribe(capture);
}

}  // namespace
