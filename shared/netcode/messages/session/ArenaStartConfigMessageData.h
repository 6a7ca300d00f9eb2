#pragma once
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {

/// Arena, rules and participants of the match. It contains a spawn record for each player and bot.
struct ArenaStartConfigMessageData final : Message<ArenaStartConfigMessageData> {
  ArenaStartConfig m_config;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeString(m_config.m_arenaSceneName);
    packet.SerializeEnumByte(m_config.m_gameMode);
    packet.SerializeEnumByte(m_config.m_gametype);
    packet.SerializeBools(m_config.m_allowDropIn, m_config.m_displayCutscenes, m_config.m_skipEntranceCutscene,
                          m_config.m_lanConnectToTwitch, m_config.m_UseNetworkDebugData);

    auto& spawnInfos = m_config.m_playerSpawnInfos;
    auto count = uint8_t(spawnInfos.size());
    packet.SerializeByte(count);
    if (!Packet::IsWriter) spawnInfos.clear();  // not reused, because other code may still hold the old records
    for (size_t i = 0; i < count && !packet.HasOverrun(); ++i) {
      if (!Packet::IsWriter) spawnInfos.push_back(std::make_shared<SpawnInfoMessageData>());
      spawnInfos[i]->SerializeInternal(packet);
    }
  }
};

}  // namespace Zanter
