#include "server/Referee.h"

#include "server/ArenaPlan.h"

#include <algorithm>

namespace Zanter::Server {

Referee::Referee(const ArenaPlan& arena, const Lineup& lineup) : m_lineup(lineup), m_scoring(arena.Scoring()) {
  for (const Ref<ControlZone>& zone : arena.Zones()) {
    m_zones.emplace_back(*zone);
    m_volumeIds.push_back(m_volumes.Add(zone->GetNode()));
  }
}

void Referee::Begin() {
  m_token.Initialize(m_lineup.Teams(), GameModeDominationStateToken::ManagedTypes);
  for (const auto& pawn : m_lineup.Seated()) m_token.RegisterForScore(pawn->m_networkId, pawn->m_team);
  m_holdingTimes.assign(size_t(m_lineup.Teams()), std::vector<float>(m_zones.size() + 1));
}

void Referee::UpdateOccupants(const RespawnMessageData& dead) {
  for (Zone& zone : m_zones) zone.m_inside.clear();
  for (const auto& pawn : m_lineup.Seated()) {
    if (dead.Find(pawn->m_networkId)) continue;
    const std::vector<ColliderId>& volumes = m_volumes.Containing(pawn->m_position);
    for (size_t i = 0; i < m_zones.size(); ++i) {
      const bool isInside = m_zones[i].Rules().IsActivated() && std::ranges::count(volumes, m_volumeIds[i]);
      if (isInside) m_zones[i].m_inside.push_back(pawn.get());
    }
  }
}

void Referee::Tick(float seconds) {
  for (Zone& zone : m_zones) {
    const uint8_t owner = zone.Owner();
    zone.Tick(seconds);
    if (zone.Owner() != owner) RewardCapture(zone, owner);
    if (zone.IsScoreTickDue(seconds)) RewardOwner(zone);
  }
  for (size_t team = 0; team < m_holdingTimes.size(); ++team) {
    m_holdingTimes[team][size_t(std::ranges::count(m_zones, team, &Zone::Owner))] += seconds;
  }
}

int32_t Referee::BestScore() const {
  return m_token.m_Scoreboard.GetTeamScore(m_token.m_Scoreboard.GetLeadingTeamId());
}

MatchEndDominationMessageData Referee::Result(float elapsedTime) const {
  MatchEndDominationMessageData result;
  auto winner = result.m_WinningTeams.begin();
  for (uint8_t team = 0; team < m_lineup.Teams(); ++team) {
    if (m_token.m_Scoreboard.GetTeamScore(team) == BestScore()) *winner++ = team;
  }
  result.m_ElapsedTime = elapsedTime;
  result.m_TimePerNumberOfControlZonesCaptured = m_holdingTimes;
  return result;
}

// Scores

/// Counts the points for a capture: for the new owner, the skaters in the zone, and the team that has lost it.
void Referee::RewardCapture(Zone& zone, uint8_t loser) {
  AddPoints(zone.Owner(), ScoreTypes::CaptureScore, m_scoring.m_PointsOnCapture);
  zone.State().m_TotalScoreGivenOnZoneCapture += m_scoring.m_PointsOnCapture;
  for (const SpawnInfoMessageData* pawn : zone.m_inside) {
    AddScore(*pawn, ScoreTypes::Captures, 1);
    AddScore(*pawn, ScoreTypes::CaptureScore, m_scoring.m_PersonalScorePerCapture);
    AddScore(*pawn, ScoreTypes::TotalScore, m_scoring.m_PersonalScorePerCapture);
  }
  if (loser == Zone::Nobody) return;
  AddPoints(loser, ScoreTypes::CaptureScore, m_scoring.m_PointsOnLoss);
  zone.State().m_TotalScoreGivenOnZoneLoss += m_scoring.m_PointsOnLoss;
}

void Referee::RewardOwner(Zone& zone) {
  const bool isPaid = zone.Rules().m_ZoneEffect == ControlZone::Effects::AddScore &&
                      m_scoring.m_ControlZoneTriggersTickEffectState.IsActiveIn(zone.State().m_CurrentState);
  if (!isPaid) return;
  const int32_t points =
      m_scoring.m_BasePointsControlZone + BonusFor(zone.Owner(), m_scoring.m_BonusPerZoneTickPerControlledZoneToggle,
                                                   m_scoring.m_BonusPerZoneTickPerControlledZone);
  AddPoints(zone.Owner(), ScoreTypes::Passive, points);
  zone.State().m_TotalScoreGivenOnZoneTick += points;
}

KillNotification Referee::CountKill(const SpawnInfoMessageData& killer, const SpawnInfoMessageData& victim) {
  KillNotification kill;
  kill.m_KillerId = killer.m_networkId;
  kill.m_TargetId = victim.m_networkId;
  kill.m_PersonalPointsOnDeath = m_scoring.m_PersonalScorePerDeath;
  AddScore(victim, ScoreTypes::Deaths, 1);
  AddScore(victim, ScoreTypes::TotalScore, kill.m_PersonalPointsOnDeath);
  if (&killer == &victim) return kill;

  const bool isFriendlyFire = killer.m_team == victim.m_team;
  const int32_t factor = isFriendlyFire ? m_scoring.m_FriendlyFirePointMultiplier : 1;
  const int32_t bonus =
      BonusFor(killer.m_team, m_scoring.m_BonusPerKillPerCaptureZoneToggle, m_scoring.m_BonusPerKillPerControlledZone);
  kill.m_Points = factor * (m_scoring.m_BasePointsOnKill + bonus);
  kill.m_PersonalPointsOnKill = factor * m_scoring.m_PersonalScorePerKill;
  AddPoints(killer.m_team, ScoreTypes::KillScore, kill.m_Points);
  AddScore(killer, ScoreTypes::Kills, isFriendlyFire ? 0 : 1);
  AddScore(killer, ScoreTypes::KillScore, kill.m_PersonalPointsOnKill);
  AddScore(killer, ScoreTypes::TotalScore, kill.m_PersonalPointsOnKill);
  return kill;
}

/// Returns the bonus for a team that holds several zones.
int32_t Referee::BonusFor(uint8_t team, bool isOn, const std::vector<int32_t>& bonuses) const {
  const auto counts = [&](const Zone& zone) {
    return zone.Owner() == team && m_scoring.m_MultipleZoneBonusConsideredState.IsActiveIn(zone.State().m_CurrentState);
  };
  const size_t zones = std::min(size_t(std::ranges::count_if(m_zones, counts)), bonuses.size());
  return isOn && zones > 0 ? bonuses[zones - 1] : 0;
}

/// Adds points to the team's total and to its score from this source.
void Referee::AddPoints(uint8_t team, ScoreTypes source, int32_t points) {
  TeamScoreboard* scores = m_token.m_Scoreboard.FindTeam(team);
  if (!scores) return;
  for (const ScoreTypes type : {ScoreTypes::TotalScore, source}) {
    scores->SetTeamScore(type, scores->GetTeamScore(type) + points);
  }
}

void Referee::AddScore(const SpawnInfoMessageData& pawn, ScoreTypes type, int32_t points) {
  if (PlayerScoreboard* scores = ScoresOf(pawn)) scores->SetScore(type, scores->GetScore(type) + points);
}

PlayerScoreboard* Referee::ScoresOf(const SpawnInfoMessageData& pawn) {
  TeamScoreboard* team = m_token.m_Scoreboard.FindTeam(pawn.m_team);
  return team ? team->FindPawn(pawn.m_networkId) : nullptr;
}

void Referee::KeepScoresOf(const SpawnInfoMessageData& player) {
  if (const PlayerScoreboard* scores = ScoresOf(player)) m_keptScores.insert_or_assign(player.m_profileID, *scores);
}

void Referee::RestoreScoresOf(const SpawnInfoMessageData& player) {
  PlayerScoreboard* scores = ScoresOf(player);
  if (!scores) return;
  constexpr auto& types = GameModeDominationStateToken::ManagedTypes;
  const auto kept = m_keptScores.find(player.m_profileID);
  const PlayerScoreboard own = kept == m_keptScores.end() ? PlayerScoreboard(player.m_networkId, types) : kept->second;
  for (const ManagedScoreType& managed : types) scores->SetScore(managed.m_type, own.GetScore(managed.m_type));
}

}  // namespace Zanter::Server
