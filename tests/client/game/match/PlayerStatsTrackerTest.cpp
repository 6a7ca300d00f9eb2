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

/// Uses the game's own progression.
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
      {{Win, WeaponClass::Archer, 4, 2, true, true, true}, 185, 1, 0},
      {{Win}, 325, 2, 140},
      {{Draw, WeaponClass::Archer, 1, 0, false, true}, 440, 3, 280},
      {{Lost}, 460, -1, 380},
      {{SecondPlace}, 530, -2, 400},
      {{Lost}, 550, -3, 470},
      {{Win}, 690, 1, 490},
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
  EXPECT_EQ(Slots().Progression().m_CurrentTier, 3);
  EXPECT_EQ(Slots().Progression().m_PreviousTrophyPoints, 550);
}

TEST_F(PlayerStatsTrackerTest, EachLevelUnlocksItsClassAndIsCelebratedOnce) {
  EXPECT_TRUE(m_unlocks.CharacterUnlocked(WeaponClass::SwordAndShield));
  const std::pair<WeaponClass, int> unlocks[] = {// Number of further victories that are needed.
                                                 {WeaponClass::Archer, 3},
                                                 {WeaponClass::LongSword, 3},
                                                 {WeaponClass::Alchemist, 5}};
  for (const auto& [next, victories] : unlocks) {
    Play(Win, victories - 1);
    EXPECT_FALSE(m_unlocks.CharacterUnlocked(next) || m_unlocks.HasUnlockedAllCharacters());
    EXPECT_THAT(TakeNewUnlocks(), IsEmpty());
    Play(Win);
    EXPECT_TRUE(m_unlocks.CharacterUnlocked(next));
    EXPECT_THAT(TakeNewUnlocks(), ElementsAre(m_unlocks.GetCharacterUnlockData(next)));
  }
  EXPECT_FALSE(m_unlocks.HasUnlockedEverything());
  m_tracker.AddTier(99);
  EXPECT_EQ(Slots().Progression().m_CurrentTrophyPoints, 2400);
  EXPECT_EQ(TakeNewUnlocks().size(), 1);
  EXPECT_EQ(m_unlocks.GetLatestUnlockedSkin(WeaponClass::SwordAndShield), "Night");

  PlayerStatsTracker nextStart(m_manager);
  nextStart.Initialize();
  const UnlockData* unlock;
  EXPECT_TRUE(nextStart.UnlockTracker().HasUnlockedEverything());
  EXPECT_FALSE(nextStart.UnlockTracker().TryGetNextUnlockData(unlock));
  nextStart.Shutdown();
}

TEST_F(PlayerStatsTrackerTest, ThePlaylistDependsOnTheMatchesPlayed) {
  const auto recovers = [this] { return MatchmakingUtils::ShouldLaunchRecoveryMatch(m_unlocks); };
  Play(Win, 2);
  EXPECT_TRUE(MatchmakingUtils::ShouldLaunchLearningMatch());
  Play(Win);
  EXPECT_FALSE(MatchmakingUtils::ShouldLaunchLearningMatch());
  Slots().Preferences().m_SelectedWeaponClass = WeaponClass::Archer;
  EXPECT_TRUE(MatchmakingUtils::ShouldLaunchLearningMatch());

  m_tracker.AddTrophyPoints(1200);
  Play(Win, 2);
  EXPECT_TRUE(recovers());
  Play(Lost, 2);
  EXPECT_FALSE(recovers());
  Play(Lost);
  EXPECT_TRUE(recovers());
  m_tracker.AddTrophyPoints(9000);  // with all classes unlocked, the player can lose five matches
  Play(Lost);
  EXPECT_FALSE(recovers());
  Play(Lost);
  EXPECT_TRUE(recovers());
}

}  // namespace
