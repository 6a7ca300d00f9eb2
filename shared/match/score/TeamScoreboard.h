#pragma once
#include "shared/match/score/PlayerScoreboard.h"

namespace Zanter {

/// Scores of one team, and of each of its pawns.
class TeamScoreboard {
public:
  explicit TeamScoreboard(uint8_t teamId) : m_TeamId(teamId) { m_TeamScores.Set(ScoreTypes::TotalScore, 0); }

  uint8_t TeamId() const { return m_TeamId; }
  int32_t TotalScore() const { return GetTeamScore(ScoreTypes::TotalScore); }
  int32_t GetTeamScore(ScoreTypes type) const;
  int32_t GetScore(uint32_t pawnNetworkId, ScoreTypes type) const;
  std::vector<uint32_t> GetPlayers() const;
  const std::vector<PlayerScoreboard>& PlayerScoreboards() const { return m_PlayerScoreboards; }

  void AddPawn(uint32_t pawnNetworkId, ManagedScoreTypes types);
  void RemovePawn(uint32_t pawnNetworkId);
  void SendInternalScoreTypes(bool send);
  // Used by the server, which counts the scores.
  void SetTeamScore(ScoreTypes type, int32_t value) { m_TeamScores.Set(type, value); }
  PlayerScoreboard* FindPawn(uint32_t pawnNetworkId);
  const PlayerScoreboard* FindPawn(uint32_t pawnNetworkId) const;

  void Serialize(ZanterPacketWriter& packet) const;
  void Serialize(ZanterPacketReader& packet);
  /// Copies the scores that differ, and fires an event of the hub for each. Pawns missing in the source keep their
  /// scores.
  void SyncScores(const TeamScoreboard& source);

private:
  uint8_t m_TeamId;
  ScoreList m_TeamScores;
  std::vector<PlayerScoreboard> m_PlayerScoreboards;  // in the order in which they were added
};

}  // namespace Zanter
