#pragma once
#include "engine/data/Bytes.h"
#include "engine/event/Event.h"
#include "engine/net/Address.h"

namespace Engine {

/// One end of a connection as the other end knows it: clients have the ids 1 to 120, and their server is peer 0.
using PeerId = uint32_t;
constexpr PeerId ServerPeer = 0, LastPeer = 120;

/// Reliable frames arrive once and in the order in which they were sent. Unreliable ones may get lost or overtake each
/// other, and wait for nobody.
enum class Delivery { Reliable, Unreliable };

/// Why a connection has ended: the other end left it, this end closed it, the other end refused it before the
/// acceptance, or nothing has come from there for too long.
enum class DisconnectReason { Left, Closed, Rejected, Silent };

struct NetEvent {
  enum Kind { Bound, BindFailed, ConnectFailed, Joined, Challenged, Answered, Accepted, Frame, Disconnected };

  Kind m_kind = Frame;
  PeerId m_peer = ServerPeer;                          // the other end
  uint32_t m_step = 0;                                 // Frame: rises with every frame of its sender
  uint16_t m_group = 0;                                // Frame
  Bytes m_bytes = {};                                  // Challenged, Answered, Frame: valid during the call
  DisconnectReason m_reason = DisconnectReason::Left;  // Disconnected
  uint32_t m_code = 0;                                 // Disconnected: the number that was given by whoever ended it
};

struct ConnectOptions {
  uint16_t m_localPort = 0;  // 0: any free one
  bool m_otherPort = true;   // takes a free port when that one is taken, so that two clients can play on one machine
  double m_tryTime = 3;      // seconds
  int m_retries = 10;
  double m_silence = 30;  // seconds without a sign of life until the other end is given up
};

/// What can be read about a connection, and about all traffic of this end.
struct NetStatistics {
  double m_roundTrip = 0;  // seconds
  size_t m_waiting = 0;    // frames that haven't been sent, or ordered ones that haven't been confirmed
  uint64_t m_bytesIn = 0, m_bytesOut = 0;
  uint64_t m_refused = 0;  // frames that were malformed or not due, and dropped
};

/// Carries frames between a server and its clients. An object serves one `Connect` or one `Host`, and everything that
/// comes of it arrives as an event while `Deliver` runs:
///
///     client                               server
///     Connect                              Host
///                                          Joined       Challenge(peer, question)
///     Challenged   Answer(answer)
///                                          Answered     Accept(peer)
///     Accepted     Send                                 Send
///     Frame                                Frame
///     Disconnected                         Disconnected
///
/// There is always exactly one challenge, and no frame comes before the acceptance. Either end may refuse until then.
/// What has joined or was challenged ends with exactly one `Disconnected`, whoever ends it. The connection stays alive
/// while nobody calls `Deliver`, so a client may load for a minute.
class ITransport {
public:
  virtual ~ITransport() = default;

  /// Address 0.0.0.0 is this machine. Ends in `BindFailed`, `ConnectFailed` or `Challenged`.
  virtual void Connect(Address server, const ConnectOptions& = {}) = 0;
  /// Address 0.0.0.0 is reached from everywhere; port 0 is a free one, see `Local`. Ends in `Bound` or `BindFailed`.
  virtual void Host(Address at, double silence = 30) = 0;

  virtual void Challenge(PeerId, Bytes question) = 0;
  virtual void Answer(Bytes answer) = 0;
  virtual void Accept(PeerId) = 0;
  virtual void Reject(PeerId, uint32_t code = 0) = 0;

  /// Up to 64 KiB. Groups up to 10000 are the transport's own.
  virtual void Send(PeerId, uint16_t group, Bytes, Delivery) = 0;
  /// Reliable frames that were sent before still arrive, if this transport lives long enough.
  virtual void Disconnect(PeerId, uint32_t code = 0) = 0;

  /// Raises what has arrived, one event after the other. A listener may even destroy the transport.
  virtual void Deliver() = 0;
  virtual Event<const NetEvent&>& Events() = 0;

  /// Accepted, and not closed yet.
  virtual bool IsConnected(PeerId = ServerPeer) const = 0;
  /// A client's own id, known from the acceptance on; 0 before, and for a server.
  virtual PeerId Self() const = 0;
  /// Where this end is bound.
  virtual Address Local() const = 0;
  virtual NetStatistics Statistics(PeerId = ServerPeer) const = 0;

  /// Loses this share of the packets from now on; 1 cuts the line.
  virtual void SimulateLoss(double share) = 0;
};

/// Where transports come from: the game's are of UDP, a test's of memory.
class INetwork {
public:
  virtual ~INetwork() = default;
  virtual std::unique_ptr<ITransport> NewTransport() = 0;
};

}  // namespace Engine
