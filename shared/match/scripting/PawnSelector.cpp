/*
 * Narrows the pawns of a match down to those a script refers to. The filters apply in turn, the
 * first that fails rejects the pawn, and the role and weapon class filters of the base come last.
 * Both searches use IsAMatch and also drop suspended pawns, which IsAMatch itself doesn't test.
 */
#include "shared/match/scripting/PawnSelector.h"

#include "engine/type/Schema.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void PawnSelector::Describe(Schema<PawnSelector>& schema) {
  using T = PawnSelector;
  schema.Fields<&T::m_TypeFilter, &T::m_FilterBySpecificID, &T::m_PawnNetworkID, &T::m_TeamFilter, &T::m_SpecificTeam,
                &T::m_FilterBySpawnPointID, &T::m_SpawnPointID, &T::m_RoleFilter, &T::m_Roles, &T::m_WeaponClassFilter,
                &T::m_WeaponClasses>();
}

bool PawnSelector::IsAMatch(const PawnProto& pawn) const {
  // With Player, the left side is false, so an NPC gives false != true and is rejected.
  if (m_TypeFilter != TypeFilter::Any && (m_TypeFilter == TypeFilter::NPC) != pawn.IsNPC()) return false;
  if (m_FilterBySpecificID && int64_t(pawn.NetworkID()) != m_PawnNetworkID) return false;
  if (m_TeamFilter == TeamFilter::SpecificTeam && pawn.GetTeamId() != m_SpecificTeam) return false;
  // The spawn point filter has an effect only if the type filter is NPC. The invalid ID is
  // rejected even if m_SpawnPointID holds the same value.
  if (m_TypeFilter == TypeFilter::NPC && m_FilterBySpawnPointID) {
    const std::string& spawnPoint = pawn.AssignedSpawnPointID();
    if (spawnPoint == SpawnPoint::InvalidSpawnPointID || spawnPoint != m_SpawnPointID) return false;
  }
  return RoleAndWeaponClassSelector::IsAMatch(pawn);
}

std::vector<PawnProto*> PawnSelector::RetrievePawns(const ISimulationWorld& match) const {
  std::vector<PawnProto*> pawns = match.Pawns();
  std::erase_if(pawns, [this](const PawnProto* pawn) { return pawn->IsSuspended() || !IsAMatch(*pawn); });
  return pawns;
}

PawnProto* PawnSelector::RetrievePawn(const ISimulationWorld& match) const {
  // The removal keeps the order of match.Pawns(), which therefore decides which pawn is the first.
  const std::vector<PawnProto*> pawns = RetrievePawns(match);
  return pawns.empty() ? nullptr : pawns[0];
}

}  // namespace Zanter
