#pragma once
#include "services/IFacade.h"
#include "services/IGameServerLauncher.h"

#include <memory>
#include <mutex>

namespace Engine {
class Clock;
}

namespace QorServices {

/// Finds a match for every search immediately, and starts a separate game server for each. Only the newest search is
/// valid, because a client that repeats a search uses a new id. Thread-safe.
class Matchmaker {
public:
  /// Type of the notification that contains the server's address.
  static constexpr std::string_view Notification = "matchmaking";

  Matchmaker(const Engine::Clock& clock, std::shared_ptr<IGameServerLauncher> servers)
      : m_clock(clock), m_servers(std::move(servers)) {}

  /// Returns the response to a StartMatchmaking request. Requests are numbered in the order in which they were made,
  /// and rejected if a later one has already been processed. `playlists` is the JSON of all playlists, or null.
  HttpResponse Start(uint64_t callNumber, const std::string& body, const std::string* playlists);
  /// Returns the response to a ServerReady request.
  HttpResponse Poll(const std::string& body) const;
  /// Returns the notification about the newest search once, as soon as its server is ready or has failed. Otherwise
  /// returns nullopt.
  std::optional<CustomNotification> PopNotification();

private:
  bool IsNewest(uint64_t callNumber);

  const Engine::Clock& m_clock;
  const std::shared_ptr<IGameServerLauncher> m_servers;

  mutable std::mutex m_lock;
  uint64_t m_newestCall = 0;
  std::string m_ticket;
  Async<ServerAddress> m_server;
  bool m_isNotified = true;
};

}  // namespace QorServices
