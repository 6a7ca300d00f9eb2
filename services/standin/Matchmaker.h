#pragma once
#include "services/IFacade.h"
#include "services/IGameServerLauncher.h"

#include <memory>
#include <mutex>

namespace Engine {
class Clock;
}

namespace QorServices {

/// Finds a match for everybody at once: each search gets a game server of its own. Only the newest search counts, as a
/// client that tries again does so under a new id. Any thread.
class Matchmaker {
public:
  /// The type of the notification that tells where the server is.
  static constexpr std::string_view Notification = "matchmaking";

  Matchmaker(const Engine::Clock& clock, std::shared_ptr<IGameServerLauncher> servers)
      : m_clock(clock), m_servers(std::move(servers)) {}

  /// Answers a call of StartMatchmaking.
  HttpAnswer Start(const std::string& body, const std::string* playlists);
  /// Answers a call of ServerReady.
  HttpAnswer Poll(const std::string& body) const;
  /// What there is to tell about the newest search: once, when its server is ready or has failed.
  std::optional<CustomNotification> TakeNews();

private:
  const Engine::Clock& m_clock;
  const std::shared_ptr<IGameServerLauncher> m_servers;

  mutable std::mutex m_lock;
  std::string m_ticket;
  Async<ServerAddress> m_server;
  bool m_isTold = true;
};

}  // namespace QorServices
