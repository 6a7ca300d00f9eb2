#include "engine/net/MemoryNetwork.h"

#include "engine/net/Transport.h"

#include <limits>
#include <map>
#include <random>

namespace Engine {

namespace {

constexpr double Never = std::numeric_limits<double>::infinity();
/// Larger frames are divided into several packets, and are lost if one of these is lost.
constexpr size_t PacketSize = 1200;
constexpr double ReorderDelay = 0.05;  // delay of reordered frames, in seconds
constexpr uint16_t FirstFreePort = 49152;

}  // namespace

/// A transport of the simulated network. It has no thread: everything that is due arrives when Receive is called.
class MemoryNetwork::End final : public Transport {
public:
  using Transport::Arrivals, Transport::Link;

  explicit End(std::shared_ptr<Router> router);
  ~End() override;

  Address Local() const override { return {Address::Loopback, m_port}; }
  void SimulateLoss(double share) override;

private:
  friend Router;
  struct Packet {
    Arrivals::Kind m_kind;
    Link m_link;
    Buffer m_bytes;
  };
  using Packets = std::multimap<double, Packet>;

  bool Bind(Address at, bool hosting) override;
  void Dial(Address server, double attemptTimeout, int tries) override;
  void SendFrame(Link, const Frame&, Delivery, bool atOnce) override;
  void CloseLink(Link) override;
  bool Receive(Arrivals&) override;
  void Measure(Link, NetStatistics&) const override;

  const std::shared_ptr<Router> m_router;
  uint16_t m_port = 0;
  bool m_hosting = false;
  Address m_server;
  int m_tries = 0;
  double m_attemptTimeout = 0, m_nextTry = 0;
  double m_loss = 0;
  Packets m_incoming;  // sorted by the time at which they are due; Never: waiting because the connection is interrupted
  uint64_t m_bytesIn = 0, m_bytesOut = 0;
};

/// The connections between all transports of the network.
class MemoryNetwork::Router {
public:
  using Link = End::Link;
  using Arrivals = End::Arrivals;

  Router(const Clock& clock, uint32_t seed) : m_clock(clock), m_random(seed) {}

  struct Connection {
    End* m_ends[2] = {};            // client and server; null after that one has closed the connection
    double m_lastReliable[2] = {};  // time at which the last reliable packet for that end is due
    double m_cutSince = Never;
    int SideOf(const End* end) const { return m_ends[1] == end; }
  };

  /// Returns a buffer for a new packet, whose memory is reused.
  Buffer NewBytes(size_t size);
  void WhenArrived(End::Packets::node_type packet) { m_used.push_back(std::move(packet)); }

  bool Connect(End& client, Address server);
  void Send(Connection&, Link, int toSide, Arrivals::Kind, Buffer, Delivery);
  void Close(Link, const End*);
  void WhenQualityChanged();

  const Clock& m_clock;
  LinkConditions m_quality;
  std::map<uint16_t, End*> m_ports;
  std::map<Link, Connection> m_connections;

private:
  void Put(End& to, double due, End::Packet packet);
  double Loss(const Connection& connection) const;
  double Delay() { return m_quality.m_latency + m_quality.m_jitter * Random(); }
  double Random() { return double(m_random()) / 4294967296.0; }

  std::mt19937 m_random;
  Link m_lastLink = 0;
  std::vector<End::Packets::node_type> m_used;  // packets for reuse, so that a running match doesn't allocate
};

Buffer MemoryNetwork::Router::NewBytes(size_t size) {
  Buffer bytes;
  if (!m_used.empty()) bytes = std::move(m_used.back().mapped().m_bytes);
  bytes.resize(size);
  return bytes;
}

void MemoryNetwork::Router::Put(End& to, double due, End::Packet packet) {
  if (m_used.empty()) return void(to.m_incoming.emplace(due, std::move(packet)));
  End::Packets::node_type node = std::move(m_used.back());
  m_used.pop_back();
  node.key() = due;
  node.mapped() = std::move(packet);
  to.m_incoming.insert(std::move(node));
}

double MemoryNetwork::Router::Loss(const Connection& connection) const {
  double kept = 1 - m_quality.m_loss;
  for (const End* end : connection.m_ends) kept *= end ? 1 - end->m_loss : 1;
  return 1 - kept;
}

bool MemoryNetwork::Router::Connect(End& client, Address server) {
  const auto host = m_ports.find(server.m_port);
  if (host == m_ports.end() || !host->second->m_hosting) return false;
  Connection connection{{&client, host->second}};
  if (Random() < Loss(connection)) return false;
  const Link link = ++m_lastLink;
  Connection& made = m_connections[link] = connection;
  Send(made, link, 1, Arrivals::Linked, {}, Delivery::Reliable);
  made.m_lastReliable[0] = made.m_lastReliable[1] + Delay();  // the reply is sent after the request has arrived
  Send(made, link, 0, Arrivals::Linked, {}, Delivery::Reliable);
  return true;
}

void MemoryNetwork::Router::Send(Connection& connection, Link link, int toSide, Arrivals::Kind kind, Buffer bytes,
                                 Delivery delivery) {
  End* to = connection.m_ends[toSide];
  if (!to) return;
  const double loss = Loss(connection), now = m_clock.Now();
  const size_t packets = 1 + bytes.size() / PacketSize;
  double due = now + Delay();
  if (delivery == Delivery::Unreliable) {
    for (size_t i = 0; i < packets; ++i) {
      if (Random() < loss) return;
    }
    if (Random() < m_quality.m_reorder) due += ReorderDelay;
    if (Random() < m_quality.m_duplicated) Put(*to, now + Delay(), {kind, link, bytes});
  } else if (loss >= 1) {
    due = Never;
  } else {
    // Each lost packet is sent again after a round trip, and all packets after it have to wait.
    double latest = due;
    for (size_t i = 0; i < packets; ++i) {
      double arrives = due;
      while (Random() < loss) arrives += 2 * m_quality.m_latency + m_quality.m_jitter + 0.01;
      latest = std::max(latest, arrives);
    }
    due = connection.m_lastReliable[toSide] = std::max(latest, connection.m_lastReliable[toSide]);
  }
  Put(*to, due, {kind, link, std::move(bytes)});
}

void MemoryNetwork::Router::Close(Link link, const End* end) {
  const auto found = m_connections.find(link);
  if (found == m_connections.end()) return;
  Connection& connection = found->second;
  const int side = connection.SideOf(end);
  if (connection.m_ends[side] != end) return;
  Send(connection, link, 1 - side, Arrivals::Left, {}, Delivery::Reliable);
  connection.m_ends[side] = nullptr;
  if (!connection.m_ends[1 - side]) m_connections.erase(found);
}

void MemoryNetwork::Router::WhenQualityChanged() {
  for (auto& [link, connection] : m_connections) {
    const bool cut = Loss(connection) >= 1;
    if (!cut) {
      connection.m_cutSince = Never;
    } else if (connection.m_cutSince == Never) {
      connection.m_cutSince = m_clock.Now();
    }
  }
  for (auto& [port, end] : m_ports) {
    std::multimap<double, End::Packet> held;
    for (auto i = end->m_incoming.lower_bound(Never); i != end->m_incoming.end();)
      held.insert(end->m_incoming.extract(i++));
    for (auto& [due, packet] : held) {
      const auto connection = m_connections.find(packet.m_link);
      if (connection == m_connections.end()) continue;
      Send(connection->second, packet.m_link, connection->second.SideOf(end), packet.m_kind, std::move(packet.m_bytes),
           Delivery::Reliable);
    }
  }
}

MemoryNetwork::End::End(std::shared_ptr<Router> router) : Transport(router->m_clock), m_router(std::move(router)) {}

MemoryNetwork::End::~End() {
  std::vector<Link> links;
  for (const auto& [link, connection] : m_router->m_connections) {
    if (connection.m_ends[0] == this || connection.m_ends[1] == this) links.push_back(link);
  }
  for (const Link link : links) m_router->Close(link, this);
  if (m_port) m_router->m_ports.erase(m_port);
}

bool MemoryNetwork::End::Bind(Address at, bool hosting) {
  auto& ports = m_router->m_ports;
  uint16_t port = at.m_port;
  if (!port) {
    for (port = FirstFreePort; ports.contains(port);) ++port;
  }
  if (!ports.emplace(port, this).second) return false;
  m_port = port;
  m_hosting = hosting;
  return true;
}

void MemoryNetwork::End::Dial(Address server, double attemptTimeout, int tries) {
  m_server = server;
  m_attemptTimeout = attemptTimeout;
  m_tries = tries;
  m_nextTry = m_clock.Now();
}

void MemoryNetwork::End::SendFrame(Link link, const Frame& frame, Delivery delivery, bool) {
  const auto connection = m_router->m_connections.find(link);
  if (connection == m_router->m_connections.end()) return;
  Buffer bytes = m_router->NewBytes(frame.Size());
  frame.Write(bytes.data());
  m_bytesOut += bytes.size();
  m_router->Send(connection->second, link, 1 - connection->second.SideOf(this), Arrivals::Received, std::move(bytes),
                 delivery);
}

void MemoryNetwork::End::CloseLink(Link link) { m_router->Close(link, this); }

bool MemoryNetwork::End::Receive(Arrivals& to) {
  const double now = m_clock.Now();
  if (m_tries > 0 && now >= m_nextTry) {
    m_tries = m_router->Connect(*this, m_server) ? 0 : m_tries - 1;
    m_nextTry = now + m_attemptTimeout;
  }
  while (!m_incoming.empty() && m_incoming.begin()->first <= now) {
    const auto& [due, packet] = *m_incoming.begin();
    to.Add(packet.m_kind, packet.m_link, packet.m_bytes, due);
    m_bytesIn += packet.m_bytes.size();
    m_router->WhenArrived(m_incoming.extract(m_incoming.begin()));
  }
  for (auto& [link, connection] : m_router->m_connections) {
    if (connection.m_ends[connection.SideOf(this)] != this || now - connection.m_cutSince < m_timeout) continue;
    to.Add(Arrivals::TimedOut, link);
  }
  return !to.IsEmpty();
}

void MemoryNetwork::End::Measure(Link link, NetStatistics& to) const {
  to.m_bytesIn = m_bytesIn;
  to.m_bytesOut = m_bytesOut;
  const auto connection = m_router->m_connections.find(link);
  if (connection == m_router->m_connections.end()) return;
  to.m_roundTrip = 2 * m_router->m_quality.m_latency + m_router->m_quality.m_jitter;
  to.m_silence = std::max(m_clock.Now() - connection->second.m_cutSince, 0.0);
  if (const End* other = connection->second.m_ends[1 - connection->second.SideOf(this)]) {
    for (const auto& [due, packet] : other->m_incoming) to.m_waiting += packet.m_link == link;
  }
}

void MemoryNetwork::End::SimulateLoss(double share) {
  m_loss = share;
  m_router->WhenQualityChanged();
}

MemoryNetwork::MemoryNetwork(const Clock& clock, uint32_t seed) : m_router(std::make_shared<Router>(clock, seed)) {}
MemoryNetwork::~MemoryNetwork() = default;

void MemoryNetwork::SetQuality(const LinkConditions& quality) {
  m_router->m_quality = quality;
  m_router->WhenQualityChanged();
}

std::unique_ptr<ITransport> MemoryNetwork::NewTransport() { return std::make_unique<End>(m_router); }

ITransport& MemoryNetwork::Listen(uint16_t port) {
  m_servers.push_back(NewTransport());
  m_servers.back()->Host({Address::Loopback, port});
  return *m_servers.back();
}

}  // namespace Engine
