#pragma once
#include <string>

namespace Zanter {

class OnlineManager;

/// Chooses what to search for. Both are empty while the playlists aren't known.
class MatchmakingUtils {
public:
  static std::string GetStandardMatchmakingPlaylist(const OnlineManager& manager);
  static std::string GetTutorialMatchmakingPlaylist(const OnlineManager& manager);
};

}  // namespace Zanter
