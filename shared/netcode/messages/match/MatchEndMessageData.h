#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The winning teams of a match. Game modes with more results derive from it.
struct MatchEndMessageData : Message<MatchEndMessageData> {
  static constexpr int MAX_TEAM_SIZE = 254;
  static constexpr uint8_t INVALID_TEAM_ID = 255;

  Buffer m_WinningTeams = Buffer(MAX_TEAM_SIZE, INVALID_TEAM_ID);
  float m_ElapsedTime = 0;  // seconds

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBytes(m_WinningTeams);
    packet.SerializeFloat(m_ElapsedTime);
  }
};

}  // namespace Zanter
