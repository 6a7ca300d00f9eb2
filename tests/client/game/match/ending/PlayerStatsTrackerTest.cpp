#include "client/game/match/ending/PlayerStatsTracker.h"

#include "client/game/online/matchmaking/MatchmakingUtils.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/root/ClientTypes.h"
#include "engine/type/Types.h"
#include "tests/client/game/online/StandInTest.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// With the game's own progression.
class PlayerStatsTrackerTest : public StandInTest {
protected:
  using enum PlayerStatsTracker::MatchOutcome;

  PlayerStatsTrackerTest() {
    AddClientTypes(g_types);
    m_tracker.Initialize();
    EXPECT_TRUE(SignIn());
  }
  ~PlayerStatsTrackerTest() override { m_tracker.Shutdown(); }

  PlayerSlotModule& Slots() { return *m_manager.PlayerSlotModule(); }
  void Play(PlayerStatsTracker::MatchOutcome outcome, int times = 1) {
    for (int i = 0; i < times; ++i) m_tracker.RecordMatchResults({.m_outcome = outcome});
  }
  UnlockList TakeNewUnlocks() {
    UnlockList unlocks;
    for (const UnlockData* next; m_tracker.UnlockTracker().TryGetNextUnlockData(next);) unlocks.push_back(next);
    return unlocks;
  }

  PlayerStatsTracker m_tracker{m_manager};
  UnlockTracker& m_unlocks = m_tracker.UnlockTracker();
};

TEST_F(PlayerStatsTrackerTest, MatchesMovePointsAndTheStreak) {
  const struct {
    PlayerStatsTracker::MatchResult m_match;
    int64_t m_points, m_streak, m_cumulative;
  } matches[] = {
      {{Win, WeaponClass::Archer, 4, 2, true, true, true}, 45, 1, 0},
      {{Win}, 75, 2, 30},
      {{Draw, WeaponClass::Archer, 1, 0, false, true}, 100, 3, 60},
      {{Lost}, 100, -1, 80},  // the tier holds
      {{SecondPlace}, 115, -2, 70},
      {{Lost}, 105, -3, 85},
      {{Win}, 135, 1, 75},
  };
  for (const auto& test : matches) {
    m_tracker.RecordMatchResults(test.m_match);
    EXPECT_EQ(Slots().Progression().m_CurrentTrophyPoints, test.m_points);
    EXPECT_EQ(Slots().Stats().m_WinningStreak, test.m_streak);
    EXPECT_EQ(Slots().Stats().m_CumulativeMatchTrophyPoints, test.m_cumulative);
  }
  SignOut();
  ASSERT_TRUE(SignIn());
  const PlayerSlot::StatsData& stats = Slots().Stats();
  EXPECT_THAT(
      (std::array{stats.MatchesPlayed(), stats.Victories(), stats.SecondPlaces(), stats.Draws(), stats.Defeats()}),
      ElementsAre(7, 3, 1, 1, 2));
  EXPECT_EQ(stats.m_KillsPerWeaponClass.at(WeaponClass::Archer), 5);
  EXPECT_EQ(Slots().Progression().m_CurrentTier, 2);
  EXPECT_EQ(Slots().Progression().m_PreviousTrophyPoints, 105);
}

TEST_F(PlayerStatsTrackerTest, EachLevelOpensItsClassAndIsCelebratedOnce) {
  EXPECT_TRUE(m_unlocks.CharacterUnlocked(WeaponClass::SwordAndShield));
  for (const WeaponClass next : {WeaponClass::Archer, WeaponClass::LongSword, WeaponClass::Alchemist}) {
    Play(Win, 9);
    EXPECT_FALSE(m_unlocks.CharacterUnlocked(next) || m_unlocks.HasUnlockedAllCharacters());
    EXPECT_THAT(TakeNewUnlocks(), IsEmpty());
    Play(Win);
    EXPECT_TRUE(m_unlocks.CharacterUnlocked(next));
    EXPECT_THAT(TakeNewUnlocks(), ElementsAre(m_unlocks.GetCharacterUnlockData(next)));
  }
  EXPECT_FALSE(m_unlocks.HasUnlockedEverything());
  m_tracker.AddTier(99);
  EXPECT_EQ(Slots().Progression().m_CurrentTrophyPoints, 1200);
  EXPECT_EQ(TakeNewUnlocks().size(), 1);
  EXPECT_EQ(m_unlocks.GetLatestUnlockedSkin(WeaponClass::SwordAndShield), "Night");

  PlayerStatsTracker nextStart(m_manager);
  nextStart.Initialize();
  const UnlockData* unlock;
  EXPECT_TRUE(nextStart.UnlockTracker().HasUnlockedEverything());
  EXPECT_FALSE(nextStart.UnlockTracker().TryGetNextUnlockData(unlock));
  nextStart.Shutdown();
}

TEST_F(PlayerStatsTrackerTest, ThePlaylistFollowsWhatHeHasPlayed) {
  const auto recovers = [this] { return MatchmakingUtils::ShouldLaunchRecoveryMatch(m_unlocks); };
  Play(Win, 2);
  EXPECT_TRUE(MatchmakingUtils::ShouldLaunchLearningMatch());
  Play(Win);
  EXPECT_FALSE(MatchmakingUtils::ShouldLaunchLearningMatch());
  Slots().Preferences().m_SelectedWeaponClass = WeaponClass::Archer;
  EXPECT_TRUE(MatchmakingUtils::ShouldLaunchLearningMatch());

  m_tracker.AddTrophyPoints(900);
  Play(Win, 2);
  EXPECT_TRUE(recovers());
  Play(Lost, 2);
  EXPECT_FALSE(recovers());
  Play(Lost);
  EXPECT_TRUE(recovers());
  m_tracker.AddTrophyPoints(9000);  // who has everything may lose five
  Play(Lost);
  EXPECT_FALSE(recovers());
  Play(Lost);
  EXPECT_TRUE(recovers());
}

}  // namespace
