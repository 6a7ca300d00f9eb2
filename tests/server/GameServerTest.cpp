#include "engine/net/MemoryNetwork.h"
#include "server/GameServer.h"
#include "server/ServerOptions.h"
#include "tests/server/MatchFixture.h"
#include "tests/server/TestClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

using namespace Zanter;
using namespace Zanter::Server;
using testing::ElementsAre;

namespace {

struct GameServerTest : testing::Test {
  void Serve(size_t players) {
    MatchOrder order{.m_Arena = "Map_Yard",
                     .m_Players = std::vector<Seat>(players),
                     .m_Spectators = m_spectators,
                     .m_Bots = m_bots,
                     .m_Pace = Pace::Test};
    std::set<PeerId> waiting;
    if (m_server) waiting = m_server->Waiting();
    m_server = nullptr;
    m_server = std::make_unique<GameServer>(m_line, m_clock, m_tables, std::move(order));
    for (const PeerId client : waiting) m_server->AddClient(client);
  }
  void Frame() {
    m_server->Step();
    for (const auto& client : m_callers) client->m_transport->Deliver();
  }
  void Run(double seconds) {
    for (const double end = m_clock.Now() + seconds; m_clock.Now() < end; Frame()) m_clock.Advance(1.0 / 60);
  }
  TestClient& Connect() {
    TestClient& client = *m_callers.emplace_back(std::make_unique<TestClient>(m_network));
    client.m_reader.m_Context.m_Tables = m_tables.Sizes();
    return client;
  }
  /// Connects a client, and loads the match.
  TestClient& Join(const std::string& profile = "") {
    TestClient& client = Connect();
    client.m_authentication.m_qorserviceProfileID = profile;
    Run(0.1);
    client.SendVersion();
    Run(0.1);
    client.SendLoaded();
    Run(0.1);
    return client;
  }

  ContentTables m_tables;  // without files, only the messages are simulated
  BotSpawnMode m_bots = BotSpawnMode::FillTeams;
  uint8_t m_spectators = 0;
  SteppedClock m_clock;
  MemoryNetwork m_network{m_clock};
  ITransport& m_line = m_network.Listen(7777);
  std::unique_ptr<GameServer> m_server;
  std::vector<std::unique_ptr<TestClient>> m_callers;
};

TEST_F(GameServerTest, SendsTheMessagesInOrder) {
  Serve(1);
  TestClient& client = Connect();
  Run(1);
  EXPECT_THAT(client.TakeHeard(), ElementsAre("S2C_CONNECTIONS_UPDATED"));
  client.SendVersion();
  Run(1);
  EXPECT_THAT(client.TakeHeard(), ElementsAre("ALL_VERSION_INFO", "S2C_ARENA_LOADED"));
  EXPECT_EQ(client.m_snapshots, 0);
  client.SendLoaded();
  Run(0.5);
  EXPECT_THAT(client.TakeHeard(), ElementsAre("S2C_GAMEMODE_CURRENT_PARAMETERS", "S2C_MATCH_START_ALL_PLAYER_READY"));
  EXPECT_NEAR(client.m_snapshots, 15, 1);
  Run(14);
  EXPECT_THAT(client.TakeHeard(), ElementsAre("S2C_GIVE_PLAYER_CONTROL"));
  Run(2);
  EXPECT_THAT(client.TakeHeard(), ElementsAre("S2C_MATCH_ENDED"));
  EXPECT_FALSE(m_server->IsOver());
  client.m_transport->Disconnect(ServerPeer);
  Run(0.1);
  EXPECT_TRUE(m_server->IsOver());
}

/// A snapshot in two datagrams is lost twice as often. One datagram has room for about 1370 bytes, of which the frame's
/// header and the encryption take 50.
TEST_F(GameServerTest, SnapshotsOfAFightFitIntoOneDatagram) {
  ServerContent content;
  m_tables = ContentTables(content);
  const MatchOrder order{.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Pace::Rush, .m_GameDuration = 300};
  m_server = std::make_unique<GameServer>(m_line, m_clock, m_tables, order);
  TestClient& client = Join();
  Run(90);
  std::vector<size_t>& sizes = client.m_snapshotSizes;
  std::ranges::sort(sizes);
  EXPECT_LT(sizes.at(sizes.size() * 95 / 100), 1300u);
}

TEST_F(GameServerTest, WaitsALimitedTimeForPlayers) {
  Serve(2);
  TestClient& first = Connect();
  Run(0.1);
  first.SendVersion();
  Run(29);
  EXPECT_FALSE(first.HasHeard("S2C_ARENA_LOADED"));
  Run(2);
  EXPECT_TRUE(first.HasHeard("S2C_ARENA_LOADED"));
  TestClient& second = Connect();  // connects late and never finishes loading
  Run(0.1);
  second.SendVersion();
  first.SendLoaded();
  Run(30);
  EXPECT_TRUE(second.HasHeard("S2C_ARENA_LOADED"));
  EXPECT_FALSE(first.HasHeard("S2C_MATCH_START_ALL_PLAYER_READY"));
  Run(15);
  EXPECT_TRUE(first.HasHeard("S2C_MATCH_START_ALL_PLAYER_READY"));
}

TEST_F(GameServerTest, BotsFillEmptySeats) {
  Serve(1);
  const TestClient& first = Join();
  Run(1);
  TestClient& second = Join();  // joins the running match
  Run(1);
  EXPECT_TRUE(second.HasHeard("S2C_GIVE_PLAYER_CONTROL"));
  const auto players = [](const TestClient& client) {
    std::string kinds;
    for (const auto& pawn : client.m_arena.m_config.m_playerSpawnInfos) {
      EXPECT_EQ(pawn->m_networkId, kinds.size() + 1);
      kinds += pawn->m_isReplacementBot ? 'b' : 'p';
    }
    return kinds;
  };
  EXPECT_EQ(players(first), "pbbbbbbbb");
  EXPECT_EQ(players(second), "ppbbbbbbb");
  std::map<int, int> teams;
  for (const auto& pawn : first.m_arena.m_config.m_playerSpawnInfos) ++teams[pawn->m_team];
  EXPECT_THAT(teams, ElementsAre(testing::Pair(0, 3), testing::Pair(1, 3), testing::Pair(2, 3)));

  first.m_transport->Disconnect(ServerPeer);
  Run(0.1);
  EXPECT_EQ(players(Join()), "ppbbbbbbb");  // the new player takes the free seat
  EXPECT_FALSE(m_server->IsOver());
}

TEST_F(GameServerTest, ABotPlaysOnUntilThePlayerHasLoaded) {
  ServerContent content;
  m_tables = ContentTables(content);
  Serve(1);
  Join();
  Run(2);
  TestClient& late = Connect();
  Run(0.1);
  late.SendVersion();
  Run(0.1);
  const SpawnInfoMessageData& skater = *m_server->Pawns().Pawns()[1];
  EXPECT_FALSE(skater.m_isReplacementBot);
  const auto measureWay = [&](double seconds) {
    const Vec3 start = skater.m_position;
    Run(seconds);
    return Distance(start, skater.m_position);
  };
  EXPECT_GT(measureWay(1), 0.5f);
  late.SendLoaded();
  Run(2);
  EXPECT_TRUE(late.HasHeard("S2C_CAMERA_OVERRIDE"));
  EXPECT_LT(measureWay(1), 0.01f);  // the player does nothing
}

TEST_F(GameServerTest, PlayersHaveTheirOwnScoresAndNotThoseOfBots) {
  ServerContent content;
  m_tables = ContentTables(content);
  Serve(1);
  Join("Ann");
  Run(2);
  const SpawnInfoMessageData& skater = *m_server->Pawns().Pawns()[1];
  const auto kills = [&](int more) {
    Referee& scores = m_server->GetMatch().Scores();
    while (more-- > 0) scores.CountKill(skater, *m_server->Pawns().Pawns()[0]);
    return scores.m_token.m_Scoreboard.GetPlayerScore(skater.m_team, 2, ScoreTypes::Kills);
  };
  EXPECT_EQ(kills(5), 5);
  for (const auto& [profile, before, after] : {std::tuple("Bo", 0, 1), {"Cy", 0, 2}, {"Bo", 1, 3}}) {
    const TestClient& player = Join(profile);
    Run(1);
    EXPECT_EQ(kills(0), before) << profile;
    EXPECT_EQ(kills(after - before), after);
    player.m_transport->Disconnect(ServerPeer);
    Run(0.1);
    kills(3);  // by the bot
  }
}

TEST_F(GameServerTest, APlayerWhoseClientWasKilledGetsTheirSkaterBack) {
  m_bots = BotSpawnMode::Disabled;  // there are no other seats
  Serve(2);
  for (const char* profile : {"Ann", "Bo", "Bo"}) {
    if (m_callers.size() == 2) m_callers[1]->m_transport->SimulateLoss(1);
    Run(2);
    Connect().m_authentication.m_qorserviceProfileID = profile;
    Run(0.1);
    m_callers.back()->SendVersion();
    Run(0.1);
  }
  EXPECT_EQ(m_callers[2]->m_transport->Self(), 2u);
  EXPECT_EQ(m_server->Pawns().Pawns()[1]->m_profileID, "Bo");
  EXPECT_TRUE(m_callers[2]->HasHeard("S2C_ARENA_LOADED"));
}

TEST_F(GameServerTest, PlayersAndSpectatorsWhoComeBackGetTheirPlaces) {
  m_spectators = 1;
  Serve(2);
  const std::vector<std::string> people{"Ann", "Bo", "Cy", "Di"};
  for (const std::string& name : people) Connect().m_authentication.m_qorserviceProfileID = name;
  Run(0.1);
  for (size_t i = 0; i < 3; ++i) m_callers[i]->m_transport->Disconnect(ServerPeer);
  Run(0.1);
  for (const size_t i : {1, 2, 0}) EXPECT_EQ(Join(people[i]).m_transport->Self(), i + 1) << people[i];
}

TEST_F(GameServerTest, WhoFoundTheMatchFullGetsASeatThatIsFreeLater) {
  m_bots = BotSpawnMode::Disabled;
  Serve(2);
  const TestClient& first = Join("Ann");
  Join("Bo");
  EXPECT_TRUE(Join("Cy").HasHeard("left 607"));
  first.m_transport->Disconnect(ServerPeer);
  Run(0.1);
  EXPECT_TRUE(Join("Cy").HasHeard("S2C_ARENA_LOADED"));
}

TEST_F(GameServerTest, NewcomersDontTakeThePlaceOfAPlayerWhoseClientHasCrashed) {
  m_spectators = 1;
  Serve(2);
  const auto enter = [&](const char* profile) -> ITransport& {
    TestClient& client = Connect();
    client.m_authentication.m_qorserviceProfileID = profile;
    Run(0.1);
    client.SendVersion();
    return *client.m_transport;
  };
  ITransport& crashed = enter("Ann");
  enter("Bo");
  crashed.SimulateLoss(1);
  Run(31);  // until the connection times out
  EXPECT_EQ(enter("Cy").Self(), 3u);
  EXPECT_EQ(enter("Ann").Self(), 1u);
}

TEST_F(GameServerTest, SpectatorsDontAffectTheMatch) {
  m_spectators = 1;
  Serve(1);
  const TestClient& player = Join();  // nobody waits for the spectator
  Run(1);
  EXPECT_TRUE(player.HasHeard("S2C_GIVE_PLAYER_CONTROL"));
  const auto pawns = [](const TestClient& client) {
    std::string kinds;
    for (const auto& pawn : client.m_arena.m_config.m_playerSpawnInfos) {
      kinds += Format(" {0}{1}",
                      pawn->IsDrone()            ? "drone"
                      : pawn->m_isReplacementBot ? "bot"
                                                 : "player",
                      pawn->m_networkId);
    }
    return kinds;
  };
  EXPECT_EQ(pawns(player), " player1 bot3 bot4 bot5 bot6 bot7 bot8 bot9 bot10 drone2");
  const SpawnInfoMessageData& last = *m_server->Pawns().Pawns().back();
  m_server->GetMatch().Scores().CountKill(last, *m_server->Pawns().Pawns().front());
  const GameModeScoreboard& scores = m_server->Scores().m_token.m_Scoreboard;
  EXPECT_EQ(scores.GetPlayerScore(last.m_team, last.m_networkId, ScoreTypes::Kills), 1);

  TestClient& spectator = Join();
  Run(1);
  EXPECT_EQ(pawns(spectator), pawns(player));
  EXPECT_TRUE(spectator.HasHeard("S2C_GIVE_PLAYER_CONTROL"));
  EXPECT_TRUE(spectator.HasHeard("S2C_GAME_DRONE_STATE"));
  EXPECT_EQ(pawns(Join()), " player1 player3 bot4 bot5 bot6 bot7 bot8 bot9 bot10 drone2");
  spectator.m_transport->Disconnect(ServerPeer);
  Run(0.1);
  EXPECT_EQ(m_server->Pawns().Pawns().size(), 9u);
  EXPECT_EQ(pawns(Join()), " player1 player3 bot4 bot5 bot6 bot7 bot8 bot9 bot10 drone2");  // watches again
}

TEST_F(GameServerTest, LateClientsWaitForTheNextMatch) {
  m_bots = BotSpawnMode::Disabled;  // there is only one seat
  m_spectators = 1;
  Serve(1);
  TestClient &first = Join(), &spectator = Join();
  Run(14);
  TestClient& second = Connect();  // after the fight
  Run(0.2);
  EXPECT_FALSE(first.HasHeard("S2C_MATCH_ENDED"));
  spectator.m_transport->Disconnect(ServerPeer);
  Run(1.5);
  EXPECT_TRUE(first.HasHeard("S2C_MATCH_ENDED"));
  TestClient& third = Connect();
  Run(1);
  EXPECT_THAT(second.TakeHeard(), ElementsAre());
  EXPECT_THAT(third.TakeHeard(), ElementsAre());
  Run(5);  // the first client disappears without disconnecting
  EXPECT_TRUE(first.HasHeard("left 0"));
  EXPECT_TRUE(m_server->IsOver());
  Serve(1);
  Run(0.1);
  EXPECT_THAT(second.TakeHeard(), ElementsAre("S2C_CONNECTIONS_UPDATED"));
  EXPECT_EQ(second.m_transport->Self(), 1u);  // plays, and doesn't watch
}

TEST_F(GameServerTest, RejectsATenthPlayer) {
  Serve(9);
  for (int i = 0; i < 9; ++i) Connect();
  TestClient& tenth = Connect();
  Run(0.1);
  EXPECT_THAT(tenth.TakeHeard(), ElementsAre("left 607"));
}

TEST_F(GameServerTest, LongNamesAndOutfitsFitIntoTheStartMessage) {
  m_spectators = 111;
  Serve(9);
  std::string longest;
  for (int i = 0; i < 1024; ++i) longest += "€";  // more characters can't be read
  for (int i = 0; i < 9; ++i) {
    ClientAuthenticationMessageData& authentication = Connect().m_authentication;
    authentication.m_playerName = authentication.m_qorserviceProfileID = authentication.m_playerSkin = longest;
    for (int32_t slot = 0; PlayerPreset* item = authentication.m_playerCustom.m_Presets.GetPreset(Presets(slot));
         ++slot) {
      *item = {longest, longest};
    }
  }
  Run(0.1);
  for (const auto& client : m_callers) client->SendVersion();
  Run(0.1);
  for (const auto& client : m_callers) {
    EXPECT_TRUE(client->HasHeard("S2C_ARENA_LOADED"));
    EXPECT_EQ(client->m_arena.m_config.m_playerSpawnInfos.size(), 120u);
  }
}

TEST_F(GameServerTest, RejectsClientsWithDifferentContent) {
  Serve(2);
  const TestClient& first = Join();
  TestClient& other = Connect();
  Run(0.1);
  other.m_version = "test 2E4B5EB9";
  other.SendVersion();
  Run(0.1);
  EXPECT_THAT(other.TakeHeard(), ElementsAre("S2C_CONNECTIONS_UPDATED", "ALL_VERSION_INFO", "left 604"));
  EXPECT_FALSE(first.HasHeard("S2C_ARENA_LOADED"));  // still waits for a second player
  EXPECT_TRUE(Join().HasHeard("S2C_ARENA_LOADED"));
}

TEST_F(GameServerTest, DisconnectsClientsThatNeverSendAVersion) {
  Serve(1);
  for (int i = 0; i < 8; ++i) Connect().m_authenticates = false;
  Run(12);
  EXPECT_TRUE(Join().HasHeard("S2C_MATCH_START_ALL_PLAYER_READY"));
  TestClient& early = Connect();
  Run(3);
  EXPECT_THAT(early.TakeHeard(), ElementsAre("left 607"));
  EXPECT_TRUE(Join().HasHeard("S2C_ARENA_LOADED"));
}

TEST_F(GameServerTest, AClientRejectedFromAFullMatchDoesntDisturbIt) {
  m_bots = BotSpawnMode::Disabled;
  Serve(1);
  const TestClient& player = Join();
  TestClient& second = Connect();
  Run(1);
  EXPECT_THAT(second.TakeHeard(), ElementsAre("left 607"));
  EXPECT_GT(player.m_snapshots, 25);
  m_server->Shutdown();
  Run(0.1);
  EXPECT_TRUE(player.HasHeard("left 614"));
}

TEST_F(GameServerTest, PhasesBeginWithTheFirstCommandOrAfterATimeout) {
  for (const double delay : {8, 60}) {
    Serve(1);
    TestClient& client = Join();
    client.m_takesControl = false;
    Run(std::min(delay, 19.0));
    EXPECT_EQ(m_server->Scores().m_token.m_GameModeState, GameModeState::NotStarted);
    if (delay < 20) client.SendCommand(client.m_tick);
    Run(delay < 20 ? 0.5 : 3);
    EXPECT_NE(m_server->Scores().m_token.m_GameModeState, GameModeState::NotStarted) << delay;
    client.m_transport->Disconnect(ServerPeer);
    Run(0.1);
  }
}

TEST_F(GameServerTest, AcceptsCommandsAfterAWrongSequenceNumber) {
  LinkSimulator link(m_clock, 1, {});
  ZanterPacketWriter writer(250);
  ZanterPacketReader reader(250);
  Player player({m_line, link, writer, reader}, 1, 0);
  const auto send = [&](uint32_t step, int32_t tick) {
    ControlInputMessageData message;
    message.m_ControlInputs.back().m_ClientTick = tick;
    message.m_ControlInputs.back().m_AckknowledgedServerTick = tick - 10;
    Buffer bytes;
    message.Write(bytes, writer);
    constexpr auto group = uint16_t(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS);
    player.ReadFrame({.m_sequence = step, .m_group = group, .m_bytes = bytes}, 100);
    return player.m_commands.NewestTick();
  };
  EXPECT_EQ(send(50, 105), 105);
  EXPECT_EQ(send(49, 104), 105);  // a newer command has arrived before
  send(51 | 1u << 31, 1 << 20);
  EXPECT_EQ(send(52, 107), 107);
  EXPECT_EQ(player.m_commands.AcknowledgedServerTick(), 97);
}

TEST_F(GameServerTest, ALateServerSimulatesAllTicksAndSendsTheNewest) {
  Serve(1);
  const TestClient& client = Join();
  const int before = client.m_snapshots;
  const int32_t tick = client.m_tick;
  m_clock.Advance(1);
  Frame();
  EXPECT_EQ(client.m_snapshots, before + 1);
  EXPECT_NEAR(client.m_tick, tick + 60, 1);
}

TEST(LineupTest, LateJoinersGetTheCharacterOfTheReplacedBot) {
  const MatchOrder order;
  Lineup lineup(order, 3);
  ClientAuthenticationMessageData player;
  player.m_pawnDescriptorID = 1;
  lineup.SetUp({{1, &player}}, {.m_PawnDescriptors = 2});
  lineup.Join(2, player);
  EXPECT_EQ(lineup.Pawns()[0]->m_pawnDescriptorID, 1);
  EXPECT_EQ(lineup.Pawns()[1]->m_pawnDescriptorID, 0);
}

TEST(LineupTest, TheOnlyBotIsAnAllyOrAnEnemy) {
  for (const auto& [mode, team] : {std::pair(BotSpawnMode::SingleAlly, 0), {BotSpawnMode::SingleEnemy, 1}}) {
    const MatchOrder order{.m_Bots = mode};
    Lineup lineup(order, 3);
    lineup.SetUp({}, {});
    EXPECT_EQ(lineup.Pawns().back()->m_team, team);
  }
}

TEST(LineupTest, ABotThatReplacesAPlayerIsAsGoodAsTheOthers) {
  MatchFixture match(1, BotDifficulty::Hard);
  match.m_match.Pawns().Join(1, {});
  match.Begin();
  match.m_match.Pawns().Leave(1);
  EXPECT_EQ(match[0].Pawn().Difficulty(), BotDifficulty::Hard);
}

TEST(CommandQueueTest, ReturnsTheCommandOfEachTick) {
  CommandQueue queue;
  ControlInputMessageData message;
  const auto send = [&](std::vector<std::pair<int32_t, ButtonType>> commands) {
    for (ControlInputClass& command : message.m_ControlInputs) command.ResetAll();
    for (size_t i = 0; i < commands.size(); ++i) {
      message.m_ControlInputs[i].m_ClientTick = commands[i].first;
      message.m_ControlInputs[i].SetButtonPressed(commands[i].second, true);
    }
    queue.Store(message, 100);
  };
  const auto buttons = [&](int32_t tick) {
    const ControlInputClass& command = queue.Next(tick);
    std::string pressed;
    for (const auto button : {ButtonType::Attack, ButtonType::Block, ButtonType::Dodge}) {
      if (command.IsButtonPressed(button)) pressed += NameOf(button);
    }
    return pressed;
  };
  send({{100, ButtonType::Attack}, {101, ButtonType::Attack}, {220, ButtonType::Block}, {221, ButtonType::Attack}});
  send({{101, ButtonType::Block}, {103, ButtonType::Dodge}});
  EXPECT_EQ(queue.NewestTick(), 103);
  EXPECT_EQ(buttons(101), "Block");  // the later message replaces the earlier one
  EXPECT_EQ(buttons(102), "Block");  // continues without a new command
  EXPECT_EQ(buttons(103), "Dodge");
  EXPECT_EQ(buttons(104), "");  // a dodge isn't continued
  EXPECT_EQ(buttons(220), "Block");
  EXPECT_EQ(buttons(221), "Block");  // this command was too far in the future
  EXPECT_EQ(buttons(341), "");       // the client has been silent for two seconds
}

TEST(ServerOptionsTest, ReportsInvalidOptions) {
  const auto parse = [](std::vector<const char*> arguments) { return ServerOptions::Parse(arguments); };
  const ServerOptions options = parse({"--port", "7000", "--players", "2", "--bots", "Disabled", "--pace", "Test"});
  EXPECT_EQ(options.m_error, "");
  EXPECT_EQ(options.m_port, 7000);
  EXPECT_EQ(options.m_order.m_Players.size(), 2u);
  EXPECT_EQ(options.m_order.m_Bots, BotSpawnMode::Disabled);
  for (const char* value : {"", "70000", "-1", "x"})
    EXPECT_EQ(parse({"--port", value}).m_error, "--port needs another value");
  EXPECT_EQ(parse({"--bots", "Some"}).m_error, "--bots needs another value");
  EXPECT_EQ(parse({"--seed"}).m_error, "--seed needs another value");
  EXPECT_EQ(parse({"--sead", "1"}).m_error, "There is no option --sead; --help lists them.");
}

}  // namespace
