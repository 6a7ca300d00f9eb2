#pragma once
#include "shared/match/data/GameStartConfig.h"
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The player's choices for the next match.
struct GameStartConfigMessageData final : Message<GameStartConfigMessageData> {
  GameStartConfig m_config;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeByte(m_config.m_playerTeam);
    packet.SerializeString(m_config.m_playerName);
    packet.SerializeInt(m_config.m_playerFans);
    packet.SerializeByte(m_config.m_behaviorType);
    packet.SerializeString(m_config.m_profileId);
  }
};

}  // namespace Zanter
