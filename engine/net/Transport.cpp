#include "engine/net/Transport.h"

#include "engine/net/TransportLog.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace Engine {

namespace {

/// Groups of the frames for handshake and disconnect. Frames of the game have groups above `LastReserved`.
enum ControlGroup : uint16_t {
  ChallengeGroup = 1,
  ResponseGroup = 2,
  AcceptGroup = 3,
  RejectGroup = 4,
  DisconnectGroup = 5,
  LastReserved = 10000
};

constexpr int MaxRounds = 256;  // maximum number of rounds in one Deliver, so that a flood of packets can't block it
constexpr double CheckInterval = 0.1;  // seconds between two checks for clients that don't complete the handshake
constexpr size_t KeptBytes = 1 << 20;

template <class T> T ReadNumber(Bytes from) {
  T number = 0;
  for (size_t i = 0; i < sizeof(T); ++i) number |= T(T(from[i]) << 8 * i);
  return number;
}

void LogTransport(LogKind kind, const std::string& text) {
  g_transportLog.HasListeners() ? g_transportLog.Raise(kind, text) : Log(kind, text);
}

std::array<uint8_t, 4> NumberBytes(uint32_t n) {
  return {uint8_t(n), uint8_t(n >> 8), uint8_t(n >> 16), uint8_t(n >> 24)};
}

}  // namespace

/// A step of the handshake. Its frame is only valid in one stage, and moves both sender and receiver to the next stage.
struct Transport::Step {
  uint16_t m_group;
  bool m_byServer;
  Stage m_from, m_to;
  NetEvent::Kind m_event;
};
const Transport::Step Transport::s_steps[] = {
    {ChallengeGroup, true, Stage::Joined, Stage::Challenged, NetEvent::Challenged},
    {ResponseGroup, false, Stage::Challenged, Stage::Responded, NetEvent::Responded},
    {AcceptGroup, true, Stage::Responded, Stage::Accepted, NetEvent::Accepted},
};

void Transport::Frame::Write(uint8_t* to) const {
  const uint8_t head[HeaderSize] = {uint8_t(m_sequence),       uint8_t(m_sequence >> 8), uint8_t(m_sequence >> 16),
                                    uint8_t(m_sequence >> 24), uint8_t(m_group),         uint8_t(m_group >> 8)};
  std::memcpy(to, head, HeaderSize);
  if (!m_bytes.empty()) std::memcpy(to + HeaderSize, m_bytes.data(), m_bytes.size());
}

void Transport::Arrivals::Add(Kind kind, Link link, Bytes bytes, double time) {
  m_list.push_back({kind, link, m_bytes.size(), bytes.size(), time});
  m_bytes.insert(m_bytes.end(), bytes.begin(), bytes.end());
}

void Transport::Arrivals::Clear() {
  m_list.clear();
  m_bytes.clear();
  if (m_bytes.capacity() > KeptBytes) m_bytes = {};  // it grew while Deliver wasn't called
}

Transport::~Transport() {
  if (m_gone) *m_gone = true;
}

bool Transport::Begin(bool hosting, double timeout) {
  if (m_begun) {
    LogTransport(LogKind::Error, "A transport can only be used for one connection or one server. Create a new one.");
    return false;
  }
  m_begun = true;
  m_hosting = hosting;
  m_timeout = timeout;
  return true;
}

void Transport::Connect(Address server, const ConnectOptions& options) {
  if (!Begin(false, options.m_timeout)) return;
  const Address local{Address::Any, options.m_localPort};
  if (!Bind(local, false) && !(options.m_otherPort && Bind({}, false))) {
    m_localEvents.push_back({.m_kind = NetEvent::BindFailed});
    return;
  }
  m_localEvents.push_back({.m_kind = NetEvent::Bound});
  if (server.m_host == Address::Any) server.m_host = Address::Loopback;
  m_connectUntil = m_clock.Now() + options.m_attemptTimeout * (1 + options.m_retries);
  Dial(server, options.m_attemptTimeout, 1 + options.m_retries);
}

void Transport::Host(Address at, double timeout) {
  if (Begin(true, timeout))
    m_localEvents.push_back({.m_kind = Bind(at, true) ? NetEvent::Bound : NetEvent::BindFailed});
}

void Transport::Challenge(PeerId peer, Bytes challenge) { Advance(peer, ChallengeGroup, challenge); }
void Transport::Respond(Bytes response) { Advance(ServerPeer, ResponseGroup, response); }
void Transport::Accept(PeerId peer) { Advance(peer, AcceptGroup, NumberBytes(peer)); }

void Transport::Advance(PeerId id, uint16_t group, Bytes bytes) {
  const Step& step = s_steps[group - ChallengeGroup];
  if (!Find(id)) return;  // a listener has disconnected this peer
  Peer& peer = m_peers[id];
  if (step.m_byServer != m_hosting || step.m_from != peer.m_stage) {
    LogTransport(LogKind::Error,
                 "Ignored step " + std::to_string(group) + " of the handshake, which isn't allowed in this stage.");
    return;
  }
  SetStage(peer, step.m_to);
  SendControl(peer.m_link, group, bytes);
  g_transportVerbose.Raise("Sent step " + std::to_string(group) + " of the handshake to peer " + std::to_string(id));
}

void Transport::Reject(PeerId peer, uint32_t code) { Close(peer, RejectGroup, code); }
void Transport::Disconnect(PeerId peer, uint32_t code) { Close(peer, DisconnectGroup, code); }

void Transport::Replace(PeerId other, PeerId client) {
  std::swap(m_peers[other], m_peers[client]);
  Disconnect(client, 0);
}

void Transport::Close(PeerId id, uint16_t group, uint32_t code) {
  if (!Find(id)) return;
  const Link link = std::exchange(m_peers[id], {}).m_link;
  SendControl(link, group, NumberBytes(code));
  CloseLink(link);
  m_localEvents.push_back(
      {.m_kind = NetEvent::Disconnected, .m_peer = id, .m_reason = DisconnectReason::Closed, .m_code = code});
}

void Transport::Send(PeerId peer, uint16_t group, Bytes bytes, Delivery delivery) {
  if (!IsConnected(peer)) return;
  if (group <= LastReserved || bytes.size() > Frame::MaxSize) {
    LogTransport(LogKind::Error, "Frame of group " + std::to_string(group) + " and " + std::to_string(bytes.size()) +
                                     " bytes can't be sent.");
    return;
  }
  SendFrame(m_peers[peer].m_link, {++m_sequence, group, bytes}, delivery, !m_gone);
}

void Transport::SendControl(Link link, uint16_t group, Bytes bytes) {
  SendFrame(link, {++m_sequence, group, bytes}, Delivery::Reliable, !m_gone);
}

bool Transport::IsConnected(PeerId id) const {
  const Peer* peer = Find(id);
  return peer && peer->m_stage == Stage::Accepted;
}

NetStatistics Transport::Statistics(PeerId id) const {
  const Peer* peer = Find(id);
  NetStatistics statistics{.m_dropped = m_dropped};
  Measure(peer ? peer->m_link : 0, statistics);
  return statistics;
}

bool Transport::Raise(const NetEvent& event) {
  const bool* gone = m_gone;
  m_events.Raise(event);
  return !*gone;
}

void Transport::Deliver() {
  if (m_gone != nullptr) return;  // called by a listener during Deliver
  bool gone = false;
  m_gone = &gone;
  Arrivals arrivals = std::move(m_arrivals);
  for (int round = 0; RaiseLocalEvents() && round < MaxRounds && Receive(arrivals); ++round) {
    for (const Arrivals::Arrival& arrival : arrivals) {
      if (!Handle(arrivals, arrival) || !RaiseLocalEvents()) return;
    }
    arrivals.Clear();
  }
  if (gone) return;
  CheckTimeouts();
  if (!RaiseLocalEvents()) return;
  m_arrivals = std::move(arrivals);
  m_gone = nullptr;
}

bool Transport::RaiseLocalEvents() {
  for (size_t i = 0; i < m_localEvents.size(); ++i) {
    if (!Raise(NetEvent(m_localEvents[i]))) return false;
  }
  m_localEvents.clear();
  return true;
}

bool Transport::Handle(const Arrivals& arrivals, const Arrivals::Arrival& arrival) {
  if (arrival.m_kind == Arrivals::Linked) return Join(arrival.m_link);
  const auto peer =
      std::find_if(m_peers.begin(), m_peers.end(), [&](const Peer& p) { return p.m_link == arrival.m_link; });
  if (peer == m_peers.end()) return true;  // already closed on this side
  const PeerId id = PeerId(peer - m_peers.begin());
  if (arrival.m_kind == Arrivals::Received) return HandleFrame(id, arrivals.BytesOf(arrival), arrival.m_time);
  return End(id, arrival.m_kind == Arrivals::TimedOut ? DisconnectReason::TimedOut : DisconnectReason::Left, 0);
}

bool Transport::Join(Link link) {
  if (!m_hosting) {
    if (m_connectUntil > 0) {
      m_peers[ServerPeer] = {link, Stage::Joined, m_clock.Now()};
    } else {
      CloseLink(link);  // connecting has already timed out
    }
    return true;
  }
  for (PeerId id = 1; id <= LastPeer; ++id) {
    if (m_peers[id].m_link) continue;
    m_peers[id] = {link, Stage::Joined, m_clock.Now()};
    return Raise({.m_kind = NetEvent::Joined, .m_peer = id});
  }
  SendControl(link, RejectGroup, NumberBytes(0));
  CloseLink(link);
  return true;
}

bool Transport::HandleFrame(PeerId id, Bytes bytes, double receivedAt) {
  Peer& peer = m_peers[id];
  if (bytes.size() < Frame::HeaderSize || bytes.size() > Frame::HeaderSize + Frame::MaxSize) return Drop(peer);
  NetEvent event{.m_peer = id,
                 .m_sequence = ReadNumber<uint32_t>(bytes),
                 .m_group = ReadNumber<uint16_t>(bytes.subspan(4)),
                 .m_bytes = bytes.subspan(Frame::HeaderSize),
                 .m_receivedAt = receivedAt};
  if (event.m_group > LastReserved) {
    if (peer.m_stage == Stage::Accepted) return Raise(event);
    ++m_dropped;  // an unreliable frame can arrive before the acceptance
    return true;
  }

  const uint32_t number = event.m_bytes.size() == 4 ? ReadNumber<uint32_t>(event.m_bytes) : 0;
  if (event.m_group == RejectGroup || event.m_group == DisconnectGroup) {
    if (event.m_bytes.size() != 4) return Drop(peer);
    const bool rejected = event.m_group == RejectGroup && peer.m_stage != Stage::Accepted;
    return End(id, rejected ? DisconnectReason::Rejected : DisconnectReason::Left, number);
  }

  const auto step =
      std::find_if(std::begin(s_steps), std::end(s_steps), [&](const Step& s) { return s.m_group == event.m_group; });
  if (step == std::end(s_steps) || step->m_byServer == m_hosting || step->m_from != peer.m_stage) return Drop(peer);
  if (step->m_event == NetEvent::Accepted) {
    if (number < 1 || number > LastPeer) return Drop(peer);
    m_self = number;
  }
  m_connectUntil = 0;
  SetStage(peer, step->m_to);
  event.m_kind = step->m_event;
  return Raise(event);
}

bool Transport::Drop(Peer& peer) {
  ++m_dropped;
  if (!std::exchange(peer.m_warned, true))
    LogTransport(LogKind::Warning, "Dropped a malformed frame; further ones are counted.");
  return true;
}

bool Transport::End(PeerId id, DisconnectReason reason, uint32_t code) {
  CloseLink(std::exchange(m_peers[id], {}).m_link);
  m_connectUntil = 0;
  return Raise({.m_kind = NetEvent::Disconnected, .m_peer = id, .m_reason = reason, .m_code = code});
}

void Transport::CheckTimeouts() {
  const double now = m_clock.Now();
  if (now < m_nextCheck) return;
  m_nextCheck = now + CheckInterval;
  if (m_connectUntil > 0) {
    if (now < m_connectUntil) return;
    m_connectUntil = 0;
    if (const Link link = std::exchange(m_peers[ServerPeer], {}).m_link) CloseLink(link);
    m_localEvents.push_back({.m_kind = NetEvent::ConnectFailed});
    return;
  }
  for (PeerId id = 0; id <= LastPeer; ++id) {
    const Peer& peer = m_peers[id];
    if (!peer.m_link || peer.m_stage == Stage::Accepted || now - peer.m_since < m_timeout) continue;
    Close(id, RejectGroup, 0);
    m_localEvents.back().m_reason = DisconnectReason::TimedOut;
  }
}

}  // namespace Engine
