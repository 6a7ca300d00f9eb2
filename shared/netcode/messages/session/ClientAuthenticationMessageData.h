#pragma once
#include "shared/customization/PlayerCustom.h"
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The client's response to the server's authentication request, with its public key and the player's data.
struct ClientAuthenticationMessageData final : Message<ClientAuthenticationMessageData> {
  Buffer m_dhPublicKeyBytes = {0};  // a single zero if the connection isn't encrypted
  std::string m_defineValidation;   // see Utils::Defines
  std::string m_qorserviceProfileID;
  std::string m_playerSessionID;
  bool m_isRematch = false;
  uint8_t m_playerTeam = 255;
  std::string m_playerName, m_playerSkin;
  uint8_t m_pawnDescriptorID = 255;
  int32_t m_matchesPlayed = 0;
  PlayerCustom m_playerCustom;
  PlayerPhysicalAspect m_playerPhysicalAspect;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBytes(m_dhPublicKeyBytes);
    packet.SerializeString(m_defineValidation);
    packet.SerializeString(m_qorserviceProfileID);
    packet.SerializeString(m_playerSessionID);
    packet.SerializeBool(m_isRematch);
    packet.SerializeByte(m_playerTeam);
    packet.SerializeString(m_playerName);
    packet.SerializeString(m_playerSkin);
    packet.SerializeByte(m_pawnDescriptorID);
    packet.SerializeInt(m_matchesPlayed);
    m_playerCustom.Serialize(packet);
    m_playerPhysicalAspect.Serialize(packet);
  }
};

}  // namespace Zanter
