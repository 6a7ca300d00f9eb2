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

  /// Answers a call of StartMatchmaking. Calls are numbered as they are made; one that a later one has overtaken is
  /// refused.
  HttpAnswer Start(uint64_t callNumber, const std::string& body, const std::string* playlists);
  /// Answers a call of ServerReady.
  HttpAnswer Poll(const std::string& body) const;
  /// What there is to tell about the newest search: once, when its server is ready or has failed.
  std::optional<CustomNotification> TakeNews();

private:
  bool IsNewest(uint64_t callNumber);

  const Engine::Clock& m_clock;
  const std::shared_ptr<IGameServerLauncher> m_servers;

  mutable std::mutex m_lock;
  uint64_t m_newestCall = 0;
  std::string m_ticket;
  Async<ServerAddress> m_server;
  bool m_isTold = true;
};

}  // namespace QorServices
