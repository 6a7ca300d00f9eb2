#include "shared/bots/data/RoleAndWeaponClassSelector.h"

#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

#include <algorithm>

namespace Zanter {

void RoleAndWeaponClassSelector::Describe(Schema<RoleAndWeaponClassSelector>& schema) {
  using T = RoleAndWeaponClassSelector;
  schema.Fields<&T::m_RoleFilter, &T::m_Roles, &T::m_WeaponClassFilter, &T::m_WeaponClasses>();
}

bool RoleAndWeaponClassSelector::IsAMatch(const PawnProto& pawn) const {
  const PawnDescriptor& character = pawn.Descriptor();
  if (m_RoleFilter == RoleFilter::SpecificRoles) return std::ranges::count(m_Roles, character.m_PawnTeamRole) > 0;
  return m_WeaponClassFilter == WeaponClassFilter::Any ||
         std::ranges::count(m_WeaponClasses, character.m_PawnWeaponClass) > 0;
}

}  // namespace Zanter
