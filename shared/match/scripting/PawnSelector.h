#pragma once
#include "shared/bots/data/RoleAndWeaponClassSelector.h"

#include <string>
#include <vector>

namespace Zanter {

class ISimulationWorld;

/// The pawns that a script means: all those that pass each of its filters.
struct PawnSelector : RoleAndWeaponClassSelector {
  enum class TypeFilter : int32_t { Any, Player, NPC };  // who takes a player's place counts as one
  enum class TeamFilter : int32_t { Any, SpecificTeam };

  TypeFilter m_TypeFilter = TypeFilter::Any;
  bool m_FilterBySpecificID = false;
  int32_t m_PawnNetworkID = -1;
  TeamFilter m_TeamFilter = TeamFilter::Any;
  uint8_t m_SpecificTeam = 0;
  bool m_FilterBySpawnPointID = false;  // for NPCs only
  std::string m_SpawnPointID;

  bool IsAMatch(const PawnProto& pawn) const override;
  // Among the pawns of a match that aren't suspended.
  /// The first one. Null when there is none.
  PawnProto* RetrievePawn(const ISimulationWorld& match) const;
  std::vector<PawnProto*> RetrievePawns(const ISimulationWorld& match) const;

  static void Describe(Schema<PawnSelector>& schema);
};

}  // namespace Zanter
