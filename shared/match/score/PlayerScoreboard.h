#pragma once
#include "shared/match/score/ScoreList.h"

namespace Zanter {

/// Scores of one pawn.
class PlayerScoreboard {
public:
  using ScoreTypes = Zanter::ScoreTypes;

  /// Creates a score of 0 for each of the types.
  PlayerScoreboard(uint32_t pawnNetworkId, ManagedScoreTypes types);

  uint32_t PawnNetworkId() const { return m_PawnNetworkId; }
  int32_t GetScore(ScoreTypes type) const;
  /// Used by the server, which counts the scores.
  void SetScore(ScoreTypes type, int32_t value) { m_Scores.Set(type, value); }

  void Serialize(ZanterPacketWriter& packet) const;
  void Serialize(ZanterPacketReader& packet) { m_Scores.Read(packet); }
  /// Copies the scores that differ, and fires an event of the hub for each.
  void SyncScores(const PlayerScoreboard& source);

  /// Text id of the column heading for this type, or TEVRA_NONE if it has no column.
  static int32_t GetScoreTypeLocalizationKey(ScoreTypes type);

  bool SendInternalScoreTypes = true;

private:
  uint32_t m_PawnNetworkId;
  ManagedScoreTypes m_types;
  ScoreList m_Scores;
};

}  // namespace Zanter
