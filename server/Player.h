#pragma once
#include "engine/data/Crypto.h"
#include "engine/net/ITransport.h"
#include "server/CommandQueue.h"
#include "server/LinkSimulator.h"
#include "server/Notices.h"
#include "shared/netcode/codec/ZanterMessageGroupIds.h"
#include "shared/netcode/crypto/AesGcmBlockCypher.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"

#include <optional>

namespace Zanter::Server {

struct ServerIdentity;

/// One client, as the server sees it. What comes from it is only written down here: the match reads it in its next step
/// and answers then.
class Player {
public:
  /// What all players share.
  struct Line {
    ITransport& m_transport;
    LinkSimulator& m_sending;
    ZanterPacketWriter& m_writer;
    ZanterPacketReader& m_reader;
  };
  Player(Line line, PeerId id, double now) : m_joined(now), m_line(line), m_id(id) {}

  /// The transport's number for the client is the network id of its pawn, too.
  PeerId Id() const { return m_id; }

  // Talking to it

  /// With an identity, everything after the acceptance is encrypted.
  void Challenge(const ServerIdentity* identity);
  void Send(ZanterMessageGroupIds id, ZanterMessageData& message, Delivery delivery);
  void Send(ZanterMessageGroupIds id, ZanterPacketWriter& packet, Delivery delivery);
  void Send(ZanterMessageGroupIds id, Bytes bytes, Delivery delivery);

  // What it has said

  /// False when it can't be understood, or shares no key with us.
  bool TakeAnswer(Bytes answer);
  /// Drops what doesn't belong into a match. `tick` is the server's.
  void TakeFrame(const NetEvent& frame, int32_t tick);

  ClientAuthenticationMessageData m_answer;
  bool m_hasAnswered = false;
  std::optional<std::string> m_version;  // with it, the client takes part; null until then
  bool m_hasLoaded = false;
  std::vector<PingMessageData> m_pings;  // to be answered
  PingMessageData m_lastPing;            // from within its commands; goes back with the next snapshot
  CommandQueue m_commands;

  // How far the match has come with it

  const double m_joined;      // when it has connected
  size_t m_message = 0;       // the next one in their order
  bool m_isWatching = false;  // gets snapshots
  int m_snapshots = 0;
  Notices m_notices;
  bool m_flipsBits = false;  // a fault on request

private:
  Bytes Open(Bytes packet);

  Line m_line;
  PeerId m_id;
  std::optional<KeyPair> m_exchangeKeys;
  uint32_t m_ivFixedPart = 0;
  std::optional<AesGcmBlockCypher> m_cypher;
  Buffer m_frame, m_sealed, m_opened;

  ControlInputMessageData m_inputs;  // all are read into the same one, as its empty commands keep some fields
  uint32_t m_lastInputStep = 0;      // steps wrap
};

}  // namespace Zanter::Server
