#pragma once
#include "shared/match/data/BotSpawnMode.h"
#include "shared/match/data/GameModeType.h"
#include "shared/match/data/TeamAssignmentMode.h"
#include "shared/online/GameType.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Zanter {

struct SpawnInfoMessageData;
enum class WeaponClass : int32_t;

/// Where and how a match is played. The server sends it before the match.
struct ArenaStartConfig {
  std::string m_arenaSceneName;
  GameModeType m_gameMode = GameModeType::Empty;
  GameType m_gametype = GameType::QuickMatch;
  TeamAssignmentMode m_teamAssignmentMode = TeamAssignmentMode::Disabled;
  bool m_ShuffleTeams = false;
  BotSpawnMode m_botSpawnMode = BotSpawnMode::Disabled;
  int32_t m_botDifficulty = 10;
  int32_t m_alliedBotDifficulty = 10;
  std::optional<WeaponClass> m_ForcedWeaponClass;  // if set, all players use it
  bool m_allowDropIn = true;
  bool m_displayCutscenes = false;
  bool m_skipEntranceCutscene = false;
  bool m_lanConnectToTwitch = false;
  bool m_UseNetworkDebugData = false;
  std::vector<std::shared_ptr<SpawnInfoMessageData>> m_playerSpawnInfos;  // one for each player and bot

  // Reset and CopyTo leave the team assignment (m_teamAssignmentMode, m_ShuffleTeams) of their target unchanged.
  void Reset();
  /// Makes a deep copy: the destination gets spawn records of its own.
  void CopyTo(ArenaStartConfig& destination) const;
};

}  // namespace Zanter
