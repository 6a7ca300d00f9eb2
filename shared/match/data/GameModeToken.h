#pragma once
#include "shared/match/score/GameModeScoreboard.h"

namespace Zanter {

/// State of a match, as part of each snapshot. Each game mode derives its own token and adds its own fields:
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

  GameModeScoreboard m_Scoreboard;       // shown to players, and sent by the server
  GameModeScoreboard m_LocalScoreboard;  // last received by the client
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
  /// Copies the received scores to the displayed scoreboard.
  void ApplyState() { m_Scoreboard.SyncScores(m_LocalScoreboard); }

protected:
  /// Returns false if the snapshot contains no state of the game mode.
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
