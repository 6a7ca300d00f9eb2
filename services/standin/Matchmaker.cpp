#include "services/standin/Matchmaker.h"

#include "engine/type/Json.h"
#include "engine/type/JsonDocument.h"
#include "engine/world/Clock.h"

namespace QorServices {
namespace {

using Engine::Json;
using Engine::JsonDocument;
using Engine::Schema;
using Engine::WriteJson;

// Data that is sent. The fields have the same names as in the JSON.

struct Seat {
  std::string ProfileId;
  int Team = 0;
  static void Describe(Schema<Seat>& schema) { schema.Fields<&Seat::ProfileId, &Seat::Team>(); }
};

/// Describes the match for the game server. Modes and similar values are passed on exactly as in the playlist.
struct MatchOrder {
  std::string SessionId, PlaylistId, Arena, Mode;
  std::vector<Seat> Players;
  std::string Bots, Difficulty;
  uint64_t Seed = 0;

  static void Describe(Schema<MatchOrder>& schema) {
    using T = MatchOrder;
    schema
        .Fields<&T::SessionId, &T::PlaylistId, &T::Arena, &T::Mode, &T::Players, &T::Bots, &T::Difficulty, &T::Seed>();
  }
};

struct Server {
  std::string ID = "local", address, status;
  uint16_t port = 0;

  static void Describe(Schema<Server>& schema) {
    schema.Fields<&Server::ID, &Server::address, &Server::port, &Server::status>();
  }
};

struct ServerNotification {
  std::string TicketID, ServerAddress, Status;
  uint16_t ServerPort = 0;

  static void Describe(Schema<ServerNotification>& schema) {
    using T = ServerNotification;
    schema.Fields<&T::TicketID, &T::ServerAddress, &T::ServerPort, &T::Status>();
  }
};

Server StateOf(const Async<ServerAddress>& launch) {
  if (launch.Processing()) return {.status = "PENDING"};
  const auto [address, port] = launch.Result();
  return {.address = address, .status = launch.Succeeded() ? "READY" : "FAILED", .port = port};
}

// Data that is received. Missing values read as null or empty.

const Json s_none{};

const Json& First(const Json& list) {
  for (const Json& item : list.Items()) return item;
  return s_none;
}

const Json& FindPlaylist(const JsonDocument& playlists, std::string_view id) {
  for (const Json& playlist : playlists.Root()["playlists"].Items()) {
    if (playlist["identifier"].AsString() == id) return playlist;
  }
  return s_none;
}

MatchOrder OrderFor(const Json& search, const Json& playlist) {
  const Json& mode = First(playlist["modes"]);
  MatchOrder order{.SessionId = std::string(search["idempotencyID"].AsString()),
                   .PlaylistId = std::string(playlist["identifier"].AsString()),
                   .Arena = std::string(First(mode["maps"]).AsString()),
                   .Mode = std::string(mode["gameMode"].AsString()),
                   .Bots = std::string(mode["botMode"].AsString()),
                   .Difficulty = std::string(mode["botDifficulty"].AsString())};
  for (const Json& player : search["players"].Items()) order.Players.push_back({std::string(player["ID"].AsString())});

  const Json& requested = search["metadata"]["annotation"];
  const std::string_view requestedMode = requested["devGameMode"].AsString();
  const std::string_view arena = requested["devGameMap"].AsString();
  // clients also send the default value
  const bool isUnset = requestedMode.empty() || (requestedMode == "Empty" && arena.empty());
  if (!order.PlaylistId.starts_with("dev_") || isUnset) return order;
  order.Mode = requestedMode;
  order.Bots = requested["devBotMode"].AsString();
  if (!arena.empty()) order.Arena = arena;
  return order;
}

}  // namespace

HttpResponse Matchmaker::Start(uint64_t callNumber, const std::string& body, const std::string* playlists) {
  const JsonDocument search(body), known(playlists ? *playlists : "{}");
  const Json& playlist = FindPlaylist(known, search.Root()["hardCriteria"]["playlistID"].AsString());
  MatchOrder order = OrderFor(search.Root(), playlist);
  if (order.SessionId.empty() || order.Arena.empty()) return {400, ""};
  if (!IsNewest(callNumber)) return {409, ""};
  order.Seed = uint64_t(m_clock.Date().time_since_epoch().count());
  Async<ServerAddress> server = m_servers->Launch(WriteJson(order));

  const std::lock_guard lock(m_lock);
  m_ticket = order.SessionId;
  m_server = std::move(server);
  m_isNotified = false;
  return {200, WriteJson(std::map<std::string, std::string>{{"idempotencyID", m_ticket}})};
}

bool Matchmaker::IsNewest(uint64_t callNumber) {
  const std::lock_guard lock(m_lock);
  m_newestCall = std::max(m_newestCall, callNumber);
  return m_newestCall == callNumber;
}

HttpResponse Matchmaker::Poll(const std::string& body) const {
  const JsonDocument poll(body);
  const std::lock_guard lock(m_lock);
  const bool isKnown = poll.Root()["idempotencyID"].AsString() == m_ticket;
  const Server server = isKnown ? StateOf(m_server) : Server{.status = "FAILED"};
  return {200, WriteJson(std::map<std::string, Server>{{"server", server}})};
}

std::optional<CustomNotification> Matchmaker::PopNotification() {
  const std::lock_guard lock(m_lock);
  if (m_isNotified || m_server.Processing()) return {};
  m_isNotified = true;
  const Server server = StateOf(m_server);
  const ServerNotification notification{m_ticket, server.address, server.status, server.port};
  return CustomNotification{std::string(Notification), WriteJson(notification)};
}

}  // namespace QorServices
