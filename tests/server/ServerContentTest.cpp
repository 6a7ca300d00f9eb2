#include "engine/net/MemoryNetwork.h"
#include "engine/type/JsonDocument.h"
#include "server/GameServer.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/ErrorStreamCapture.h"
#include "tests/common/LogCapture.h"
#include "tests/common/ServerContent.h"
#include "tests/server/TestClient.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Client classes that are named in shared files must be listed in ClientTypeNames.
TEST(ServerContentTest, LoadsSharedFilesWithoutClientClasses) {
  ServerContent content;
  for (const std::string& path : ContentTables::SharedPaths(content)) {
    const JsonDocument file(content.LoadText(path + ".json").value());
    file.Root().Find("type") ? void(content.Load<Asset>(path)) : void(content.Build(path));
  }
  EXPECT_THAT(content.Problems(), IsEmpty());
}

TEST(ServerContentTest, RunsEveryModeWithoutClientClasses) {
  using enum GameModeType;
  ServerContent content;
  const ContentTables tables(content);
  for (const auto& [arena, mode] : {std::pair("Map_Yard", Domination), std::pair("Map_Fortress", Tutorial),
                                    std::pair("Map_Gym", ShootingRange), std::pair("Map_Gym", Classic)}) {
    SCOPED_TRACE(NameOf(mode));
    const LogCapture log;
    SteppedClock clock;
    MemoryNetwork network(clock);
    Server::GameServer server(network.Listen(7777), clock, tables, {.m_Arena = arena, .m_Mode = mode});
    TestClient caller(network);
    caller.m_reader.m_Context = {Server::ArenaPlan(tables, arena, mode).Positions(), tables.Sizes()};
    const auto run = [&](double seconds) {
      for (const double end = clock.Now() + seconds; clock.Now() < end; clock.Advance(1.0 / 60)) {
        server.Step();
        caller.m_transport->Deliver();
      }
    };
    run(0.1);
    caller.SendVersion();
    run(0.1);
    caller.SendLoaded();
    run(3);
    EXPECT_TRUE(caller.HasHeard("S2C_GIVE_PLAYER_CONTROL"));
    EXPECT_THAT(log.Errors(), IsEmpty());
  }
  EXPECT_THAT(content.Problems(), IsEmpty());
}

TEST(ServerContentTest, AMissingFileIsReportedOrEndsTheMatch) {
  ContentCopy files;
  files.Remove("Gameplay/Bots/Awareness.json");
  ServerContent content(files.Folder());
  const ContentTables tables(content);
  const Server::MatchOrder order{.m_Arena = "Map_Yard"};
  EXPECT_THAT(Server::GameServer::DryRun(tables, order), HasSubstr("Gameplay/Bots/Awareness"));

  ErrorStreamCapture errors;
  SteppedClock clock;
  MemoryNetwork network(clock);
  Server::GameServer server(network.Listen(7777), clock, tables, order);
  TestClient caller(network);
  for (; !server.IsOver() && clock.Now() < 10; clock.Advance(0.1)) {
    server.Step();
    caller.m_transport->Deliver();
    if (caller.HasHeard("S2C_CONNECTIONS_UPDATED") && !caller.HasHeard("ALL_VERSION_INFO")) caller.SendVersion();
  }
  caller.m_transport->Deliver();
  EXPECT_TRUE(server.HasFailed());
  EXPECT_TRUE(caller.HasHeard("left 614"));
  EXPECT_THAT(errors.Take(), HasSubstr("Exception: used an empty Ref<Zanter::AIAwarenessSettings>"));
}

}  // namespace
