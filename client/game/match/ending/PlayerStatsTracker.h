#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/online/progression/UnlockTracker.h"
#include "engine/event/Event.h"

namespace Zanter {

class GameModeScoreboard;

/// Makes the end of each match last: it counts the match in the Stats slot, and moves the player's trophy points in the
/// Progression slot by what he has earned. Main owns the only one.
class PlayerStatsTracker : public HubSubscriber {
public:
  static constexpr std::string_view ProgressionConfigurationPath = "Progression/ProgressionConfiguration";
  /// Draw: his team is one of several that have won.
  enum class MatchOutcome : int32_t { Win, SecondPlace, Lost, Draw };

  /// How a match went for the player.
  struct MatchResult {
    MatchOutcome m_outcome = MatchOutcome::Lost;
    WeaponClass m_weaponClass = WeaponClass::SwordAndShield;
    int32_t m_kills = 0, m_deaths = 0;
    // Within his team, where a tie counts. The most of something is at least one.
    bool m_hasMostKills = false, m_hasFewestDeaths = false, m_hasMostCaptures = false;
    std::string m_sessionId;
  };
  /// A change of the trophy points, as screens show it. Completions go from 0 to 1.
  struct ProgressionChange {
    int32_t m_ladderIndex, m_previousLevel, m_level;
    float m_previousLevelCompletion, m_levelCompletion;
    int64_t m_trophyPoints;
  };

  explicit PlayerStatsTracker(OnlineManager& online) : m_online(online), m_unlockTracker(online) {}

  /// Without a configuration matches are counted, but earn nothing.
  void Initialize();
  void Shutdown();
  /// False, and an error, when the content has none that can be used.
  static bool TryGetProgressionConfiguration(Content& content,
                                             Ref<Progression::ProgressionConfiguration>& configuration);
  /// The list of winners may be padded with MatchEndMessageData::INVALID_TEAM_ID.
  static MatchOutcome GetMatchOutcome(const std::vector<uint8_t>& winners, uint8_t team,
                                      const GameModeScoreboard& scores);

  /// Its configuration is none when there is no progression; ask it nothing else then.
  const Progression::ProgressionCalculator& ProgressionCalculator() const { return m_calculator; }
  Zanter::UnlockTracker& UnlockTracker() { return m_unlockTracker; }
  Event<const ProgressionChange&> ProgressionUpdated;

  // The last match that was recorded since the program began ---------------------------------------------------------

  /// Its session id; empty before the first.
  const std::string& LastMatchProcessed() const { return m_LastMatchProcessed; }
  MatchOutcome LastMatchOutcome() const { return m_LastMatchOutcome; }
  /// Those of the configuration's rewards that have counted.
  const std::vector<const Progression::Reward*>& LastWonRewards() const { return m_LastWonRewards; }
  /// The points of one of the configuration's own rewards if it is among them, else 0.
  int32_t GetAwardPointsIfAvailable(const std::optional<Progression::Reward>& reward) const;

  // Changes
  // ------------------------------------------------------------------------------------------------------------

  /// Happens by itself at the end of each match but the tutorial.
  void RecordMatchResults(const MatchResult& result);
  /// The total stays on the scale.
  void AddTrophyPoints(int64_t delta);
  /// Goes so many milestones up or down.
  void AddTier(int32_t count);

private:
  void OnTeamListWinsGame(const std::vector<uint8_t>& winners);
  void RecordStats(const MatchResult& result);
  void IncrementMatchOutcome(PlayerSlot::StatsData& stats, const MatchResult& result) const;
  void UpdateCumulativeTrophyPoints(PlayerSlot::StatsData& stats) const;
  int64_t GetIncrementedTrophyPoints(int64_t currentPoints, const MatchResult& result);
  /// `change` makes the new total of the present one.
  void UpdateProgression(const Call<int64_t(int64_t)>& change);

  World& GetWorld() const { return m_online.Surroundings().m_world; }

  OnlineManager& m_online;
  HubSubscriptions m_hub;
  Progression::ProgressionCalculator m_calculator;
  Zanter::UnlockTracker m_unlockTracker;
  std::vector<const Progression::Reward*> m_LastWonRewards;
  std::string m_LastMatchProcessed;
  MatchOutcome m_LastMatchOutcome = MatchOutcome::Draw;
};

}  // namespace Zanter
