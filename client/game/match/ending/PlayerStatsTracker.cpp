#include "client/game/match/ending/PlayerStatsTracker.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "engine/content/Content.h"
#include "engine/world/World.h"
#include "shared/netcode/messages/match/MatchEndMessageData.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

using MatchOutcome = PlayerStatsTracker::MatchOutcome;
using StatsData = PlayerSlot::StatsData;

/// Returns the argument that corresponds to the outcome.
template <class T> T& ByOutcome(MatchOutcome outcome, T& win, T& secondPlace, T& lost, T& draw) {
  return *std::array{&win, &secondPlace, &lost, &draw}.at(size_t(outcome));
}

}  // namespace

void PlayerStatsTracker::Initialize() {
  m_hub.Add<&PlayerStatsTracker::OnTeamListWinsGame>(EventsContainer::Gameplay::TeamListWinsGame, this);
  Ref<Progression::ProgressionConfiguration> configuration;
  if (!TryGetProgressionConfiguration(*GetWorld().Get<Content>(), configuration)) return;
  m_calculator.Initialize(*configuration);
  m_unlockTracker.Initialize(m_calculator);
}

void PlayerStatsTracker::Shutdown() {
  m_hub.Clear();
  m_unlockTracker.Shutdown();
}

bool PlayerStatsTracker::TryGetProgressionConfiguration(Content& content,
                                                        Ref<Progression::ProgressionConfiguration>& configuration) {
  const bool isThere = content.Has(ProgressionConfigurationPath);
  configuration = isThere ? content.Load<Progression::ProgressionConfiguration>(ProgressionConfigurationPath) : nullptr;
  if (configuration && configuration->IsUsable()) return true;
  configuration = nullptr;
  Logs::LogError(Logs::Cat::GAMEPLAY, "Cannot load progression configuration at {0}", ProgressionConfigurationPath);
  return false;
}

MatchOutcome PlayerStatsTracker::GetMatchOutcome(const std::vector<uint8_t>& winners, uint8_t team,
                                                 const GameModeScoreboard& scores) {
  if (!std::ranges::count(winners, team)) {
    return scores.IsSecondPlace(team) ? MatchOutcome::SecondPlace : MatchOutcome::Lost;
  }
  const auto isOther = [&](uint8_t winner) { return winner != team && winner != MatchEndMessageData::INVALID_TEAM_ID; };
  return std::ranges::any_of(winners, isOther) ? MatchOutcome::Draw : MatchOutcome::Win;
}

int32_t PlayerStatsTracker::GetAwardPointsIfAvailable(const std::optional<Progression::Reward>& reward) const {
  return reward && std::ranges::count(m_LastWonRewards, &*reward) ? reward->m_Points : 0;
}

// End of a match

void PlayerStatsTracker::OnTeamListWinsGame(const std::vector<uint8_t>& winners) {
  const GameManager* match = GetWorld().Get<GameManager>();
  const uint8_t team = match && match->GameMode() ? match->CompetingTeam() : GameModeScoreboard::NoTeam;
  if (team == GameModeScoreboard::NoTeam || GameManager::IsSinglePlayerGameMode()) return;

  const GameModeScoreboard& scores = match->GameMode()->Scoreboard();
  const PawnProto* pawn = match->LocalPawnProto();
  const uint32_t id = pawn->NetworkID();
  MatchResult result{.m_outcome = GetMatchOutcome(winners, team, scores),
                     .m_weaponClass = pawn->Descriptor().m_PawnWeaponClass,
                     .m_sessionId = GetWorld().Get<ZanterNetworkManager>()->m_SessionId};
  int32_t captures = 0;
  result.m_hasMostKills =
      scores.IsHighestScoreForType(team, id, ScoreTypes::Kills, result.m_kills) && result.m_kills > 0;
  result.m_hasFewestDeaths = scores.IsLowestScoreForType(team, id, ScoreTypes::Deaths, result.m_deaths);
  result.m_hasMostCaptures = scores.IsHighestScoreForType(team, id, ScoreTypes::Captures, captures) && captures > 0;
  RecordMatchResults(result);
}

void PlayerStatsTracker::RecordMatchResults(const MatchResult& result) {
  RecordStats(result);
  UpdateProgression([&](int64_t points) { return GetIncrementedTrophyPoints(points, result); });
  m_LastMatchOutcome = result.m_outcome;
  m_LastMatchProcessed = result.m_sessionId;
}

void PlayerStatsTracker::RecordStats(const MatchResult& result) {
  PlayerSlotModule* slots = m_online.PlayerSlotModule();
  if (!slots) return;
  StatsData& stats = slots->Stats();
  IncrementMatchOutcome(stats, result);
  StatsData::Add(stats.m_KillsPerWeaponClass[result.m_weaponClass], result.m_kills);
  StatsData::Add(stats.m_DeathsPerWeaponClass[result.m_weaponClass], result.m_deaths);
  UpdateCumulativeTrophyPoints(stats);
  slots->Save(SlotName::Stats);
}

void PlayerStatsTracker::IncrementMatchOutcome(StatsData& stats, const MatchResult& result) const {
  StatsData::Counts& counts =
      ByOutcome(result.m_outcome, stats.m_VictoriesPerWeaponClass, stats.m_SecondPlacePerWeaponClass,
                stats.m_DefeatsPerWeaponClass, stats.m_DrawsPerWeaponClass);
  StatsData::Add(counts[result.m_weaponClass], 1);
  StatsData::Add(stats.m_MatchesPlayedPerWeaponClass[result.m_weaponClass], 1);

  const bool hasWon = result.m_outcome == MatchOutcome::Win || result.m_outcome == MatchOutcome::Draw;
  if (hasWon != (stats.m_WinningStreak > 0)) stats.m_WinningStreak = 0;
  StatsData::Add(stats.m_WinningStreak, hasWon ? 1 : -1);
  if (m_unlockTracker.HasUnlockedAllCharacters()) StatsData::Add(stats.m_MatchesPlayedSinceAllCharacterUnlock, 1);
}

/// Adds the rewards of the previous match. These counters have always been one match late, and the stored statistics
/// rely on that.
void PlayerStatsTracker::UpdateCumulativeTrophyPoints(StatsData& stats) const {
  const Progression::ProgressionConfiguration* rewards = m_calculator.ProgressionConfiguration();
  if (!rewards) return;
  const auto add = [this](int64_t& sum, const auto&... each) {
    (StatsData::Add(sum, GetAwardPointsIfAvailable(each)), ...);
  };
  add(stats.m_CumulativeLeastDeathTrophyPoints, rewards->m_LeastAmountOfDeaths);
  add(stats.m_CumulativeMostKillTrophyPoints, rewards->m_MostKills);
  add(stats.m_CumulativeMostCaptureTrophyPoints, rewards->m_MostCapture);
  add(stats.m_CumulativeMatchTrophyPoints, rewards->m_Victory, rewards->m_SecondPlace, rewards->m_Draw,
      rewards->m_Loss);
}

int64_t PlayerStatsTracker::GetIncrementedTrophyPoints(int64_t currentPoints, const MatchResult& result) {
  const Progression::ProgressionConfiguration& rewards = *m_calculator.ProgressionConfiguration();
  m_LastWonRewards.clear();
  const auto win = [this](const std::optional<Progression::Reward>& reward) {
    if (reward) m_LastWonRewards.push_back(&*reward);
  };
  win(ByOutcome(result.m_outcome, rewards.m_Victory, rewards.m_SecondPlace, rewards.m_Loss, rewards.m_Draw));
  if (result.m_hasMostKills) win(rewards.m_MostKills);
  if (result.m_hasFewestDeaths) win(rewards.m_LeastAmountOfDeaths);
  if (result.m_hasMostCaptures) win(rewards.m_MostCapture);
  return m_calculator.IncrementTrophyPoints(currentPoints, m_LastWonRewards);
}

// Trophy points

void PlayerStatsTracker::AddTrophyPoints(int64_t delta) {
  UpdateProgression([&](int64_t points) {
    return points + std::clamp(delta, -points, m_calculator.GetMaxNumberOfTrophyPoints() - points);
  });
}

void PlayerStatsTracker::AddTier(int32_t count) {
  UpdateProgression([&](int64_t points) {
    for (int32_t i = 0; i < count; ++i) points = m_calculator.GetNextTrophyPointsMilestone(points);
    for (int32_t i = 0; i > count; --i) points = m_calculator.GetPreviousTrophyPointsMilestone(points);
    return points;
  });
}

void PlayerStatsTracker::UpdateProgression(const Callback<int64_t(int64_t)>& change) {
  if (!m_calculator.ProgressionConfiguration()) return;  // the error was already logged at the start
  PlayerSlotModule* slots = m_online.PlayerSlotModule();
  if (!slots) return Logs::LogError(Logs::Cat::GAMEPLAY, "Missing Progression");

  PlayerSlot::ProgressionData& progression = slots->Progression();
  const int64_t previous = std::max<int64_t>(progression.m_CurrentTrophyPoints, 0), total = change(previous);
  const Progression::ProgressionStep& step = *m_calculator.GetProgressionStep(total);
  progression.m_PreviousTrophyPoints = previous;
  progression.m_CurrentTrophyPoints = total;
  progression.m_CurrentLadder = step.m_LadderIndex;
  progression.m_CurrentLevel = step.m_Level;
  progression.m_CurrentTier = step.m_Tier;
  slots->Save(SlotName::Progression);
  m_unlockTracker.UpdateUnlocks(previous, total);
  ProgressionUpdated.Raise({step.m_LadderIndex, m_calculator.GetProgressionStep(previous)->m_Level, step.m_Level,
                            m_calculator.GetLevelCompletion(previous), m_calculator.GetLevelCompletion(total), total});
}

}  // namespace Zanter
