#pragma once
#include "server/Lineup.h"
#include "server/TriggerVolumes.h"
#include "server/Zone.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/match/data/KillNotification.h"
#include "shared/netcode/messages/match/MatchEndDominationMessageData.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"

#include <map>

namespace Zanter::Server {

class ArenaPlan;

/// Checks which skaters are in which control zone, and keeps the score.
class Referee {
public:
  Referee(const ArenaPlan& arena, const Lineup& lineup);

  /// Adds all players and bots to the scoreboard with a score of 0.
  void Begin();
  /// Updates which skaters are in which zone. Dead skaters are in none.
  void UpdateOccupants(const RespawnMessageData& dead = {});
  /// Advances the capture of the zones and the scores. Call it only during the fight.
  void Tick(float seconds);
  /// Counts a kill and returns it with its points. A victim who has no killer counts as their own killer.
  KillNotification CountKill(const SpawnInfoMessageData& killer, const SpawnInfoMessageData& victim);
  /// Call this before a bot replaces a player. The bot continues with a copy of the player's scores.
  void KeepScoresOf(const SpawnInfoMessageData& player);
  /// Call this when a player takes over from a bot. They get the scores that they had when they left, or 0.
  void RestoreScoresOf(const SpawnInfoMessageData& player);

  const std::vector<Zone>& Zones() const { return m_zones; }
  std::vector<Zone>& Zones() { return m_zones; }
  /// The score of the best team.
  int32_t BestScore() const;
  /// The scores of all teams: "12 : 30 : 7".
  std::string ScoresAsText() const { return m_token.m_Scoreboard.ToText(); }
  /// The result of the match. All teams with the best score have won.
  MatchEndDominationMessageData Result(float elapsedTime) const;

  GameModeDominationStateToken m_token;  // the scores and the state of the mode, as clients receive them

private:
  void RewardCapture(Zone& zone, uint8_t loser);
  void RewardOwner(Zone& zone);
  int32_t BonusFor(uint8_t team, bool isOn, const std::vector<int32_t>& bonuses) const;
  void AddPoints(uint8_t team, ScoreTypes source, int32_t points);
  void AddScore(const SpawnInfoMessageData& pawn, ScoreTypes type, int32_t points);
  /// Returns null for NPCs, which have no scores.
  PlayerScoreboard* ScoresOf(const SpawnInfoMessageData& pawn);

  const Lineup& m_lineup;
  const GameScoringOptions& m_scoring;
  std::vector<Zone> m_zones;
  TriggerVolumes m_volumes;                              // of the zones
  std::vector<ColliderId> m_volumeIds;                   // in the order of the zones
  std::vector<std::vector<float>> m_holdingTimes;        // in seconds; indexes: team, number of zones held at once
  std::map<std::string, PlayerScoreboard> m_keptScores;  // of players who have left, by profile
};

}  // namespace Zanter::Server
