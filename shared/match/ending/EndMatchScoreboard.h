#pragma once
#include "shared/match/data/CachedPlayer.h"
#include "shared/match/score/GameModeScoreboard.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Zanter {

/// Scoreboard of the last match, for the screens after it. The match itself no longer exists by then.
struct EndMatchScoreboard {
  GameModeScoreboard m_Scoreboard;
  CachedPlayers m_Players;
  int32_t m_GameModeName = LocalizationKeys::TEVRA_NONE;
  uint8_t m_LocalTeam = GameModeScoreboard::NoTeam;
};

}  // namespace Zanter
