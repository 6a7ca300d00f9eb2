#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The rules of the game mode that the server uses.
struct GameModeMatchInfoMessageData final : Message<GameModeMatchInfoMessageData> {
  float m_GameDuration = 180, m_WarmupDuration = 10;  // seconds
  bool m_GameEndsOnTimer = true;
  bool m_GameWonOnScoreReached = true;
  uint32_t m_ScoreToWin = 5;
  bool m_IsFriendlyFireOn = false;
  float m_FriendlyFireDamageMultiplier = 1;
  int32_t m_NumberOfTeams = 3;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeFloat(m_GameDuration);
    packet.SerializeFloat(m_WarmupDuration);
    packet.SerializeBools(m_GameEndsOnTimer, m_GameWonOnScoreReached);
    packet.SerializeUInt(m_ScoreToWin);
    packet.SerializeBool(m_IsFriendlyFireOn);
    packet.SerializeFloat(m_FriendlyFireDamageMultiplier);
    packet.SerializeInt(m_NumberOfTeams, {0, 355});
  }
};

}  // namespace Zanter
