#pragma once
#include "shared/match/data/ZoneStates.h"
#include "shared/netcode/replication/NetworkedState.h"

namespace Zanter {

/// State of a control zone: its owner, the team that is capturing it, and the points that it has given.
struct ControlZoneMessageData final : NetworkedState<ControlZoneMessageData> {
  static constexpr CompressorInt m_TeamIndexCompressor{-1, 50}, m_ScoreCompressor{-1024, 1024};
  static constexpr CompressorFloat m_CaptureProgressCompressor{0, 1, 0.001f};

  ZoneStates m_CurrentState = ZoneStates::Free;
  uint8_t m_TeamOwner = 0, m_CapturingTeam = 0;
  int32_t m_NumberOfPlayers = 0;
  bool m_ZoneIsCaptured = false;
  float m_ZoneCaptureProgress = 0;  // 0 to 1
  int32_t m_TotalScoreGivenOnZoneTick = 0, m_TotalScoreGivenOnZoneCapture = 0, m_TotalScoreGivenOnZoneLoss = 0;
  float m_ZoneTickProgress = 0;  // 0 to 1

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeEnum(m_CurrentState);
    packet.SerializeByte(m_TeamOwner);
    packet.SerializeByte(m_CapturingTeam);
    packet.SerializeInt(m_NumberOfPlayers, m_TeamIndexCompressor);
    packet.SerializeBool(m_ZoneIsCaptured);
    packet.SerializeFloat(m_ZoneCaptureProgress, m_CaptureProgressCompressor);
    packet.SerializeInts(m_ScoreCompressor, m_TotalScoreGivenOnZoneTick, m_TotalScoreGivenOnZoneCapture,
                         m_TotalScoreGivenOnZoneLoss);
    packet.SerializeFloat(m_ZoneTickProgress, m_CaptureProgressCompressor);
  }
};

}  // namespace Zanter
