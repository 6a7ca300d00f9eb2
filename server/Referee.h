#pragma once
#include "server/Areas.h"
#include "server/Lineup.h"
#include "server/Zone.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/match/data/KillNotification.h"
#include "shared/netcode/messages/match/MatchEndDominationMessageData.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"

namespace Zanter::Server {

class ArenaPlan;

/// Sees who stands in which control zone, and keeps the score.
class Referee {
public:
  Referee(const ArenaPlan& arena, const Lineup& lineup);

  /// Writes everybody down, with no score.
  void Begin();
  /// Who stands where, but for the dead. Nothing else happens to the zones before the fight.
  void Watch(const RespawnMessageData& dead = {});
  /// A moment of the fight.
  void Play(float seconds);
  /// Returns what it was worth. Who has died without a killer is his own.
  KillNotification CountKill(const SpawnInfoMessageData& killer, const SpawnInfoMessageData& victim);

  const std::vector<Zone>& Zones() const { return m_zones; }
  std::vector<Zone>& Zones() { return m_zones; }
  /// Of the best team.
  int32_t BestScore() const;
  /// By team: "12 : 30 : 7".
  std::string ScoresAsText() const { return m_token.m_Scoreboard.ToText(); }
  /// All teams with the best score have won.
  MatchEndDominationMessageData Result(float elapsedTime) const;

  GameModeDominationStateToken m_token;  // what clients hear of all that

private:
  void Reward(Zone& zone, uint8_t loser);
  void Pay(Zone& zone);
  int32_t BonusFor(uint8_t team, bool isOn, const std::vector<int32_t>& bonuses) const;
  void AddPoints(uint8_t team, ScoreTypes source, int32_t points);
  void AddScore(const SpawnInfoMessageData& pawn, ScoreTypes type, int32_t points);

  const Lineup& m_lineup;
  const GameScoringOptions& m_scoring;
  std::vector<Zone> m_zones;
  Areas m_areas;                                   // of the zones
  std::vector<ColliderId> m_areaIds;               // in the order of the zones
  std::vector<std::vector<float>> m_holdingTimes;  // seconds, by team and how many zones it held
};

}  // namespace Zanter::Server
