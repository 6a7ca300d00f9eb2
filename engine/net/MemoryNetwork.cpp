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
constexpr double HoldBack = 0.05;  // delay of reordered frames, in seconds
constexpr uint16_t FirstFreePort = 49152;

}  // namespace

/// A transport of the simulated network. It has no thread: everything that is due arrives when Collect is called.
class MemoryNetwork::End final : public Transport {
public:
  using Transport::Arrivals, Transport::Link;

  explicit End(std::shared_ptr<Wires> wires);
  ~End() override;

  Address Local() const override { return {Address::ThisMachine, m_port}; }
  void SimulateLoss(double share) override;

private:
  friend Wires;
  struct Packet {
    Arrivals::Kind m_kind;
    Link m_link;
    Buffer m_bytes;
  };
  using Packets = std::multimap<double, Packet>;

  bool Bind(Address at, bool hosting) override;
  void Dial(Address server, double tryTime, int tries) override;
  void Carry(Link, const Frame&, Delivery, bool atOnce) override;
  void Release(Link) override;
  bool Collect(Arrivals&) override;
  void Measure(Link, NetStatistics&) const override;

  const std::shared_ptr<Wires> m_wires;
  uint16_t m_port = 0;
  bool m_hosting = false;
  Address m_server;
  int m_tries = 0;
  double m_tryTime = 0, m_nextTry = 0;
  double m_loss = 0;
  Packets m_coming;  // sorted by the time at which they are due; Never: waiting because the connection is interrupted
  uint64_t m_bytesIn = 0, m_bytesOut = 0;
};

/// The connections between all transports of the network.
class MemoryNetwork::Wires {
public:
  using Link = End::Link;
  using Arrivals = End::Arrivals;

  Wires(const Clock& clock, uint32_t seed) : m_clock(clock), m_random(seed) {}

  struct Line {
    End* m_ends[2] = {};            // client and server; null after that one has closed the connection
    double m_lastReliable[2] = {};  // time at which the last reliable packet for that end is due
    double m_cutSince = Never;
    int SideOf(const End* end) const { return m_ends[1] == end; }
  };

  /// Returns a buffer for a new packet, whose memory is reused.
  Buffer NewBytes(size_t size);
  void WhenArrived(End::Packets::node_type packet) { m_used.push_back(std::move(packet)); }

  bool Connect(End& client, Address server);
  void Send(Line&, Link, int toSide, Arrivals::Kind, Buffer, Delivery);
  void LetGo(Link, const End*);
  void WhenQualityChanged();

  const Clock& m_clock;
  LinkConditions m_quality;
  std::map<uint16_t, End*> m_ports;
  std::map<Link, Line> m_lines;

private:
  void Put(End& to, double due, End::Packet packet);
  double Loss(const Line& line) const;
  double Delay() { return m_quality.m_latency + m_quality.m_jitter * Luck(); }
  double Luck() { return double(m_random()) / 4294967296.0; }

  std::mt19937 m_random;
  Link m_lastLink = 0;
  std::vector<End::Packets::node_type> m_used;  // packets for reuse, so that a running match doesn't allocate
};

Buffer MemoryNetwork::Wires::NewBytes(size_t size) {
  Buffer bytes;
  if (!m_used.empty()) bytes = std::move(m_used.back().mapped().m_bytes);
  bytes.resize(size);
  return bytes;
}

void MemoryNetwork::Wires::Put(End& to, double due, End::Packet packet) {
  if (m_used.empty()) return void(to.m_coming.emplace(due, std::move(packet)));
  End::Packets::node_type place = std::move(m_used.back());
  m_used.pop_back();
  place.key() = due;
  place.mapped() = std::move(packet);
  to.m_coming.insert(std::move(place));
}

double MemoryNetwork::Wires::Loss(const Line& line) const {
  double kept = 1 - m_quality.m_loss;
  for (const End* end : line.m_ends) kept *= end ? 1 - end->m_loss : 1;
  return 1 - kept;
}

bool MemoryNetwork::Wires::Connect(End& client, Address server) {
  const auto host = m_ports.find(server.m_port);
  if (host == m_ports.end() || !host->second->m_hosting) return false;
  Line line{{&client, host->second}};
  if (Luck() < Loss(line)) return false;
  const Link link = ++m_lastLink;
  Line& made = m_lines[link] = line;
  Send(made, link, 1, Arrivals::Linked, {}, Delivery::Reliable);
  made.m_lastReliable[0] = made.m_lastReliable[1] + Delay();  // the reply is sent after the request has arrived
  Send(made, link, 0, Arrivals::Linked, {}, Delivery::Reliable);
  return true;
}

void MemoryNetwork::Wires::Send(Line& line, Link link, int toSide, Arrivals::Kind kind, Buffer bytes,
                                Delivery delivery) {
  End* to = line.m_ends[toSide];
  if (!to) return;
  const double loss = Loss(line), now = m_clock.Now();
  const size_t packets = 1 + bytes.size() / PacketSize;
  double due = now + Delay();
  if (delivery == Delivery::Unreliable) {
    for (size_t i = 0; i < packets; ++i) {
      if (Luck() < loss) return;
    }
    if (Luck() < m_quality.m_reorder) due += HoldBack;
    if (Luck() < m_quality.m_doubled) Put(*to, now + Delay(), {kind, link, bytes});
  } else if (loss >= 1) {
    due = Never;
  } else {
    // Each lost packet is sent again after a round trip, and all packets after it have to wait.
    double latest = due;
    for (size_t i = 0; i < packets; ++i) {
      double arrives = due;
      while (Luck() < loss) arrives += 2 * m_quality.m_latency + m_quality.m_jitter + 0.01;
      latest = std::max(latest, arrives);
    }
    due = line.m_lastReliable[toSide] = std::max(latest, line.m_lastReliable[toSide]);
  }
  Put(*to, due, {kind, link, std::move(bytes)});
}

void MemoryNetwork::Wires::LetGo(Link link, const End* end) {
  const auto found = m_lines.find(link);
  if (found == m_lines.end()) return;
  Line& line = found->second;
  const int side = line.SideOf(end);
  if (line.m_ends[side] != end) return;
  Send(line, link, 1 - side, Arrivals::Left, {}, Delivery::Reliable);
  line.m_ends[side] = nullptr;
  if (!line.m_ends[1 - side]) m_lines.erase(found);
}

void MemoryNetwork::Wires::WhenQualityChanged() {
  for (auto& [link, line] : m_lines) {
    const bool cut = Loss(line) >= 1;
    if (!cut) {
      line.m_cutSince = Never;
    } else if (line.m_cutSince == Never) {
      line.m_cutSince = m_clock.Now();
    }
  }
  for (auto& [port, end] : m_ports) {
    std::multimap<double, End::Packet> held;
    for (auto i = end->m_coming.lower_bound(Never); i != end->m_coming.end();) held.insert(end->m_coming.extract(i++));
    for (auto& [due, packet] : held) {
      const auto line = m_lines.find(packet.m_link);
      if (line == m_lines.end()) continue;
      Send(line->second, packet.m_link, line->second.SideOf(end), packet.m_kind, std::move(packet.m_bytes),
           Delivery::Reliable);
    }
  }
}

MemoryNetwork::End::End(std::shared_ptr<Wires> wires) : Transport(wires->m_clock), m_wires(std::move(wires)) {}

MemoryNetwork::End::~End() {
  std::vector<Link> links;
  for (const auto& [link, line] : m_wires->m_lines) {
    if (line.m_ends[0] == this || line.m_ends[1] == this) links.push_back(link);
  }
  for (const Link link : links) m_wires->LetGo(link, this);
  if (m_port) m_wires->m_ports.erase(m_port);
}

bool MemoryNetwork::End::Bind(Address at, bool hosting) {
  auto& ports = m_wires->m_ports;
  uint16_t port = at.m_port;
  if (!port) {
    for (port = FirstFreePort; ports.contains(port);) ++port;
  }
  if (!ports.emplace(port, this).second) return false;
  m_port = port;
  m_hosting = hosting;
  return true;
}

void MemoryNetwork::End::Dial(Address server, double tryTime, int tries) {
  m_server = server;
  m_tryTime = tryTime;
  m_tries = tries;
  m_nextTry = m_clock.Now();
}

void MemoryNetwork::End::Carry(Link link, const Frame& frame, Delivery delivery, bool) {
  const auto line = m_wires->m_lines.find(link);
  if (line == m_wires->m_lines.end()) return;
  Buffer bytes = m_wires->NewBytes(frame.Size());
  frame.Write(bytes.data());
  m_bytesOut += bytes.size();
  m_wires->Send(line->second, link, 1 - line->second.SideOf(this), Arrivals::Received, std::move(bytes), delivery);
}

void MemoryNetwork::End::Release(Link link) { m_wires->LetGo(link, this); }

bool MemoryNetwork::End::Collect(Arrivals& to) {
  const double now = m_clock.Now();
  if (m_tries > 0 && now >= m_nextTry) {
    m_tries = m_wires->Connect(*this, m_server) ? 0 : m_tries - 1;
    m_nextTry = now + m_tryTime;
  }
  while (!m_coming.empty() && m_coming.begin()->first <= now) {
    const Packet& packet = m_coming.begin()->second;
    to.Add(packet.m_kind, packet.m_link, packet.m_bytes);
    m_bytesIn += packet.m_bytes.size();
    m_wires->WhenArrived(m_coming.extract(m_coming.begin()));
  }
  for (auto& [link, line] : m_wires->m_lines) {
    if (line.m_ends[line.SideOf(this)] != this || now - line.m_cutSince < m_silence) continue;
    to.Add(Arrivals::Silent, link);
  }
  return !to.IsEmpty();
}

void MemoryNetwork::End::Measure(Link link, NetStatistics& to) const {
  to.m_bytesIn = m_bytesIn;
  to.m_bytesOut = m_bytesOut;
  const auto line = m_wires->m_lines.find(link);
  if (line == m_wires->m_lines.end()) return;
  to.m_roundTrip = 2 * m_wires->m_quality.m_latency + m_wires->m_quality.m_jitter;
  if (const End* other = line->second.m_ends[1 - line->second.SideOf(this)]) {
    for (const auto& [due, packet] : other->m_coming) to.m_waiting += packet.m_link == link;
  }
}

void MemoryNetwork::End::SimulateLoss(double share) {
  m_loss = share;
  m_wires->WhenQualityChanged();
}

MemoryNetwork::MemoryNetwork(const Clock& clock, uint32_t seed) : m_wires(std::make_shared<Wires>(clock, seed)) {}
MemoryNetwork::~MemoryNetwork() = default;

void MemoryNetwork::SetQuality(const LinkConditions& quality) {
  m_wires->m_quality = quality;
  m_wires->WhenQualityChanged();
}

std::unique_ptr<ITransport> MemoryNetwork::NewTransport() { return std::make_unique<End>(m_wires); }

ITransport& MemoryNetwork::Listen(uint16_t port) {
  m_servers.push_back(NewTransport());
  m_servers.back()->Host({Address::ThisMachine, port});
  return *m_servers.back();
}

}  // namespace Engine
