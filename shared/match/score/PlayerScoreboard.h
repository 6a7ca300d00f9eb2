#pragma once
#include "shared/match/score/ScoreList.h"

namespace Zanter {

/// What one pawn has scored.
class PlayerScoreboard {
public:
  using ScoreTypes = Zanter::ScoreTypes;

  /// All scores of the game mode begin at 0.
  PlayerScoreboard(uint32_t pawnNetworkId, ManagedScoreTypes types);

  uint32_t PawnNetworkId() const { return m_PawnNetworkId; }
  int32_t GetScore(ScoreTypes type) const;
  /// For the server, which counts.
  void SetScore(ScoreTypes type, int32_t value) { m_Scores.Set(type, value); }

  void Serialize(ZanterPacketWriter& packet) const;
  void Serialize(ZanterPacketReader& packet) { m_Scores.Read(packet); }
  /// Takes over what differs, and tells the hub of each value.
  void SyncScores(const PlayerScoreboard& source);

  /// The text over a column of scores; TEVRA_NONE for a kind that has no column.
  static int32_t GetScoreTypeLocalizationKey(ScoreTypes type);

  bool SendInternalScoreTypes = true;

private:
  uint32_t m_PawnNetworkId;
  ManagedScoreTypes m_types;
  ScoreList m_Scores;
};

}  // namespace Zanter
