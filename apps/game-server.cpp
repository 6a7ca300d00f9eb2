// The game server for matches on one machine. Its options are described in ServerOptions::Help.
#include "base/logging/Logs.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/app/TerminationSignals.h"
#include "engine/content/Content.h"
#include "engine/net/UdpNetwork.h"
#include "engine/type/Json.h"
#include "engine/type/Types.h"
#include "server/GameServer.h"
#include "server/ServerIdentity.h"
#include "server/ServerOptions.h"
#include "shared/SharedTypes.h"
#include "shared/assets/ProgramVersion.h"

#include <poll.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <iostream>
#include <iterator>

using namespace Engine;
using namespace Zanter;
using namespace Zanter::Server;

namespace {

constexpr double MaxWaiting = 120;  // seconds that a server waits for players of a match that was ordered
constexpr double Goodbyes = 0.2;    // seconds that the transport gets to send its last messages

int Fail(const std::string& error) {
  std::fprintf(stderr, "%s\n", error.c_str());
  return 1;
}

/// Executes each complete line that was typed, without waiting for more input. `typed` keeps an incomplete line for the
/// next call.
void TriggerFaults(GameServer& server, std::string& typed) {
  pollfd input{STDIN_FILENO, POLLIN, 0};
  char piece[256];
  const ssize_t size = poll(&input, 1, 0) > 0 ? read(STDIN_FILENO, piece, sizeof(piece)) : 0;
  if (size > 0) typed.append(piece, size_t(size));
  for (size_t end = typed.find('\n'); end != typed.npos; end = typed.find('\n')) {
    constexpr std::string_view Crowd = "crowd ";
    const std::string_view line = std::string_view(typed).substr(0, end);
    if (!line.starts_with(Crowd)) {
      server.Trigger(line);
    } else if (!server.RelayChat(line.substr(Crowd.size()))) {
      std::fprintf(stderr, "The crowd doesn't know that command.\n");
    }
    typed.erase(0, end + 1);
  }
}

/// Runs until the match is over or the program must end. Returns false if an ordered match failed or no players came.
bool PlayMatch(GameServer& server, Clock& clock, const ServerOptions& options, std::string& typed) {
  const double begin = clock.Now();
  for (; !server.IsOver() && !IsTerminationRequested(); clock.Sleep(1.0 / GameServer::TicksPerSecond)) {
    server.Step();
    if (!options.m_readsOrder) TriggerFaults(server, typed);
    if (options.m_readsOrder && server.IsEmpty() && clock.Now() - begin > MaxWaiting) return false;
  }
  if (IsTerminationRequested()) server.Shutdown();
  if (IsTerminationRequested() || server.HasFailed()) clock.Sleep(Goodbyes);
  return !server.HasFailed() || !options.m_readsOrder;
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
    // Fields that are missing in the order keep their defaults.
    const std::string errors = ReadJson(order, options.m_order);
    if (!errors.empty()) return Fail("The order can't be read: " + errors.substr(0, errors.find('\n')));
  }
  Logs::OnLogMessage.Add(
      +[](Logs::Cat, Logs::Level, const std::string& line, bool) { std::fprintf(stderr, "%s\n", line.c_str()); });

  AddEngineTypes(g_types);
  AddSharedTypes(g_types);
  g_types.Skip(ClientTypeNames());
  const AppOptions folders = AppOptions::Parse({});
  Content content(folders.m_content);
  content.AddFolder(folders.m_generated);
  const ContentTables tables(content);
  if (const std::string wrong = GameServer::DryRun(tables, options.m_order); !wrong.empty()) return Fail(wrong);
  std::optional<ServerIdentity> identity;
  if (!options.m_client.empty()) identity = ServerIdentity::Make();
  if (identity && !identity->WriteTrustFile(Files(options.m_client))) return Fail("can't write to " + options.m_client);

  SystemClock clock;
  const auto transport = UdpNetwork(clock).NewTransport();
  transport->Host({Address::Loopback, options.m_port});
  if (!transport->Local().m_port) return Fail("port " + std::to_string(options.m_port) + " is taken");
  CatchTerminationSignals();
  // In the background, reading what is typed into the terminal must fail instead of stopping the program.
  std::signal(SIGTTIN, SIG_IGN);
  std::printf("ready %d\n", transport->Local().m_port);
  std::fflush(stdout);

  std::set<PeerId> waiting;
  std::string typed;
  do {
    GameServer server(*transport, clock, tables, options.m_order, identity ? &*identity : nullptr);
    for (const PeerId client : waiting) server.AddClient(client);
    if (!PlayMatch(server, clock, options, typed)) return 1;
    waiting = server.Waiting();
    ++options.m_order.m_Seed;  // so that the next match has other bots
  } while (!options.m_readsOrder && !IsTerminationRequested());
}
