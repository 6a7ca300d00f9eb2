#include "server/InProcessLauncher.h"

#include "engine/content/Content.h"
#include "engine/type/Json.h"
#include "engine/world/World.h"
#include "server/GameServer.h"

namespace Zanter::Server {

InProcessLauncher::InProcessLauncher(World& world)
    : m_world(world), m_network(std::make_shared<MemoryNetwork>(world.GetClock())) {
  m_world.At(FramePhase::End).Add(Bind<&InProcessLauncher::Step>(this));
}

InProcessLauncher::~InProcessLauncher() { m_world.At(FramePhase::End).RemoveAllOf(this); }

QorServices::Async<QorServices::ServerAddress> InProcessLauncher::Launch(const std::string& matchOrderJson) {
  using Result = QorServices::Async<QorServices::ServerAddress>;
  MatchOrder order;
  if (const std::string errors = ReadJson(matchOrderJson, order); !errors.empty()) return Result::Done({{}, errors});

  if (m_seed) order.m_Seed = (*m_seed)++;
  if (!m_tables.Source()) {
    m_tables = ContentTables(*m_world.Get<Content>());
    m_world.Provide<INetwork>(m_network);
  }
  if (std::string wrong = GameServer::Validate(m_tables, order); !wrong.empty()) return Result::Done({{}, wrong});
  m_server = nullptr;
  m_transport = m_network->NewTransport();
  m_transport->Host({Address::Loopback, 0});
  m_server = std::make_unique<GameServer>(*m_transport, m_world.GetClock(), m_tables, std::move(order));
  return Result::Done({QorServices::ServerAddress{"127.0.0.1", m_transport->Local().m_port}});
}

void InProcessLauncher::Step() {
  if (!m_server) return;
  m_server->Step();
  if (m_server->IsOver()) m_server = nullptr;
}

}  // namespace Zanter::Server
