#include "client/game/online/matchmaking/MatchmakingUtils.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/matchmaking/PlaylistModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/online/progression/UnlockTracker.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"

namespace Zanter {
namespace {

constexpr int64_t MatchesToGetUsedTo = 3;

std::string NameOfPlaylist(PlaylistType type) {
  const PlaylistModule* playlists = OnlineManager::Current()->PlaylistModule();
  return playlists ? playlists->GetPlaylistName(type) : "";
}

bool IsDevMenuFlow() { return OnlineManager::Current()->Context().m_launchOptions.m_DevMenuFlow; }

}  // namespace

std::string MatchmakingUtils::GetStandardMatchmakingPlaylist(const UnlockTracker& unlocks) {
  if (ShouldLaunchLearningMatch()) return NameOfPlaylist(PlaylistType::Learning);
  return NameOfPlaylist(ShouldLaunchRecoveryMatch(unlocks) ? PlaylistType::Recovery : PlaylistType::Competitive);
}

std::string MatchmakingUtils::GetTutorialMatchmakingPlaylist() { return NameOfPlaylist(PlaylistType::Tutorial); }

bool MatchmakingUtils::ShouldLaunchLearningMatch() {
  const PlayerSlot::StatsData* stats = GetStatsData();
  if (IsDevMenuFlow() || !stats) return false;
  const PlayerSlot::StatsData::Counts& played = stats->m_MatchesPlayedPerWeaponClass;
  const auto withClass = played.find(GetPreferencesData()->m_SelectedWeaponClass);
  return withClass == played.end() || withClass->second < 1 || stats->MatchesPlayed() < MatchesToGetUsedTo;
}

bool MatchmakingUtils::ShouldLaunchRecoveryMatch(const UnlockTracker& unlocks) {
  if (IsDevMenuFlow()) return false;
  if (!unlocks.HasUnlockedAllCharacters()) return true;
  const PlayerSlot::StatsData* stats = GetStatsData();
  if (!stats) return false;
  const int64_t lossesInARow = unlocks.HasUnlockedEverything() ? 5 : 3;
  return stats->m_MatchesPlayedSinceAllCharacterUnlock < MatchesToGetUsedTo || stats->m_WinningStreak <= -lossesInARow;
}

const PlayerSlot::StatsData* MatchmakingUtils::GetStatsData() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  return slots ? &slots->Stats() : nullptr;
}

const PlayerSlot::PreferencesData* MatchmakingUtils::GetPreferencesData() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  return slots ? &slots->Preferences() : nullptr;
}

}  // namespace Zanter
