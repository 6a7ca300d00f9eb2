#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The number of players who are connected before the match, and who are expected. This is the server's first message
/// after it has accepted the client.
struct ServerConnectionsUpdatedMessageData final : Message<ServerConnectionsUpdatedMessageData> {
  int32_t m_currentConnectionsCount = 0;
  int32_t m_expectedConnectionsCount = 0;
  int32_t m_serverPort = 0;
  std::string m_buildVersion = "NULL";
  std::string m_sessionId;

  void CopyTo(ServerConnectionsUpdatedMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeInt(m_currentConnectionsCount);
    packet.SerializeInt(m_expectedConnectionsCount);
    packet.SerializeInt(m_serverPort);
    packet.SerializeString(m_buildVersion);
    packet.SerializeString(m_sessionId);
  }
};

}  // namespace Zanter
