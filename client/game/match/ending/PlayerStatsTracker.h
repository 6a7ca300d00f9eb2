#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/online/progression/UnlockTracker.h"
#include "engine/event/Event.h"

namespace Zanter {

class GameModeScoreboard;

/// Saves the results of each match in the player's save slots (PlayerSlotModule): counts the match in the Stats slot,
/// and adds the trophy points that the player has earned to the Progression slot. Main owns the only instance.
class PlayerStatsTracker : public HubSubscriber {
public:
  static constexpr std::string_view ProgressionConfigurationPath = "Progression/ProgressionConfiguration";
  /// Draw means that the player's team is one of several winners.
  enum class MatchOutcome : int32_t { Win, SecondPlace, Lost, Draw };

  /// How a match went for the player.
  struct MatchResult {
    MatchOutcome m_outcome = MatchOutcome::Lost;
    WeaponClass m_weaponClass = WeaponClass::SwordAndShield;
    int32_t m_kills = 0, m_deaths = 0;
    // Compared with the player's teammates; a tie counts. Most kills and most captures need at least one.
    bool m_hasMostKills = false, m_hasFewestDeaths = false, m_hasMostCaptures = false;
    std::string m_sessionId;
  };
  /// A change of the trophy points, for display. Completions are from 0 to 1.
  struct ProgressionChange {
    int32_t m_ladderIndex, m_previousLevel, m_level;
    float m_previousLevelCompletion, m_levelCompletion;
    int64_t m_trophyPoints;
  };

  explicit PlayerStatsTracker(OnlineManager& online) : m_online(online), m_unlockTracker(online) {}

  /// Without a progression configuration, matches are counted but earn no points.
  void Initialize();
  void Shutdown();
  /// Logs an error and returns false if the content has no usable configuration.
  static bool TryGetProgressionConfiguration(Content& content,
                                             Ref<Progression::ProgressionConfiguration>& configuration);
  /// `winners` may be padded with MatchEndMessageData::INVALID_TEAM_ID.
  static MatchOutcome GetMatchOutcome(const std::vector<uint8_t>& winners, uint8_t team,
                                      const GameModeScoreboard& scores);

  /// If its ProgressionConfiguration() is null, there is no progression and no other function may be called.
  const Progression::ProgressionCalculator& ProgressionCalculator() const { return m_calculator; }
  Zanter::UnlockTracker& UnlockTracker() { return m_unlockTracker; }
  Event<const ProgressionChange&> ProgressionUpdated;

  // The last match that was recorded since the program started

  /// The session id of that match; empty before the first one.
  const std::string& LastMatchProcessed() const { return m_LastMatchProcessed; }
  MatchOutcome LastMatchOutcome() const { return m_LastMatchOutcome; }
  /// The rewards of the configuration that the player earned in that match.
  const std::vector<const Progression::Reward*>& LastWonRewards() const { return m_LastWonRewards; }
  /// Returns the points of `reward` if it is one of the rewards that were earned, otherwise 0. Pass the field of the
  /// configuration itself, not a copy.
  int32_t GetAwardPointsIfAvailable(const std::optional<Progression::Reward>& reward) const;

  // Changes

  /// Called automatically at the end of each match except the tutorial.
  void RecordMatchResults(const MatchResult& result);
  /// The total is kept between 0 and the configured maximum.
  void AddTrophyPoints(int64_t delta);
  /// Moves the total up or down by `count` milestones.
  void AddTier(int32_t count);

private:
  void OnTeamListWinsGame(const std::vector<uint8_t>& winners);
  void RecordStats(const MatchResult& result);
  void IncrementMatchOutcome(PlayerSlot::StatsData& stats, const MatchResult& result) const;
  void UpdateCumulativeTrophyPoints(PlayerSlot::StatsData& stats) const;
  int64_t GetIncrementedTrophyPoints(int64_t currentPoints, const MatchResult& result);
  /// `change` receives the current total and returns the new one.
  void UpdateProgression(const Callback<int64_t(int64_t)>& change);

  World& GetWorld() const { return m_online.Context().m_world; }

  OnlineManager& m_online;
  HubSubscriptions m_hub;
  Progression::ProgressionCalculator m_calculator;
  Zanter::UnlockTracker m_unlockTracker;
  std::vector<const Progression::Reward*> m_LastWonRewards;
  std::string m_LastMatchProcessed;
  MatchOutcome m_LastMatchOutcome = MatchOutcome::Draw;
};

}  // namespace Zanter
