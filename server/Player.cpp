#include "server/Player.h"

#include "server/ServerIdentity.h"
#include "shared/netcode/messages/session/ServerAuthenticationMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"

namespace Zanter::Server {
namespace {

using enum ZanterMessageGroupIds;

/// Client and server encrypt with the same key, so their packet counters must never have the same value.
constexpr uint64_t FirstCount = uint64_t(1) << 40;
constexpr size_t MaxPings = 16;  // limit between two steps
/// A frame is ignored if its sequence number is lower than the last one by less than this: it is late. A larger
/// difference means that the last sequence number was wrong, so the frame is accepted.
constexpr uint32_t MaxReordering = 64;

}  // namespace

void Player::Challenge(const ServerIdentity* identity) {
  ServerAuthenticationMessageData challenge;
  if (identity) {
    m_exchangeKeys = NewExchangeKeys();
    m_ivFixedPart = identity->m_ivFixedPart;
    challenge.m_dhPublicKeyBytes = m_exchangeKeys.value().m_public;
    challenge.m_dhPublicKeySignatureBytes =
        SignRsa(identity->m_signingKeys.m_private, challenge.m_dhPublicKeyBytes).value();
  }
  challenge.Write(m_frame, m_connection.m_writer);
  m_connection.m_transport.Challenge(m_id, m_frame);
}

bool Player::ReadAuthentication(Bytes message) {
  if (!m_authentication.Read(message, m_connection.m_reader)) return false;
  m_hasAuthenticated = true;
  if (!m_exchangeKeys) return true;
  const auto key = DeriveSharedSecret(m_exchangeKeys->m_private, m_authentication.m_dhPublicKeyBytes);
  return key && m_cypher.emplace().Init(*key, m_ivFixedPart, FirstCount - 1).IsSuccess();
}

void Player::Send(ZanterMessageGroupIds id, ZanterMessageData& message, Delivery delivery) {
  m_connection.m_writer.Clear();
  message.Serialize(m_connection.m_writer);
  Send(id, m_connection.m_writer, delivery);
}

void Player::Send(ZanterMessageGroupIds id, ZanterPacketWriter& packet, Delivery delivery) {
  m_frame.resize(size_t(packet.RequiredSizeForNonAllocPacking()));
  m_frame.resize(size_t(packet.PackNonAlloc(m_frame)));
  Send(id, m_frame, delivery);
}

void Player::Send(ZanterMessageGroupIds id, Bytes bytes, Delivery delivery) {
  if (m_cypher) {
    if (m_cypher->Encrypt(bytes, m_encrypted).IsFailed()) return;
    if (m_flipsBits) m_encrypted.back() ^= 1;
    bytes = m_encrypted;
  }
  m_connection.m_sending.Send({.m_peer = m_id, .m_group = uint16_t(id), .m_bytes = bytes}, delivery);
}

Bytes Player::Decrypt(Bytes packet) {
  if (!m_cypher) return packet;
  if (m_cypher->Decrypt(packet, m_decrypted).IsFailed() || m_cypher->WasReplayed()) return {};
  return m_decrypted;
}

void Player::ReadFrame(const NetEvent& frame, int32_t tick) {
  const Bytes bytes = Decrypt(frame.m_bytes);
  if (bytes.empty()) return;
  const auto id = ZanterMessageGroupIds(frame.m_group);
  const auto read = [&](ZanterMessageData& message) {
    const bool isRead = message.Read(bytes, m_connection.m_reader);
    if (!isRead && !std::exchange(m_hasSentInvalidMessage, true)) {
      Logs::LogWarning(Logs::Cat::NETWORK, "Dropped {0} of client {1}: it can't be read. Later ones aren't logged.", id,
                       m_id);
    }
    return isRead;
  };
  switch (id) {
    case ALL_PING:
      if (PingMessageData ping; m_pings.size() < MaxPings && read(ping)) m_pings.push_back(ping);
      break;
    case ALL_VERSION_INFO:
      if (VersionMessageData version; read(version)) m_version = version.m_Version;
      break;
    case C2S_MATCH_LOADED_CLIENT_READY: m_hasLoaded = true; break;
    case C2S_CONTROLLER_INPUTS:
      if (m_lastInputSequence - frame.m_sequence < MaxReordering || !read(m_inputs)) break;
      m_lastInputSequence = frame.m_sequence;
      m_commands.Store(m_inputs, tick);
      if (m_inputs.m_PingFromClient.IsValid()) m_lastPing = m_inputs.m_PingFromClient;
      break;
    default: break;  // ignored: chat, votes, rewards and the requests of debug tools
  }
}

}  // namespace Zanter::Server
