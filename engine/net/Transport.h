#pragma once
#include "engine/net/ITransport.h"
#include "engine/world/Clock.h"

#include <array>

namespace Engine {

/// The common part of all transports: handshake, ids, frames and disconnects. A derived class implements the link
/// layer, which connects to other ends and carries bytes. Everything here runs on the thread that calls `Deliver`,
/// whichever threads the link layer uses.
class Transport : public ITransport {
public:
  void Connect(Address server, const ConnectOptions&) final;
  void Host(Address at, double timeout) final;
  void Challenge(PeerId, Bytes challenge) final;
  void Respond(Bytes response) final;
  void Accept(PeerId) final;
  void Reject(PeerId, uint32_t code) final;
  void Replace(PeerId other, PeerId client) final;
  void Send(PeerId, uint16_t group, Bytes, Delivery) final;
  void Disconnect(PeerId, uint32_t code) final;
  void Deliver() final;
  Event<const NetEvent&>& Events() final { return m_events; }
  bool IsConnected(PeerId) const final;
  PeerId Self() const final { return m_self; }
  NetStatistics Statistics(PeerId) const final;

protected:
  /// The link layer's id of a connection. Never 0, and never reused.
  using Link = uint32_t;

  /// A frame is sent as its sequence number and group in little-endian order, followed by its bytes.
  struct Frame {
    static constexpr size_t HeaderSize = 6, MaxSize = 64 * 1024;
    uint32_t m_sequence;
    uint16_t m_group;
    Bytes m_bytes;

    size_t Size() const { return HeaderSize + m_bytes.size(); }
    void Write(uint8_t* to) const;
  };

  /// What the link layer has received, in order. Its memory is reused, so receiving a frame allocates nothing.
  class Arrivals {
  public:
    enum Kind { Linked, Received, Left, TimedOut };
    struct Arrival {
      Kind m_kind;
      Link m_link;
      size_t m_begin, m_size;
      double m_time;  // Received: in seconds of m_clock
    };
    void Add(Kind, Link, Bytes = {}, double time = 0);
    void Clear();
    bool IsEmpty() const { return m_list.empty(); }
    size_t Size() const { return m_bytes.size(); }
    Bytes BytesOf(const Arrival& a) const { return Bytes(m_bytes).subspan(a.m_begin, a.m_size); }
    auto begin() const { return m_list.begin(); }
    auto end() const { return m_list.end(); }

  private:
    std::vector<Arrival> m_list;
    Buffer m_bytes;
  };

  explicit Transport(const Clock& clock) : m_clock(clock) {}
  ~Transport() override;

  virtual bool Bind(Address at, bool hosting) = 0;
  /// Connects to the server, with up to `tries` attempts of `attemptTimeout` seconds each.
  virtual void Dial(Address server, double attemptTimeout, int tries) = 0;
  /// Sends a frame. Unless `atOnce` is true, it may be sent together with others at the next `Receive`.
  virtual void SendFrame(Link, const Frame&, Delivery, bool atOnce) = 0;
  /// Closes a link after the reliable frames that were passed to SendFrame before.
  virtual void CloseLink(Link) = 0;
  /// Adds received data to the list. Returns false if there was none.
  virtual bool Receive(Arrivals&) = 0;
  /// Fills in the round trip and waiting frames of a link (0 if there is no such link), and the bytes of all links.
  virtual void Measure(Link, NetStatistics&) const = 0;

  const Clock& m_clock;
  double m_timeout = 30;

private:
  enum class Stage { Free, Joined, Challenged, Responded, Accepted };
  struct Peer {
    Link m_link = 0;
    Stage m_stage = Stage::Free;
    double m_since = 0;  // time at which it entered this stage, in seconds of m_clock
    bool m_warned = false;
  };
  struct Step;
  static const Step s_steps[];

  bool Begin(bool hosting, double timeout);
  // These return false if a listener has destroyed the transport. Then no member may be accessed any more.
  bool Handle(const Arrivals&, const Arrivals::Arrival&);
  bool Join(Link);
  bool HandleFrame(PeerId, Bytes, double receivedAt);
  bool Drop(Peer&);
  bool End(PeerId, DisconnectReason, uint32_t code);
  bool RaiseLocalEvents();
  bool Raise(const NetEvent&);
  void CheckTimeouts();

  const Peer* Find(PeerId id) const { return id < m_peers.size() && m_peers[id].m_link ? &m_peers[id] : nullptr; }
  void Advance(PeerId, uint16_t group, Bytes);
  void SendControl(Link, uint16_t group, Bytes);
  void Close(PeerId, uint16_t group, uint32_t code);
  void SetStage(Peer& peer, Stage stage) { peer.m_stage = stage, peer.m_since = m_clock.Now(); }

  Event<const NetEvent&> m_events;
  std::array<Peer, LastPeer + 1> m_peers;  // a client uses the first one only
  // Events caused by calls of this object, which are raised in the next `Deliver`.
  std::vector<NetEvent> m_localEvents;
  Arrivals m_arrivals;
  bool* m_gone = nullptr;  // set during `Deliver`, and becomes true if a listener destroys this object
  bool m_begun = false, m_hosting = false;
  double m_connectUntil = 0;  // time until which a client must have been challenged; 0 afterwards
  double m_nextCheck = 0;
  uint32_t m_sequence = 0;
  PeerId m_self = 0;
  uint64_t m_dropped = 0;
};

}  // namespace Engine
