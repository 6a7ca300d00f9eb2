#pragma once
#include "shared/match/data/TeamAssignmentMode.h"

#include <cstdint>
#include <span>

namespace Engine {
class Random;
}

namespace Zanter {

class GameModeEffectList;

/// Questions about teams, and what the server's numbers mean.
struct GameModeUtils {
  /// None for a number that no list has.
  static const GameModeEffectList* ResolveGameModeEffectList(int32_t id);
  /// -1 for a list that isn't among the game's own.
  static int32_t ResolveGameModeEffectID(const GameModeEffectList* list);

  /// 255 when the player has none.
  static uint8_t GetLocalTeamID();

  /// In the running match; 0 outside of one.
  static int32_t PlayersPerTeam();

  /// How full the teams are: `m_order` says which team is tried first, and how many players each may have.
  struct Teams {
    std::span<const uint8_t> m_order;
    std::span<const int32_t> m_headCounts;  // by team
    int32_t m_capacity = PlayersPerTeam();
  };
  /// Where a player goes who joins. One who can't go anywhere gets the default team.
  static uint8_t ComputeTeamForPlayer(uint8_t defaultTeam, TeamAssignmentMode mode, const Teams& teams,
                                      Engine::Random& random);
  static uint8_t SelectTeamFillMode(const Teams& teams, uint8_t defaultTeam);
  static uint8_t SelectTeamSpreadMode(const Teams& teams, uint8_t defaultTeam);
  static uint8_t SelectTeamRandomMode(const Teams& teams, uint8_t defaultTeam, Engine::Random& random);

private:
  static uint8_t SelectTeam(uint8_t defaultTeam, TeamAssignmentMode mode, const Teams& teams, Engine::Random& random);
};

}  // namespace Zanter
