#pragma once
#include "shared/match/score/TeamScoreboard.h"

namespace Zanter {

/// All scores of a match. The server counts them. The client reads them into one scoreboard and updates a second one
/// from it, which is displayed. The comparison between the two shows which scores have changed.
class GameModeScoreboard {
public:
  static constexpr uint8_t NoTeam = 255;

  void Initialize(int teamCount, Zanter::ManagedScoreTypes types);
  /// Adds or removes teams. The other teams keep their pawns and scores.
  void Resize(int teamCount);
  uint8_t GetTeamCount() const { return uint8_t(m_Scoreboards.size()); }
  Zanter::ManagedScoreTypes ManagedScoreTypes() const { return m_ManagedScoreTypes; }

  void Register(uint32_t pawnNetworkId, uint8_t team);
  void Unregister(uint32_t pawnNetworkId, uint8_t team);
  /// Keeps the current entries, so that players who leave after the end of a match are still shown.
  void FreezeEntries() { m_AreEntriesFrozen = true; }

  // Unknown teams and pawns are logged, and have a score of 0.
  int32_t GetTeamScore(uint8_t team, ScoreTypes type = ScoreTypes::TotalScore) const;
  int32_t GetPlayerScore(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type) const;
  std::vector<uint32_t> GetTeamPlayers(uint8_t team) const;

  /// Returns the team with the highest total, the first one in case of a tie, or NoTeam if there are no teams.
  uint8_t GetLeadingTeamId() const;
  /// Returns the total scores of all teams as text, such as "3 : 0 : 1".
  std::string ToText() const;
  /// Returns the total scores of all teams in ascending order.
  std::vector<int32_t> GetOrderedScores() const;
  /// Always false if two teams share the first place.
  bool IsSecondPlace(uint8_t team) const;
  int32_t GetSecondHighestScore() const;

  /// Returns the highest score among the pawns of a team, or the lowest possible number if it has no pawns.
  int32_t GetHighestTeamScore(uint8_t team, ScoreTypes type) const;
  /// Returns the lowest score among the pawns of a team, or the highest possible number if it has no pawns.
  int32_t GetLowestTeamScore(uint8_t team, ScoreTypes type) const;
  // These also set `value` to the pawn's score.
  bool IsHighestScoreForType(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type, int32_t& value) const;
  bool IsLowestScoreForType(uint8_t team, uint32_t pawnNetworkId, ScoreTypes type, int32_t& value) const;

  void Serialize(ZanterPacketWriter& packet) const;
  void Serialize(ZanterPacketReader& packet);
  /// Copies the scores that differ, and fires an event of the hub for each. Teams missing in the source keep their
  /// scores.
  void SyncScores(const GameModeScoreboard& source);

  /// Returns null if the team doesn't exist.
  TeamScoreboard* FindTeam(uint8_t team);
  const TeamScoreboard* FindTeam(uint8_t team) const;

private:
  TeamScoreboard& AddTeam(uint8_t team);
  const TeamScoreboard* Access(uint8_t team) const;

  std::vector<TeamScoreboard> m_Scoreboards;  // sorted by id
  Zanter::ManagedScoreTypes m_ManagedScoreTypes;
  bool m_AreEntriesFrozen = false;
};

}  // namespace Zanter
