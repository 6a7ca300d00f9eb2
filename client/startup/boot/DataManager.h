#pragma once
#include "client/match/ArenaStartConfig.h"
#include "client/match/EndMatchResults.h"
#include "client/match/EndMatchScoreboard.h"
#include "client/match/GameStartConfig.h"
#include "client/startup/config/GameOptionsConfig.h"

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
