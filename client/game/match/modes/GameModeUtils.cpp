/*
 * Picks the team of a joining player and looks up effect lists, the local team and the team size.
 * ComputeTeamForPlayer lets SelectTeam choose a strategy and then checks the result against the
 * number of teams. Fill and Spread walk the teams in the given order through EachInOrder, while
 * Random reads the head counts directly.
 */
#include "client/game/match/modes/GameModeUtils.h"

#include "base/logging/Logs.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/math/Random.h"
#include "shared/match/effects/GameModeEffectList.h"

#include <limits>

namespace Zanter {
namespace {

using Teams = GameModeUtils::Teams;

/// Calls `visit` with each team, in their order, and its number of players, until it returns true.
template <class F> void EachInOrder(const Teams& teams, F visit) {
  // The shorter span ends the loop. With an empty order nothing is visited, and the callers keep
  // their default team.
  for (size_t i = 0; i < teams.m_headCounts.size() && i < teams.m_order.size(); ++i) {
    const uint8_t team = teams.m_order[i];
    // Entries of the order that name a team without a head count are skipped.
    if (team < teams.m_headCounts.size() && visit(team, teams.m_headCounts[team])) return;
  }
}

}  // namespace

uint8_t GameModeUtils::SelectTeamFillMode(const Teams& teams, uint8_t defaultTeam) {
  uint8_t selected = defaultTeam;
  // With a capacity of 3, the order 1, 0 and head counts of 2 and 3, team 1 is full and team 0 is
  // selected.
  EachInOrder(teams, [&](uint8_t team, int32_t count) {
    const bool hasRoom = count < teams.m_capacity;
    if (hasRoom) selected = team;
    return hasRoom;
  });
  return selected;
}

uint8_t GameModeUtils::SelectTeamSpreadMode(const Teams& teams, uint8_t defaultTeam) {
  uint8_t selected = defaultTeam;
  int32_t fewest = std::numeric_limits<int32_t>::max();
  EachInOrder(teams, [&](uint8_t team, int32_t count) {
    // The strict comparison lets the earlier team win a tie. With head counts 2, 1, 1 and the
    // order 2, 1, 0, team 2 is selected.
    if (count < fewest) {
      fewest = count;
      selected = team;
    }
    return false;
  });
  return selected;
}

uint8_t GameModeUtils::SelectTeamRandomMode(const Teams& teams, uint8_t defaultTeam, Random& random) {
  std::vector<uint8_t> withRoom;
  // The order plays no part here, so a team that it leaves out can still be drawn.
  for (size_t team = 0; team < teams.m_headCounts.size(); ++team) {
    if (teams.m_headCounts[team] < teams.m_capacity) withRoom.push_back(uint8_t(team));
  }
  // The empty list is handled first because there would be no index to draw.
  return withRoom.empty() ? defaultTeam : withRoom[size_t(random.Int(0, int(withRoom.size())))];
}

uint8_t GameModeUtils::SelectTeam(uint8_t defaultTeam, TeamAssignmentMode mode, const Teams& teams, Random& random) {
  switch (mode) {
    case TeamAssignmentMode::Disabled: return defaultTeam;
    case TeamAssignmentMode::Fill: return SelectTeamFillMode(teams, defaultTeam);
    case TeamAssignmentMode::Spread: return SelectTeamSpreadMode(teams, defaultTeam);
    case TeamAssignmentMode::Random: return SelectTeamRandomMode(teams, defaultTeam, random);
  }
  // Reached only by a value outside the listed cases, since each of them returns.
  Logs::LogError(Logs::Cat::GAMEMANAGER, "[GameModeUtils] - Unhandled TeamAssignmentMode {0}, defaulting to 0", mode);
  return 0;
}

const GameModeEffectList* GameModeUtils::ResolveGameModeEffectList(int32_t id) {
  return Main::Instance->NetworkManager().Tables().EffectLists().Resolve(id);
}

int32_t GameModeUtils::ResolveGameModeEffectID(const GameModeEffectList* list) {
  return Main::Instance->NetworkManager().Tables().EffectLists().ResolveID(list);
}

uint8_t GameModeUtils::GetLocalTeamID() { return Main::Instance->DataManager().m_lastGameStartConfig.m_playerTeam; }

int32_t GameModeUtils::PlayersPerTeam() {
  const Ref<GameModeBase> mode = GameModeBase::Running();
  return mode ? mode->CurrentGameModeOptions().m_PlayersPerTeam : 0;
}

uint8_t GameModeUtils::ComputeTeamForPlayer(uint8_t defaultTeam, TeamAssignmentMode mode, const Teams& teams,
                                            Random& random) {
  const uint8_t team = SelectTeam(defaultTeam, mode, teams, random);
  // The default team can fail this check too. With two teams, a default of 255 becomes team 0.
  if (team < teams.m_headCounts.size()) return team;
  Logs::LogError(Logs::Cat::GAMEPLAY, "Team Selection - invalid team requested for player ({0}), defaulting to team 0",
                 team);
  return 0;
}

}  // namespace Zanter
