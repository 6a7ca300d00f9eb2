#pragma once
#include "client/game/online/profile/PlayerSlot.h"

namespace Zanter {

class UnlockTracker;

/// Selects the playlist to search for, based on the matches that the player has played so far.
class MatchmakingUtils {
public:
  // These return an empty string while the playlists aren't known.
  static std::string GetStandardMatchmakingPlaylist(const UnlockTracker& unlocks);
  static std::string GetTutorialMatchmakingPlaylist();

  /// Returns whether the player is new to the game or to the selected weapon class.
  static bool ShouldLaunchLearningMatch();
  /// Returns whether the player hasn't unlocked all characters yet, has only just done so, or is on a losing streak.
  static bool ShouldLaunchRecoveryMatch(const UnlockTracker& unlocks);

  // These return null while the save slots aren't loaded.
  static const PlayerSlot::StatsData* GetStatsData();
  static const PlayerSlot::PreferencesData* GetPreferencesData();
};

}  // namespace Zanter
