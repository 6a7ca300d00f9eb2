#include "engine/net/UdpNetwork.h"

#include "engine/net/Transport.h"

#include <enet/enet.h>
#include <enet/time.h>
#include <condition_variable>
#include <random>
#include <thread>

namespace Engine {

namespace {

using namespace std::chrono_literals;

constexpr size_t Spare = 8;  // number of free peers that are ready for new clients
/// More than the maximum number of clients, because a closing connection still uses its peer.
constexpr size_t MaxPeers = LastPeer + Spare;
constexpr auto KeepAliveInterval = 5ms;
constexpr double PollInterval = 0.1, GraceAfterSleep = 2;  // in seconds
constexpr size_t MaxWaiting = 16 << 20;                    // bytes; limit for received data while Deliver isn't called
/// Limit in bytes of the data that ENet then keeps for each peer. Further data must be sent again.
constexpr size_t MaxWaitingInENet = 1 << 20;
constexpr int MaxServiceRounds = 256;
constexpr uint32_t NoTimeout = UINT32_MAX;
constexpr uint32_t MaxRetransmitTimeout = 500;  // milliseconds until a lost frame is sent again
constexpr uint32_t HandshakeTimeout = 2000;     // milliseconds that a new client has to establish its connection

enum Channel : uint8_t { Reliable, Unreliable, Channels };

/// An event for ENet with a pointer to the transport, as an ENet host has no user data. ENet passes it to
/// InterceptDatagram for each received datagram.
struct ServiceEvent : ENetEvent {
  class UdpTransport* m_transport;
};

/// Transports frames with the ENet library, which only the thread that holds m_lock may use. Usually that is the thread
/// that calls Send and Deliver. It reads and writes the socket itself, as waking another thread takes longer than
/// sending a packet on the same machine. If Deliver isn't called for a while, the keep-alive thread does this work and
/// stores what arrives. It also sends confirmations, unless a frame that is sent within 5 ms contains them; this saves
/// half of the datagrams.
class UdpTransport final : public Transport {
public:
  explicit UdpTransport(const Clock& clock) : Transport(clock) {}
  ~UdpTransport() override;

  Address Local() const override { return m_local; }
  void SimulateLoss(double share) override;

private:
  /// Additional data of an ENet peer, at the same index.
  struct Connection {
    Link m_link = 0;             // 0: unused, or still being closed by ENet
    uint32_t m_lastReceive = 0;  // time of ENet's clock, which jumps if the system's date is changed
    double m_silent = 0;         // seconds without a packet, on the transport's own clock
  };

  bool Bind(Address at, bool hosting) override;
  void Dial(Address server, double attemptTimeout, int tries) override;
  void SendFrame(Link, const Frame&, Delivery, bool atOnce) override;
  void CloseLink(Link) override;
  bool Receive(Arrivals&) override;
  void Measure(Link, NetStatistics&) const override;

  void RunKeepAlive();
  void ServiceUnattended();
  bool Service(Arrivals&);
  bool HasMore() const;
  static int InterceptDatagram(ENetHost*, ENetEvent*);
  void HandleEvent(const ENetEvent&, Arrivals&);
  void CloseFormerOf(const ENetPeer& peer, Arrivals&);
  void PollPeers();
  void CapRetransmitTimeout(ENetPeer&) const;
  void TryConnecting(double now);
  ENetPeer* Find(Link) const;
  bool IsLost() { return m_loss > 0 && m_random() <= m_loss * m_random.max(); }

  mutable std::mutex m_lock;  // protects all following members
  std::condition_variable m_wake;
  std::thread m_keepAlive;
  ENetHost* m_host = nullptr;
  // Number of peers that were allocated. ENet iterates over all peerCount peers at every call, so that number is kept
  // small.
  size_t m_allocatedPeers = 0;
  Connection m_connections[MaxPeers];
  Link m_lastLink = 0;
  Arrivals m_waiting;
  uint32_t m_rounds = 0;       // increases with each Receive; the keep-alive thread checks it
  bool m_hasReceived = false;  // whether the last Receive returned anything
  bool m_unsent = false;       // frames waiting to be sent together with the next one
  bool m_stopping = false;

  Address m_local, m_server;
  int m_tries = 0;
  double m_attemptTimeout = 0, m_nextTry = 0, m_lastPoll = 0;
  std::chrono::system_clock::time_point m_lastDate;  // date of the last poll

  double m_loss = 0;
  std::minstd_rand m_random;
  uint64_t m_bytesIn = 0, m_bytesOut = 0;
};

UdpTransport::~UdpTransport() {
  if (!m_host) return;
  {
    std::lock_guard lock(m_lock);
    m_stopping = true;
  }
  m_wake.notify_one();
  if (m_keepAlive.joinable()) m_keepAlive.join();
  // Notifies peers that didn't receive the normal disconnect.
  for (size_t i = 0; i < m_host->peerCount; ++i) enet_peer_disconnect_now(&m_host->peers[i], 0);
  enet_host_destroy(m_host);
}

bool UdpTransport::Bind(Address at, bool hosting) {
  const ENetAddress address{htonl(at.m_host), at.m_port};
  m_host = enet_host_create(&address, hosting ? MaxPeers : 1, Channels, 0, 0);
  if (!m_host) return false;
  m_allocatedPeers = std::exchange(m_host->peerCount, std::min(m_host->peerCount, Spare));
  m_host->maximumPacketSize = Frame::HeaderSize + Frame::MaxSize;
  m_host->maximumWaitingData = MaxWaitingInENet;
  m_host->intercept = InterceptDatagram;
  m_local = {ntohl(m_host->address.host), m_host->address.port};
  m_lastPoll = m_clock.Now();
  m_lastDate = m_clock.Date();
  m_keepAlive = std::thread(&UdpTransport::RunKeepAlive, this);
  return true;
}

void UdpTransport::Dial(Address server, double attemptTimeout, int tries) {
  std::lock_guard lock(m_lock);
  m_server = server;
  m_attemptTimeout = attemptTimeout;
  m_tries = tries;
  TryConnecting(m_clock.Now());
}

void UdpTransport::TryConnecting(double now) {
  --m_tries;
  m_nextTry = now + m_attemptTimeout;
  enet_peer_reset(m_host->peers);
  const ENetAddress address{htonl(m_server.m_host), m_server.m_port};
  if (ENetPeer* peer = enet_host_connect(m_host, &address, Channels, 0))
    enet_peer_timeout(peer, NoTimeout, NoTimeout, NoTimeout);
  enet_host_flush(m_host);
}

ENetPeer* UdpTransport::Find(Link link) const {
  const size_t index = link & 0xFF;
  return link && m_connections[index].m_link == link ? &m_host->peers[index] : nullptr;
}

void UdpTransport::SendFrame(Link link, const Frame& frame, Delivery delivery, bool atOnce) {
  const bool reliable = delivery == Delivery::Reliable;
  std::lock_guard lock(m_lock);
  ENetPeer* peer = Find(link);
  if (!peer || (!reliable && IsLost())) return;
  const uint32_t flags =
      reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNSEQUENCED | ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
  ENetPacket* packet = enet_packet_create(nullptr, frame.Size(), flags);
  if (!packet) return;
  frame.Write(packet->data);
  if (enet_peer_send(peer, reliable ? Reliable : Unreliable, packet) < 0) enet_packet_destroy(packet);
  if (atOnce) {
    enet_host_flush(m_host);
  } else {
    m_unsent = true;
  }
}

void UdpTransport::CloseLink(Link link) {
  std::lock_guard lock(m_lock);
  ENetPeer* peer = Find(link);
  if (!peer) return;
  m_connections[link & 0xFF].m_link = 0;
  enet_peer_disconnect_later(peer, 0);
}

bool UdpTransport::Receive(Arrivals& to) {
  std::lock_guard lock(m_lock);
  if (!m_host) return false;
  ++m_rounds;
  if (std::exchange(m_hasReceived, false)) {
    if (std::exchange(m_unsent, false)) enet_host_flush(m_host);
    if (!HasMore()) return false;
  }
  if (m_waiting.IsEmpty()) return m_hasReceived = Service(to);
  std::swap(to, m_waiting);
  return m_hasReceived = true;
}

bool UdpTransport::HasMore() const {
  enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
  return !m_waiting.IsEmpty() || (enet_socket_wait(m_host->socket, &condition, 0) == 0 && condition);
}

void UdpTransport::RunKeepAlive() {
  std::unique_lock lock(m_lock);
  for (uint32_t seen = 0; !m_stopping; m_wake.wait_for(lock, KeepAliveInterval)) {
    if (std::exchange(seen, m_rounds) == m_rounds) {
      ServiceUnattended();
    } else {
      enet_host_flush(m_host);
    }
    PollPeers();
  }
}

void UdpTransport::ServiceUnattended() {
  if (m_waiting.Size() > MaxWaiting) {
    enet_host_service(m_host, nullptr, 0);
  } else {
    for (int round = 0; round < MaxServiceRounds && Service(m_waiting); ++round) {}
  }
}

/// Sends what is ready and receives one datagram. Returns false if there was none.
bool UdpTransport::Service(Arrivals& to) {
  ServiceEvent round{{}, this};
  const int result = enet_host_service(m_host, &round, 0);
  if (result == 0) return false;
  if (result > 0) {
    do HandleEvent(round, to);
    while (enet_host_check_events(m_host, &round) > 0);
  }
  return true;  // also after an error, as one invalid datagram must not block the others
}

/// Called by ENet for each datagram. ENet would otherwise receive and confirm all datagrams before returning the first
/// one. The event without a packet makes it return after this datagram, so that the confirmation is sent together with
/// the reply.
int UdpTransport::InterceptDatagram(ENetHost*, ENetEvent* event) {
  if (!event) return 0;
  if (static_cast<ServiceEvent*>(event)->m_transport->IsLost()) return 1;
  event->type = ENET_EVENT_TYPE_RECEIVE;
  return 0;
}

void UdpTransport::HandleEvent(const ENetEvent& event, Arrivals& to) {
  if (event.type == ENET_EVENT_TYPE_RECEIVE && !event.packet) return;
  const size_t index = size_t(event.peer - m_host->peers);
  Connection& connection = m_connections[index];
  switch (event.type) {
    case ENET_EVENT_TYPE_CONNECT:
      if (m_server.m_port && Address{ntohl(event.peer->address.host), event.peer->address.port} != m_server) {
        enet_peer_reset(event.peer);  // an unknown peer connects to a client
        return;
      }
      CloseFormerOf(*event.peer, to);
      m_tries = 0;
      m_lastLink += 0x100;
      connection = {m_lastLink | Link(index), event.peer->lastReceiveTime};
      enet_peer_timeout(event.peer, NoTimeout, NoTimeout, NoTimeout);  // PollPeers detects timeouts instead
      enet_peer_ping_interval(event.peer, uint32_t(std::min(m_timeout / 4 * 1000, 500.0)));
      // Never delay unreliable frames if the connection gets slower, as the next one follows anyway.
      enet_peer_throttle_configure(event.peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
      to.Add(Arrivals::Linked, connection.m_link);
      return;
    case ENET_EVENT_TYPE_RECEIVE:
      if (connection.m_link)
        to.Add(Arrivals::Received, connection.m_link, {event.packet->data, event.packet->dataLength}, m_clock.Now());
      enet_packet_destroy(event.packet);
      return;
    default:
      if (connection.m_link) to.Add(Arrivals::Left, std::exchange(connection.m_link, 0));
  }
}

/// Closes older connections from the same address and port, as if they had timed out. Their program has ended without a
/// goodbye, and what is sent to them would reach the new one.
void UdpTransport::CloseFormerOf(const ENetPeer& peer, Arrivals& to) {
  for (size_t i = 0; i < m_host->peerCount; ++i) {
    ENetPeer& other = m_host->peers[i];
    const bool isSameAddress = other.address.host == peer.address.host && other.address.port == peer.address.port;
    if (&other == &peer || other.state == ENET_PEER_STATE_DISCONNECTED || !isSameAddress) continue;
    enet_peer_reset(&other);
    if (m_connections[i].m_link) to.Add(Arrivals::TimedOut, std::exchange(m_connections[i].m_link, 0));
  }
}

void UdpTransport::PollPeers() {
  const double now = m_clock.Now();
  if (m_tries > 0 && now >= m_nextTry) TryConnecting(now);
  if (now - m_lastPoll < PollInterval) return;
  // Time during which this process was suspended doesn't count as silence of the other end. But after a long
  // suspension, the other end has closed the connection, unless it was suspended, too. In that case it replies
  // immediately. While the whole machine sleeps, only the date continues. A date that somebody changes has no effect,
  // as the other end still replies.
  const auto date = m_clock.Date();
  const std::chrono::duration<double> slept = date - std::exchange(m_lastDate, date);
  const double passed = std::min(now - std::exchange(m_lastPoll, now), 2 * PollInterval);
  const double minSilence = slept.count() >= m_timeout ? std::max(m_timeout - GraceAfterSleep, 0.0) : 0;
  m_bytesIn += std::exchange(m_host->totalReceivedData, 0);
  m_bytesOut += std::exchange(m_host->totalSentData, 0);
  size_t inUse = 0;
  for (size_t i = 0; i < m_host->peerCount; ++i) {
    ENetPeer& peer = m_host->peers[i];
    if (peer.state != ENET_PEER_STATE_DISCONNECTED) inUse = i + 1;
    Connection& connection = m_connections[i];
    CapRetransmitTimeout(peer);
    // ENet handles timeouts of connections that aren't established yet. Its usual 30 s would be too long, as strangers
    // who only begin connections would keep new players out.
    if (peer.state == ENET_PEER_STATE_ACKNOWLEDGING_CONNECT)
      enet_peer_timeout(&peer, 0, HandshakeTimeout, HandshakeTimeout);
    if (peer.state < ENET_PEER_STATE_CONNECTED) continue;
    const bool hasReceived = std::exchange(connection.m_lastReceive, peer.lastReceiveTime) != peer.lastReceiveTime;
    if (hasReceived && connection.m_link) {  // received packets don't extend a connection that is being closed
      connection.m_silent = minSilence;
    } else if ((connection.m_silent = std::max(connection.m_silent + passed, minSilence)) >= m_timeout) {
      enet_peer_reset(&peer);
      if (connection.m_link) m_waiting.Add(Arrivals::TimedOut, std::exchange(connection.m_link, 0));
    }
  }
  m_host->peerCount = std::min(m_allocatedPeers, inUse + Spare);
}

/// Limits the time until a lost frame is sent again, as all later reliable frames wait for it. ENet increases this time
/// after each attempt, and measures it with the system's date, which can be changed. So it could take minutes.
void UdpTransport::CapRetransmitTimeout(ENetPeer& peer) const {
  ENetList& sent = peer.sentReliableCommands;
  for (ENetListIterator i = enet_list_begin(&sent); i != enet_list_end(&sent); i = enet_list_next(i)) {
    auto& command = *reinterpret_cast<ENetOutgoingCommand*>(i);
    command.roundTripTimeout = std::min(command.roundTripTimeout, MaxRetransmitTimeout);
  }
  const uint32_t now = m_host->serviceTime;
  if (ENET_TIME_DIFFERENCE(peer.nextTimeout, now) > MaxRetransmitTimeout) peer.nextTimeout = now;
}

void UdpTransport::Measure(Link link, NetStatistics& to) const {
  std::lock_guard lock(m_lock);
  if (!m_host) return;
  to.m_bytesIn = m_bytesIn + m_host->totalReceivedData;
  to.m_bytesOut = m_bytesOut + m_host->totalSentData;
  if (ENetPeer* peer = Find(link)) {
    to.m_roundTrip = peer->roundTripTime / 1000.0;
    to.m_silence = m_connections[link & 0xFF].m_silent;
    to.m_waiting = enet_list_size(&peer->outgoingCommands) + enet_list_size(&peer->sentReliableCommands);
  }
}

void UdpTransport::SimulateLoss(double share) {
  std::lock_guard lock(m_lock);
  m_loss = share;
}

}  // namespace

std::unique_ptr<ITransport> UdpNetwork::NewTransport() { return std::make_unique<UdpTransport>(m_clock); }

}  // namespace Engine
