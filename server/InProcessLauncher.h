#pragma once
#include "engine/net/MemoryNetwork.h"
#include "services/IGameServerLauncher.h"
#include "shared/netcode/replication/ContentTables.h"

namespace Engine {
class World;
}

namespace Zanter::Server {

class GameServer;

/// Game servers inside the client's process, on its clock and over a network of memory: for a client whose time is
/// stepped, which would outrun a server in real time. The newest server plays after each of the world's frames, and
/// from the first launch on the world's connections go to that network. Main thread only.
class InProcessLauncher : public QorServices::IGameServerLauncher {
public:
  /// The world must outlive it.
  explicit InProcessLauncher(Engine::World& world);
  ~InProcessLauncher() override;

  QorServices::Async<QorServices::ServerAddress> Launch(const std::string& matchOrderJson) override;

  Engine::MemoryNetwork& Network() const { return *m_network; }
  /// None between matches.
  GameServer* Server() const { return m_server.get(); }
  /// Of the next match, and counted up with each. Without one, the order's own holds.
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
