// The game server for matches on one machine. ServerOptions::Help tells how it is started.
#include "client/ClientTypes.h"
#include "client/startup/assets/ProgramVersion.h"
#include "client/startup/logging/Logs.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/net/UdpNetwork.h"
#include "engine/type/Json.h"
#include "engine/type/Types.h"
#include "server/GameServer.h"
#include "server/ServerIdentity.h"
#include "server/ServerOptions.h"

#include <poll.h>

#include <cstdio>
#include <iostream>
#include <iterator>

using namespace Engine;
using namespace Zanter;
using namespace Zanter::Server;

namespace {

constexpr double MostWaiting = 120;  // seconds until an ordered server believes that nobody will come

int Fail(const std::string& error) {
  std::fprintf(stderr, "%s\n", error.c_str());
  return 2;
}

bool HasLine() {
  pollfd input{0, POLLIN, 0};
  return std::cin && poll(&input, 1, 0) > 0;
}

}  // namespace

int main(int count, char** arguments) {
  ServerOptions options = ServerOptions::Parse({arguments + 1, arguments + count});
  if (!options.m_error.empty()) return Fail(options.m_error);
  if (options.m_wantsVersion) std::printf("game-server %s\n", ProgramVersion);
  if (options.m_wantsHelp) std::printf("%s", ServerOptions::Help);
  if (options.m_wantsVersion || options.m_wantsHelp) return 0;
  if (options.m_readsOrder) {
    const std::string order(std::istreambuf_iterator<char>(std::cin), {});
    const std::string errors = ReadJson(order, options.m_order);  // what has none of its values keeps the usual one
    std::fprintf(stderr, "%s", errors.c_str());
  }
  Logs::OnLogMessage.Add(
      +[](Logs::Cat, Logs::Level, const std::string& line, bool) { std::fprintf(stderr, "%s\n", line.c_str()); });

  AddEngineTypes(g_types);
  AddClientTypes(g_types);
  const AppOptions folders = AppOptions::Parse({});
  Content content(folders.m_content);
  content.AddFolder(folders.m_made);
  const ContentTables tables(content);
  std::optional<ServerIdentity> identity;
  if (!options.m_client.empty()) identity = ServerIdentity::Make();
  if (identity && !identity->WriteTrustFile(Files(options.m_client))) return Fail("can't write to " + options.m_client);

  SystemClock clock;
  const auto line = UdpNetwork(clock).NewTransport();
  line->Host({Address::ThisMachine, options.m_port});
  if (!line->Local().m_port) return Fail("port " + std::to_string(options.m_port) + " is taken");
  std::printf("ready %d\n", line->Local().m_port);
  std::fflush(stdout);

  std::set<PeerId> waiting;
  do {
    GameServer server(*line, clock, tables, options.m_order, identity ? &*identity : nullptr);
    for (const PeerId client : waiting) server.Welcome(client);
    for (const double begin = clock.Now(); !server.IsOver(); clock.Sleep(1.0 / GameServer::TicksPerSecond)) {
      server.Step();
      if (options.m_readsOrder && server.IsDeserted() && clock.Now() - begin > MostWaiting) return 1;
      if (std::string text; !options.m_readsOrder && HasLine() && std::getline(std::cin, text)) server.Play(text);
    }
    waiting = server.Waiting();
  } while (!options.m_readsOrder);
}
