#pragma once
#include "client/game/startup/config/GameOptionsConfig.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/match/ending/EndMatchResults.h"
#include "shared/match/ending/EndMatchScoreboard.h"

namespace Zanter {

/// What belongs to no single subsystem: the last match and the player's options. Main owns the only one. The records
/// are changed in place and never replaced, so whoever keeps a reference to one sees its present state.
class DataManager {
public:
  explicit DataManager(const GameOptionsConfig::Platform& platform) : m_gameOptionsConfig(platform) {}

  ArenaStartConfig m_lastServerArenaStartConfig;
  EndMatchResults m_LastEndMatchResults;
  EndMatchScoreboard m_LastEndMatchScoreboard;
  GameStartConfig m_lastGameStartConfig;  // of the next match, once the player has chosen
  GameOptionsConfig m_gameOptionsConfig;
};

}  // namespace Zanter
