#pragma once
#include "shared/match/data/TeamAssignmentMode.h"
#include "shared/match/score/GameModeScoreboard.h"

#include <cstdint>
#include <span>

namespace Engine {
class Random;
}

namespace Zanter {

class GameModeEffectList;

/// Helpers for the assignment of teams and for the effect ids that the server sends.
struct GameModeUtils {
  /// Returns null if no list has this id.
  static const GameModeEffectList* ResolveGameModeEffectList(int32_t id);
  /// Returns -1 if the list isn't part of the game's content.
  static int32_t ResolveGameModeEffectID(const GameModeEffectList* list);

  /// Returns 255 if the player has no team.
  static uint8_t GetLocalTeamID();
  /// Returns whether the player only watches the match.
  static bool IsSpectator() { return GetLocalTeamID() == GameModeScoreboard::NoTeam; }

  /// Returns 0 outside a match.
  static int32_t PlayersPerTeam();

  /// The current sizes of the teams. `m_order` is the order in which teams are tried, `m_capacity` the largest size of
  /// each.
  struct Teams {
    std::span<const uint8_t> m_order;
    std::span<const int32_t> m_headCounts;  // number of players in each team
    int32_t m_capacity = PlayersPerTeam();
  };
  /// Chooses the team of a player who joins. The modes Fill and Random return `defaultTeam` if no team has room. Spread
  /// ignores the capacity. Returns 0 if the chosen team doesn't exist.
  static uint8_t ComputeTeamForPlayer(uint8_t defaultTeam, TeamAssignmentMode mode, const Teams& teams,
                                      Engine::Random& random);
  static uint8_t SelectTeamFillMode(const Teams& teams, uint8_t defaultTeam);
  static uint8_t SelectTeamSpreadMode(const Teams& teams, uint8_t defaultTeam);
  static uint8_t SelectTeamRandomMode(const Teams& teams, uint8_t defaultTeam, Engine::Random& random);

private:
  static uint8_t SelectTeam(uint8_t defaultTeam, TeamAssignmentMode mode, const Teams& teams, Engine::Random& random);
};

}  // namespace Zanter
