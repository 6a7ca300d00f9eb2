#pragma once
#include "shared/match/score/GameModeScoreboard.h"

namespace Zanter {

/// Where a match stands, as every snapshot tells it. Game modes derive theirs and add what is their own:
///
///     struct RaceToken final : Message<RaceToken, GameModeToken> {
///       template <class Packet> void SerializeInternal(Packet& packet) {
///         if (GameModeToken::SerializeInternal(packet)) packet.SerializeInt(m_lap);
///       }
///       int32_t m_lap = 0;
///     };
class GameModeToken : public ZanterMessageData {
public:
  static constexpr CompressorFloat TimeCompressor{0, 100'000, 0.0001f};

  GameModeScoreboard m_Scoreboard;       // what everybody sees, and the server sends
  GameModeScoreboard m_LocalScoreboard;  // what was received last
  float m_Timer = 0;                     // seconds

  void Initialize(int teamCount, ManagedScoreTypes types) {
    for (GameModeScoreboard* scoreboard : Both()) scoreboard->Initialize(teamCount, types);
  }
  void Resize(int teamCount) {
    for (GameModeScoreboard* scoreboard : Both()) scoreboard->Resize(teamCount);
  }
  void RegisterForScore(uint32_t pawnNetworkId, uint8_t team) {
    for (GameModeScoreboard* scoreboard : Both()) scoreboard->Register(pawnNetworkId, team);
  }
  void UnregisterForScore(uint32_t pawnNetworkId, uint8_t team) {
    for (GameModeScoreboard* scoreboard : Both()) scoreboard->Unregister(pawnNetworkId, team);
  }
  /// Shows the received scores.
  void ApplyState() { m_Scoreboard.SyncScores(m_LocalScoreboard); }

protected:
  /// False when the snapshot tells nothing of the game mode.
  template <class Packet> bool SerializeInternal(Packet& packet) {
    bool isThere = true;
    packet.SerializeBool(isThere);
    if (!isThere) return false;
    (Packet::IsWriter ? m_Scoreboard : m_LocalScoreboard).Serialize(packet);
    packet.SerializeFloat(m_Timer, TimeCompressor);
    return true;
  }

private:
  std::array<GameModeScoreboard*, 2> Both() { return {&m_Scoreboard, &m_LocalScoreboard}; }
};

}  // namespace Zanter
