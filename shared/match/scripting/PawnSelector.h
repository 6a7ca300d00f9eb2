#pragma once
#include "shared/bots/data/RoleAndWeaponClassSelector.h"

#include <string>
#include <vector>

namespace Zanter {

class ISimulationWorld;

/// Selects the pawns that a script refers to: those that pass all of the filters.
struct PawnSelector : RoleAndWeaponClassSelector {
  enum class TypeFilter : int32_t { Any, Player, NPC };  // a bot that replaces a player counts as a player
  enum class TeamFilter : int32_t { Any, SpecificTeam };

  TypeFilter m_TypeFilter = TypeFilter::Any;
  bool m_FilterBySpecificID = false;
  int32_t m_PawnNetworkID = -1;
  TeamFilter m_TeamFilter = TeamFilter::Any;
  uint8_t m_SpecificTeam = 0;
  bool m_FilterBySpawnPointID = false;  // for NPCs only
  std::string m_SpawnPointID;

  bool IsAMatch(const PawnProto& pawn) const override;
  // These search the pawns of a match that aren't suspended.
  // RetrievePawn returns the first match, or null if there is none.
  PawnProto* RetrievePawn(const ISimulationWorld& match) const;
  std::vector<PawnProto*> RetrievePawns(const ISimulationWorld& match) const;

  static void Describe(Schema<PawnSelector>& schema);
};

}  // namespace Zanter
