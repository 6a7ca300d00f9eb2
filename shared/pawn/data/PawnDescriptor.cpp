#include "shared/pawn/data/PawnDescriptor.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnSettings.h"

#include <algorithm>

namespace Zanter {

void PawnDescriptor::Describe(Schema<PawnDescriptor>& schema) {
  using T = PawnDescriptor;
  schema.Fields<&T::m_Status, &T::m_PawnWeaponClass, &T::m_PawnTeamRole, &T::m_DisplayName, &T::m_PawnSettings,
                &T::m_LeftHandTarget, &T::m_RightHandTarget, &T::m_DisplayFirstPersonItems, &T::m_PawnSkins>();
  schema.Optional<&T::m_PawnTemplate, &T::m_ThirdPersonVisualTemplate, &T::m_FirstPersonVisualTemplate,
                  &T::m_LeftHandItem, &T::m_RightHandItem, &T::m_LeftHandServerItem, &T::m_RightHandServerItem>();
}

const PawnSkinDescriptor* PawnDescriptor::GetSkin(std::string_view name) const {
  const auto found = std::ranges::find(m_PawnSkins, name, &PawnSkinDescriptor::m_Name);
  return found == m_PawnSkins.end() ? nullptr : &*found;
}

}  // namespace Zanter
