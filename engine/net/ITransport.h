#pragma once
#include "engine/data/Bytes.h"
#include "engine/event/Event.h"
#include "engine/net/Address.h"

namespace Engine {

/// Identifies the other end of a connection. Clients have the ids 1 to 120; for a client, the server is peer 0.
using PeerId = uint32_t;
constexpr PeerId ServerPeer = 0, LastPeer = 120;

/// Reliable frames arrive once and in the order of sending. Unreliable frames can be lost or reordered, and never wait
/// for others.
enum class Delivery { Reliable, Unreliable };

/// Why a connection has ended: the other end closed it (Left), this end closed it (Closed), the other end rejected it
/// before accepting it (Rejected), or nothing was received for too long (TimedOut).
enum class DisconnectReason { Left, Closed, Rejected, TimedOut };

struct NetEvent {
  enum Kind { Bound, BindFailed, ConnectFailed, Joined, Challenged, Responded, Accepted, Frame, Disconnected };

  Kind m_kind = Frame;
  PeerId m_peer = ServerPeer;                          // the other end
  uint32_t m_sequence = 0;                             // Frame: increases with every frame of the sender
  uint16_t m_group = 0;                                // Frame
  Bytes m_bytes = {};                                  // Challenged, Responded, Frame: valid during the call
  double m_receivedAt = 0;                             // Frame: when it arrived, in seconds of the clock
  DisconnectReason m_reason = DisconnectReason::Left;  // Disconnected
  uint32_t m_code = 0;                                 // Disconnected: the code that was passed to Disconnect or Reject
};

struct ConnectOptions {
  uint16_t m_localPort = 0;     // 0: any free one
  bool m_otherPort = true;      // uses a free port if m_localPort is taken, so that two clients can run on one machine
  double m_attemptTimeout = 3;  // seconds for each attempt
  int m_retries = 10;
  double m_timeout = 30;  // seconds without any packet until the connection counts as lost
};

/// Statistics of a connection, and of all traffic of this transport.
struct NetStatistics {
  double m_roundTrip = 0;  // seconds
  double m_silence = 0;    // seconds since the other end has sent anything, in steps of 0.1
  size_t m_waiting = 0;    // frames that haven't been sent, and reliable ones that haven't been confirmed
  uint64_t m_bytesIn = 0, m_bytesOut = 0;
  uint64_t m_dropped = 0;  // frames that were dropped because they were malformed or unexpected
};

/// Carries frames between a server and its clients. Each object serves a single call of `Connect` or `Host`. Everything
/// that happens is raised as an event during `Deliver`:
///
///     client                               server
///     Connect                              Host
///                                          Joined       Challenge(peer, challenge)
///     Challenged   Respond(response)
///                                          Responded    Accept(peer)
///     Accepted     Send                                 Send
///     Frame                                Frame
///     Disconnected                         Disconnected
///
/// There is always exactly one challenge, and no frame arrives before the connection is accepted. Until then, either
/// end can reject it. Every connection that was joined or challenged ends with exactly one `Disconnected` event,
/// whichever end closes it. Connections stay alive without calls of `Deliver`, so a client may load for a minute.
class ITransport {
public:
  virtual ~ITransport() = default;

  /// Connects to a server. Address 0.0.0.0 means this machine. Raises `BindFailed`, `ConnectFailed` or `Challenged`.
  virtual void Connect(Address server, const ConnectOptions& = {}) = 0;
  /// Accepts clients. Address 0.0.0.0 listens on all interfaces; port 0 chooses a free port, see `Local`. `timeout` is
  /// the number of seconds without any packet until a client counts as lost. Raises `Bound` or `BindFailed`.
  virtual void Host(Address at, double timeout = 30) = 0;

  virtual void Challenge(PeerId, Bytes challenge) = 0;
  virtual void Respond(Bytes response) = 0;
  virtual void Accept(PeerId) = 0;
  virtual void Reject(PeerId, uint32_t code = 0) = 0;
  /// Gives a client a different id. Call it before `Accept`, which tells the client its id. If another client has the
  /// id, its connection is closed, and its `Disconnected` event has the id that the first client had before.
  virtual void Replace(PeerId other, PeerId client) = 0;

  /// Sends a frame of up to 64 KiB. Groups up to 10000 are reserved for the transport.
  virtual void Send(PeerId, uint16_t group, Bytes, Delivery) = 0;
  /// Closes a connection. Reliable frames that were sent before still arrive if this transport isn't destroyed too
  /// early.
  virtual void Disconnect(PeerId, uint32_t code = 0) = 0;

  /// Raises an event for everything that has arrived. A listener may even destroy the transport.
  virtual void Deliver() = 0;
  virtual Event<const NetEvent&>& Events() = 0;

  /// True after a connection was accepted and until it is closed.
  virtual bool IsConnected(PeerId = ServerPeer) const = 0;
  /// A client's own id. 0 until the server has accepted it, and for a server.
  virtual PeerId Self() const = 0;
  /// The address and port that this transport is bound to.
  virtual Address Local() const = 0;
  virtual NetStatistics Statistics(PeerId = ServerPeer) const = 0;

  /// Drops this share of all packets from now on, for tests. 1 drops all.
  virtual void SimulateLoss(double share) = 0;
};

/// Creates transports: over UDP in the game, in memory for tests.
class INetwork {
public:
  virtual ~INetwork() = default;
  virtual std::unique_ptr<ITransport> NewTransport() = 0;
};

}  // namespace Engine
