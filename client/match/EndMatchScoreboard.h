#pragma once
#include "client/match/GameModeScoreboard.h"

#include <memory>

namespace Zanter {

struct SpawnInfoMessageData;

/// The scoreboard of the last match, for the screens after it. The match itself is gone by then.
struct EndMatchScoreboard {
  GameModeScoreboard m_Scoreboard;
  std::vector<std::shared_ptr<SpawnInfoMessageData>> m_Players;  // who they were: names, characters, skins
  int32_t m_GameModeName = -1;                                   // a line of text
  uint8_t m_LocalTeam = GameModeScoreboard::NoTeam;
};

}  // namespace Zanter
