#pragma once
#include "shared/match/data/BotDifficulty.h"
#include "shared/match/data/BotSpawnMode.h"
#include "shared/match/data/GameModeType.h"
#include "shared/match/data/TeamAssignmentMode.h"
#include "shared/online/GameType.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {
template <class T> class Schema;
}

namespace Zanter {

/// What for the services have a playlist of its own. They tell which one by these names.
enum class PlaylistType { Tutorial, Learning, Recovery, Competitive };

/// The matches that somebody gets who searches for one: the client names a playlist, and matchmaking does the rest.
struct Playlist {
  /// In the matchmaking service's own unit. It gets them back with each search.
  struct MatchmakingData {
    int32_t m_matchingTime = 0, m_ticketLifetime = 0;
    static void Describe(Engine::Schema<MatchmakingData>& schema);
  };
  struct Mode {
    GameModeType m_gameMode = GameModeType::Empty;
    BotSpawnMode m_botMode = BotSpawnMode::Disabled;
    std::vector<std::string> m_maps;
    TeamAssignmentMode m_teamAssignmentMode = TeamAssignmentMode::Fill;
    bool m_shuffleTeams = false;
    BotDifficulty m_botDifficulty = BotDifficulty::Easy;
    std::optional<BotDifficulty> m_alliedBotDifficulty;  // none: the same

    BotDifficulty AlliedBotDifficulty() const { return m_alliedBotDifficulty.value_or(m_botDifficulty); }
    static void Describe(Engine::Schema<Mode>& schema);
  };

  std::string m_identifier;
  MatchmakingData m_matchmaking;
  GameType m_gameType = GameType::None;
  std::vector<Mode> m_modes;

  /// Developers choose the match of such a playlist themselves, with launch options.
  static bool IsDevPlaylist(std::string_view playlistId) { return playlistId.starts_with("dev_"); }
  bool IsDev() const { return IsDevPlaylist(m_identifier); }
  static void Describe(Engine::Schema<Playlist>& schema);
};

}  // namespace Zanter
