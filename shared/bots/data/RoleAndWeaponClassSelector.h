#pragma once
#include "shared/pawn/data/PawnDescriptor.h"

#include <vector>

namespace Zanter {

class PawnProto;

/// Selects pawns by the role or the weapon class of their character.
struct RoleAndWeaponClassSelector {
  enum class RoleFilter : int32_t { Any, SpecificRoles };
  enum class WeaponClassFilter : int32_t { Any, SpecificWeaponClasses };

  virtual ~RoleAndWeaponClassSelector() = default;

  RoleFilter m_RoleFilter = RoleFilter::Any;
  std::vector<TeamRole> m_Roles;
  WeaponClassFilter m_WeaponClassFilter = WeaponClassFilter::Any;  // ignored if m_RoleFilter selects specific roles
  std::vector<WeaponClass> m_WeaponClasses;

  virtual bool IsAMatch(const PawnProto& pawn) const;

  static void Describe(Schema<RoleAndWeaponClassSelector>& schema);
};

}  // namespace Zanter
