#pragma once
#include "engine/net/MemoryNetwork.h"
#include "services/IGameServerLauncher.h"
#include "shared/netcode/replication/ContentTables.h"

namespace Engine {
class World;
}

namespace Zanter::Server {

class GameServer;

/// Runs game servers inside the client's process, on the client's clock and over a network in memory. This is for
/// clients whose time is stepped by a test: they would outrun a server in real time. The newest server is stepped after
/// each of the world's frames. From the first launch on, the world's connections use the network in memory. Main thread
/// only.
class InProcessLauncher : public QorServices::IGameServerLauncher {
public:
  /// The world must outlive it.
  explicit InProcessLauncher(Engine::World& world);
  ~InProcessLauncher() override;

  QorServices::Async<QorServices::ServerAddress> Launch(const std::string& matchOrderJson) override;

  Engine::MemoryNetwork& Network() const { return *m_network; }
  /// The server of the current match. Null between matches.
  GameServer* Server() const { return m_server.get(); }
  /// Random seed for the next match; increases by one with each match. If unset, the seed in the match order is used.
  std::optional<uint64_t> m_seed;

private:
  void Step();

  Engine::World& m_world;
  const std::shared_ptr<Engine::MemoryNetwork> m_network;
  ContentTables m_tables;
  std::unique_ptr<Engine::ITransport> m_transport;
  std::unique_ptr<GameServer> m_server;
};

}  // namespace Zanter::Server
