#include "client/online/matchmaking/MatchmakingUtils.h"

#include "client/online/core/OnlineManager.h"
#include "client/online/matchmaking/PlaylistModule.h"

namespace Zanter {
namespace {

std::string NameOfPlaylist(const OnlineManager& manager, PlaylistType type) {
  const PlaylistModule* playlists = manager.PlaylistModule();
  return playlists ? playlists->GetPlaylistName(type) : "";
}

}  // namespace

/// Until somebody remembers what the player has played, everybody counts as experienced.
std::string MatchmakingUtils::GetStandardMatchmakingPlaylist(const OnlineManager& manager) {
  return NameOfPlaylist(manager, PlaylistType::Competitive);
}
std::string MatchmakingUtils::GetTutorialMatchmakingPlaylist(const OnlineManager& manager) {
  return NameOfPlaylist(manager, PlaylistType::Tutorial);
}

}  // namespace Zanter
