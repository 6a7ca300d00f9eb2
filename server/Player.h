#pragma once
#include "engine/data/Crypto.h"
#include "engine/net/ITransport.h"
#include "server/CommandQueue.h"
#include "server/LinkSimulator.h"
#include "server/NotificationQueue.h"
#include "shared/netcode/codec/ZanterMessageGroupIds.h"
#include "shared/netcode/crypto/AesGcmBlockCypher.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"

#include <optional>

namespace Zanter::Server {

struct ServerIdentity;

/// One client, as the server sees it. Incoming messages are only stored here; the match reads them in its next step and
/// replies then.
class Player {
public:
  /// Connection objects that all players share.
  struct Connection {
    ITransport& m_transport;
    LinkSimulator& m_sending;
    ZanterPacketWriter& m_writer;
    ZanterPacketReader& m_reader;
  };
  Player(Connection connection, PeerId id, double now) : m_joined(now), m_connection(connection), m_id(id) {}

  /// The transport's id of the client. It is also the network id of the client's pawn.
  PeerId Id() const { return m_id; }
  void SetId(PeerId id) { m_id = id; }

  // Sending

  /// Sends the first message to the client. All later ones are encrypted, unless `identity` is null.
  void Challenge(const ServerIdentity* identity);
  void Send(ZanterMessageGroupIds id, ZanterMessageData& message, Delivery delivery);
  void Send(ZanterMessageGroupIds id, ZanterPacketWriter& packet, Delivery delivery);
  void Send(ZanterMessageGroupIds id, Bytes bytes, Delivery delivery);

  // What the client has sent

  /// Returns false if the message can't be read, or if no shared key can be derived from it.
  bool ReadAuthentication(Bytes message);
  /// Reads a message. Ignores messages that don't belong in a match. `tick` is the server's.
  void ReadFrame(const NetEvent& frame, int32_t tick);

  ClientAuthenticationMessageData m_authentication;
  bool m_hasAuthenticated = false;
  std::optional<std::string> m_version;  // null until the client sends it; only then does the client take part
  bool m_hasLoaded = false;
  std::vector<PingMessageData> m_pings;  // waiting for a reply
  PingMessageData m_lastPing;            // from the client's latest commands; returned with the next snapshot
  CommandQueue m_commands;

  // Progress of the match for this client

  const double m_joined;      // time of the connection
  size_t m_nextMessage = 0;   // index in GameServer::s_messages
  bool m_isWatching = false;  // receives snapshots
  int m_snapshots = 0;        // number of snapshots sent
  NotificationQueue m_notifications;
  bool m_flipsBits = false;  // a simulated fault (see Faults.h): sends encrypted packets with a wrong bit

private:
  Bytes Decrypt(Bytes packet);

  Connection m_connection;
  PeerId m_id;
  std::optional<KeyPair> m_exchangeKeys;
  uint32_t m_ivFixedPart = 0;
  std::optional<AesGcmBlockCypher> m_cypher;
  Buffer m_frame, m_encrypted, m_decrypted;

  // Reused for all messages, as ControlInputMessageData requires.
  ControlInputMessageData m_inputs;
  uint32_t m_lastInputSequence = 0;      // sequence numbers wrap around
  bool m_hasSentInvalidMessage = false;  // only the first one is logged, as there can be thousands a second
};

}  // namespace Zanter::Server
