#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/scenes/ArenaPreloadManager.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/data/KillNotification.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::MatchesRegex;
using Code = ZanterResult::Code;
using Setup = LocalMatch::Setup;

namespace {

std::vector<std::string> Lines(const LogCapture& log) {
  std::vector<std::string> lines;
  std::istringstream text(log.Lines());
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

/// Returns the states that the connection went through: "Connecting.Enter()", "Connecting.Exit()", …
std::string StatesIn(const LogCapture& log) {
  constexpr std::string_view mark = "[NetworkFlow] ";
  std::string states;
  for (const std::string& line : Lines(log)) {
    if (const size_t at = line.find(mark); at != line.npos) states += line.substr(at + mark.size()) + "\n";
  }
  return states;
}

/// Returns the text in which a client or server logs the versions of its content before a match.
std::string WhatIsKnownTo(std::string_view end, const LogCapture& log) {
  const size_t at = log.Lines().find(Format("{0}: Content", end));
  return at == std::string::npos ? Format("{0} says nothing", end)
                                 : log.Lines().substr(at + 8, log.Lines().find('\n', at) - at - 8);
}

constexpr const char* s_match =
    "Stopped.Exit()\nConnecting.Enter()\nConnecting.Exit()\nConnected.Enter()\nConnected.Exit()\n"
    "WaitServerArena.Enter()\nWaitServerArena.Exit()\nLoadingArena.Enter()\nLoadingArena.Exit()\n"
    "Arena.Enter()\nArena.Exit()\nEndOfMatch.Enter()\nEndOfMatch.Exit()\n"
    "Stopping.Enter()\nStopping.Exit()\nStopped.Enter()\n";

class MatchTest : public testing::TestWithParam<Setup> {};

TEST_P(MatchTest, TwoMatchesInARowPassThroughTheSameStates) {
  LocalMatch match(GetParam());
  for (int i = 0; i < 2; ++i) {
    Server::MatchOrder order = LocalMatch::Order();
    order.m_DebugData = i > 0;
    match.Serve(order);
    const LogCapture log;
    EXPECT_TRUE(match.PlayMatch()) << log.Lines();
    EXPECT_EQ(StatesIn(log), s_match) << i;
    EXPECT_EQ(WhatIsKnownTo("Client", log), WhatIsKnownTo("Server", log));
    EXPECT_EQ(log.Lines().find("rror"), std::string::npos) << log.Lines();
  }
  EXPECT_THAT(match.m_errors, IsEmpty());
}

/// Uses real time, so the match is very short.
TEST(ConnectionTest, PassesThroughTheSameStatesInRealTime) {
  LocalMatch match({.m_network = LocalMatch::Network::Udp, .m_frameTime = 0});
  Server::MatchOrder order = LocalMatch::Order();
  order.m_Pace = Server::Pace::Rush;
  match.Serve(order);
  const LogCapture log;
  EXPECT_TRUE(match.PlayMatch()) << log.Lines();
  EXPECT_EQ(StatesIn(log), s_match);
}

INSTANTIATE_TEST_SUITE_P(Lines, MatchTest,
                         testing::Values(Setup{}, Setup{.m_isEncrypted = true},
                                         Setup{.m_network = LocalMatch::Network::Udp},
                                         Setup{.m_network = LocalMatch::Network::Udp, .m_isEncrypted = true}));

TEST(ConnectionTest, EachFaultEndsWithItsErrorCode) {
  const struct {
    const char* m_fault;
    std::vector<Code> m_errors;
    bool m_isEncrypted = false;
    bool m_isInMatch = false;  // whether the fault happens during the match
  } endings[] = {
      {"no-response", {Code::NetworkFlow_ConnectionFailedToRemoteIp}},
      {"reject", {Code::NetworkFlow_Disconnected_PlayerRejected}},
      {"full", {Code::NetworkFlow_ConnectionRefused_MaxPlayersReached}},
      {"foreign-key", {Code::Cryptography_SignatureValidation_Failed}, true},
      {"flip-bit", {Code::Cryptography_Decryption_Failed}, true},
      {"unknown-arena", {Code::NetworkFlow_MapNotAvailable}},
      {"disconnect 613", {}, false, true},
      {"disconnect 0", {}, false, true},
      {"disconnect 614", {Code::NetworkFlow_ServerShutdown}, false, true},
      {"silence", {Code::NetworkFlow_Disconnected_Timeout}, false, true},
  };
  for (const auto& ending : endings) {
    LocalMatch match({.m_isEncrypted = ending.m_isEncrypted});
    if (!ending.m_isInMatch) match.m_server->Trigger(ending.m_fault);
    match.Manager().Start();
    match.Frame();
    if (ending.m_isInMatch) {
      EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }));
      match.m_server->Trigger(ending.m_fault);
    }
    EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsStopped(); })) << ending.m_fault;
    EXPECT_EQ(match.m_errors, ending.m_errors) << ending.m_fault;
    EXPECT_FALSE(Main::Instance->Loader()->Arena()) << ending.m_fault;
  }
}

TEST(ConnectionTest, WithoutAnArenaNoMatchStarts) {
  ContentCopy content;
  content.Write("Scenes/Map_Yard.json", R"({"name": "Empty"})");
  LocalMatch match({.m_content = content.Folder()});
  match.Manager().Start();
  match.Run(1);
  EXPECT_TRUE(match.Manager().IsStopped());
  EXPECT_THAT(match.m_errors, ElementsAre(Code::NetworkFlow_MapNotAvailable));
}

/// This arena was received in the last frame of the previous connection, so it is still in the queue.
TEST(ConnectionTest, TheArenaOfTheLastConnectionIsForgotten) {
  LocalMatch match;
  Main::Instance->NotificationManager().Push(std::make_shared<ArenaStartConfigMessageData>());
  ArenaStartConfig& config = Main::Instance->DataManager().m_lastServerArenaStartConfig;
  config.m_arenaSceneName = "Map_Fortress";
  match.m_server->Trigger("net latency=80");
  match.Manager().Start();
  ASSERT_TRUE(match.RunUntil([&] { return match.Manager().IsLoadingArenaScene(); }));
  EXPECT_EQ(config.m_arenaSceneName, "Map_Yard");
}

TEST(ConnectionTest, RejectsAHostNameAsAddress) {
  LocalMatch match;
  match.Manager().m_serverIpAddress = "localhost";
  match.Manager().Start();
  match.Run(1);
  EXPECT_TRUE(match.Manager().IsStopped());
  EXPECT_THAT(match.m_errors, ElementsAre(Code::NetworkFlow_ConnectionFailedToRemoteIp));
}

/// Disconnects during the update of the match, like a client that is too slow.
struct Quitter : ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1); }
  void OnDestroying() override {}
  void OnUpdate(float) override {
    const Ref<GameManager> match = Main::Instance->GameManager();
    if (!match || match->LastAppliedServerTick() < 0) return;
    Main::Instance->NetworkManager().Disconnect(Code::Gameplay_DeathSpiral);
    EXPECT_TRUE(Main::Instance->GameManager());
    ++m_count;
  }
  int m_count = 0;
};

TEST(ConnectionTest, TheMatchIsDestroyedAfterTheTickThatEndsIt) {
  LocalMatch match;
  const Quitter* quitter = match.m_client.GetWorld().Create("Quitter")->Add<Quitter>();
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsInError(); }));
  EXPECT_EQ(quitter->m_count, 1);
  EXPECT_FALSE(Main::Instance->GameManager());
  EXPECT_THAT(match.m_errors, ElementsAre(Code::Gameplay_DeathSpiral));
}

/// The connection is encrypted, so that duplicated packets are also recognized by their counters.
TEST(ConnectionTest, OnABadConnectionEachNotificationArrivesOnce) {
  static std::vector<uint32_t> s_killers;
  const auto listener = +[](const KillNotification& kill) { s_killers.push_back(kill.m_KillerId); };
  KillNotification::NotificationReceivedEvent.Add(listener);
  for (const bool isSpoiltByServer : {false, true}) {
    s_killers.clear();
    LocalMatch match({.m_isEncrypted = true});
    if (isSpoiltByServer) {
      match.m_server->Trigger("net latency=80 jitter=20 loss=5 duplicate=5 reorder=5");
    } else {
      match.m_memory.SetQuality(
          {.m_latency = 0.08, .m_jitter = 0.02, .m_loss = 0.05, .m_reorder = 0.05, .m_duplicated = 0.05});
    }
    match.Manager().Start();
    EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }));
    std::vector<uint32_t> sent;
    for (uint32_t i = 0; i < 50; ++i) {
      auto kill = std::make_shared<KillNotification>();
      kill->m_KillerId = i;
      sent.push_back(i);
      match.m_server->Announce(kill);
      match.Run(0.1);
    }
    // Higher than the round trip, because lost pings are sent again.
    EXPECT_NEAR(match.Manager().GetAverageNetworkPingInMillis(), 210, 50);
    EXPECT_TRUE(match.RunUntil([&] { return match.Manager().HasReachEndOfMatch(); }));
    EXPECT_EQ(s_killers, sent);
    EXPECT_THAT(match.m_errors, IsEmpty());
  }
  KillNotification::NotificationReceivedEvent.Remove(listener);
}

/// Slow frames must not look like a slow connection.
TEST(ConnectionTest, TheMeasuredPingDoesNotDependOnTheFrameRate) {
  for (const double latency : {0.0, 0.125}) {
    for (const int ticksPerFrame : {1, 6, 12}) {
      LocalMatch match;
      match.m_memory.SetQuality({.m_latency = latency});
      match.Manager().Start();
      for (int frame = 0; frame < 60 || !match.Manager().IsReady(); ++frame) {
        for (int tick = 1; tick < ticksPerFrame; ++tick) {  // the server is faster than the client
          match.m_client.GetClock().Sleep(1.0 / 60);
          match.m_server->Step();
        }
        match.Frame();
      }
      // The server replies with its next snapshot.
      EXPECT_NEAR(match.Manager().GetAverageNetworkPingInMillis(), 2000 * latency + 20, 25) << ticksPerFrame;
    }
  }
}

TEST(ConnectionTest, CanBeStoppedAtAnyTime) {
  LocalMatch match;
  EXPECT_TRUE(match.PlayMatch());
  // In the second match, the player is signed in and dressed, and the clothes of the first one are still in memory.
  match.Serve();
  EXPECT_TRUE(match.PlayMatch());
  match.m_client.RunFrames(5);
  match.m_client.Mark();
  for (int frames = 0; frames < 60; ++frames) {
    match.Serve();
    match.Manager().Start();
    for (int i = 0; i < frames; ++i) match.Frame();
    match.Manager().Stop();
    EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsStopped(); })) << frames;
    match.Run(0.2);
    EXPECT_FALSE(Main::Instance->Loader()->Arena()) << frames;
    EXPECT_EQ(match.m_client.Growth(), "") << frames;
  }
  match.Serve();
  EXPECT_TRUE(match.PlayMatch());
  EXPECT_THAT(match.m_errors, IsEmpty());
}

/// Like a tutorial that was interrupted, and then left again before the server has answered.
TEST(ConnectionTest, AnArenaThatWasPreloadedInVainIsLoadedForTheNextMatch) {
  LocalMatch match;
  EXPECT_TRUE(match.PlayMatch());
  Main::Instance->ArenaPreloadManager().StartPreload("Map_Yard");
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsConnecting(); }));
  match.Manager().Stop();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsStopped(); }));
  match.Serve();
  EXPECT_TRUE(match.PlayMatch());
}

TEST(ConnectionTest, BrokenSnapshotsAreRejectedAndTheNextOneIsApplied) {
  LocalMatch match;
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }));
  match.Run(2);
  const LogCapture log;
  match.m_server->Trigger("bad-counts");
  match.Run(0.5);
  EXPECT_THAT(Lines(log), ElementsAre(MatchesRegex(".*Snapshot .* is broken in its local pawn"),
                                      MatchesRegex(".*Snapshot .* is broken in its local pawn"),
                                      MatchesRegex(".*Snapshot .* is broken in its notifications")));
  const int32_t before = Main::Instance->GameManager()->LastAppliedServerTick();
  const LogCapture values;
  match.m_server->Trigger("bad-values");
  match.Run(0.5);
  EXPECT_THAT(values.Lines(), HasSubstr("15 is no value of ZoneStates"));
  EXPECT_GT(Main::Instance->GameManager()->LastAppliedServerTick(), before + 20);
  EXPECT_EQ(Main::Instance->GameManager()->GameMode()->Scoreboard().GetTeamCount(), 3);
  match.Run(1);
  const LogCapture later;
  match.Run(1);
  EXPECT_THAT(later.Lines(), testing::Not(HasSubstr("size mismatch")));
}

TEST(ConnectionTest, ReportsALostEndOfAMatchButNoLostSnapshots) {
  LocalMatch match;
  const LogCapture log;
  for (const auto id : {ZanterMessageGroupIds::S2C_MATCH_ENDED, ZanterMessageGroupIds::S2C_GAME_STATE_UPDATED}) {
    match.Manager().Messages().Dispatch(id, {});
  }
  EXPECT_THAT(Lines(log), ElementsAre(HasSubstr("Dropped S2C_MATCH_ENDED")));
}

/// Returns true if the line reports a message without content, which is always invalid.
bool IsRefusal(std::string_view line) {
  return line.find(": its 0 bytes can't be read") != line.npos || line.find("Dropped a snapshot") != line.npos;
}

TEST(ConnectionTest, BrokenMessagesAreDroppedAndTheMatchContinues) {
  constexpr int withoutContent[] = {10008, 10009, 10013}, unused[] = {10016, 10017};
  for (int id = 10001; id <= 10020; ++id) {
    LocalMatch match;
    match.Manager().Start();
    for (const char* state : {"Connected", "LoadingArena", "Arena"}) {
      EXPECT_TRUE(match.RunUntil([&] { return match.Manager().CurrentStateName() == state; })) << id << state;
      match.m_server->Trigger(Format("garbage {0}", id));
    }
    const LogCapture log;
    match.Frame();
    const bool isRead = !std::ranges::count(withoutContent, id) && !std::ranges::count(unused, id);
    EXPECT_EQ(std::ranges::count_if(Lines(log), IsRefusal), isRead ? 1 : 0) << log.Lines();
    EXPECT_FALSE(match.RunUntil([&] { return match.Manager().HasReachEndOfMatch(); }, 14)) << id;
    // The client is paused and sends no commands, so the server waits for them.
    const double delay = id == 10008 ? 20 : 0;
    EXPECT_TRUE(match.RunUntil([&] { return match.Manager().HasReachEndOfMatch(); }, 2 + delay)) << id;
    EXPECT_THAT(match.m_errors, IsEmpty()) << id;
  }
}

}  // namespace
