#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The server's response to a client that wants to connect.
struct ConnectionResultToken final : Message<ConnectionResultToken> {
  bool m_isRematch = false, m_succeeded = false;
  std::string m_resultMessage, m_serverbuildversion, m_qorserviceProfileID;
  std::string m_serverPort;
  int32_t m_resultCode = 0, m_resultReason = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBools(m_isRematch, m_succeeded);
    packet.SerializeString(m_resultMessage);
    packet.SerializeString(m_serverbuildversion);
    packet.SerializeString(m_qorserviceProfileID);
    packet.SerializeString(m_serverPort);
    packet.SerializeInt(m_resultCode);
    packet.SerializeInt(m_resultReason);
  }
};

}  // namespace Zanter
