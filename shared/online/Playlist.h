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

/// Purposes for which the online services assign a playlist. The names are part of their protocol.
enum class PlaylistType { Tutorial, Learning, Recovery, Competitive };

/// The matches that players can get when they search for one. The client sends the id of a playlist, and matchmaking
/// selects the match.
struct Playlist {
  /// Values in units of the matchmaking service, which are sent back with each search.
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
    std::optional<BotDifficulty> m_alliedBotDifficulty;  // same as m_botDifficulty if not set

    BotDifficulty AlliedBotDifficulty() const { return m_alliedBotDifficulty.value_or(m_botDifficulty); }
    static void Describe(Engine::Schema<Mode>& schema);
  };

  std::string m_identifier;
  MatchmakingData m_matchmaking;
  GameType m_gameType = GameType::None;
  std::vector<Mode> m_modes;

  /// Returns whether developers select the match themselves by launch options, instead of using matchmaking.
  static bool IsDevPlaylist(std::string_view playlistId) { return playlistId.starts_with("dev_"); }
  bool IsDev() const { return IsDevPlaylist(m_identifier); }
  static void Describe(Engine::Schema<Playlist>& schema);
};

}  // namespace Zanter
