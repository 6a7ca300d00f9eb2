#pragma once
#include "client/game/online/profile/PlayerSlot.h"

namespace Zanter {

class UnlockTracker;

/// Chooses what to search for, by what the player has played so far.
class MatchmakingUtils {
public:
  // Empty while the playlists aren't known.
  static std::string GetStandardMatchmakingPlaylist(const UnlockTracker& unlocks);
  static std::string GetTutorialMatchmakingPlaylist();

  /// He is new to the game, or to the class that he has chosen.
  static bool ShouldLaunchLearningMatch();
  /// He hasn't all classes yet or has only just got them, or he keeps losing.
  static bool ShouldLaunchRecoveryMatch(const UnlockTracker& unlocks);

  // None while the save slots aren't there.
  static const PlayerSlot::StatsData* GetStatsData();
  static const PlayerSlot::PreferencesData* GetPreferencesData();
};

}  // namespace Zanter
