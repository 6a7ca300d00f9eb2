#pragma once
#include "shared/match/score/TeamScoreboard.h"

namespace Zanter {

/// All scores of a match. The server counts them. The client reads them into one scoreboard and brings another up to
/// date from it, which everybody sees; so each change is told once.
class GameModeScoreboard {
public:
  static constexpr uint8_t NoTeam = 255;

  void Initialize(int teamCount, Zanter::ManagedScoreTypes types);
  /// Teams that stay keep their pawns and scores.
  void Resize(int teamCount);
  uint8_t GetTeamCount() const { return uint8_t(m_Scoreboards.size()); }
  Zanter::ManagedScoreTypes ManagedScoreTypes() const { return m_ManagedScoreTypes; }

  void Register(uint32_t pawnNetworkId, uint8_t team);
  void Unregister(uint32_t pawnNetworkId, uint8_t team);
  /// Who leaves after the end of a match is still shown.
  void FreezeEntries() { m_AreEntriesFrozen = true; }

  // Unknown teams and pawns are logged, and have a score of 0.
  int32_t GetTeamScore(uint8_t team, ScoreTypes type = ScoreTypes::TotalScore) const;
  int32_t GetPlayerScore(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type) const;
  std::vector<uint32_t> GetTeamPlayers(uint8_t team) const;

  /// The first of the best; NoTeam when there are no teams.
  uint8_t GetLeadingTeamId() const;
  /// The totals by team: "3 : 0 : 1".
  std::string ToText() const;
  /// The totals of all teams, lowest first.
  std::vector<int32_t> GetOrderedScores() const;
  /// Nobody is second when two teams lead.
  bool IsSecondPlace(uint8_t team) const;
  int32_t GetSecondHighestScore() const;

  /// Among the pawns of a team. The lowest number there is when it has none.
  int32_t GetHighestTeamScore(uint8_t team, ScoreTypes type) const;
  /// The highest number there is when it has none.
  int32_t GetLowestTeamScore(uint8_t team, ScoreTypes type) const;
  bool IsHighestScoreForType(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type, int32_t& value) const;
  bool IsLowestScoreForType(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type, int32_t& value) const;

  void Serialize(ZanterPacketWriter& packet) const;
  void Serialize(ZanterPacketReader& packet);
  /// Takes over what differs, and tells the hub of each value. What the source lacks keeps its scores.
  void SyncScores(const GameModeScoreboard& source);

  /// None when there is no such team.
  TeamScoreboard* FindTeam(uint8_t team);
  const TeamScoreboard* FindTeam(uint8_t team) const;

private:
  TeamScoreboard& AddTeam(uint8_t team);
  const TeamScoreboard* Access(uint8_t team) const;

  std::vector<TeamScoreboard> m_Scoreboards;  // by rising id
  Zanter::ManagedScoreTypes m_ManagedScoreTypes;
  bool m_AreEntriesFrozen = false;
};

}  // namespace Zanter
