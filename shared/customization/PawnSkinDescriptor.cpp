/*
 * Chooses which of a skin's material lists applies to an object by looking for a tag in the
 * object's name, and lists the skin's fields for the schema.
 */
#include "shared/customization/PawnSkinDescriptor.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

const PawnSkinDescriptor::MaterialList& PawnSkinDescriptor::GetMaterialsForObject(const Node& object) const {
  const auto isCalled = [&](std::string_view tag) { return object.Name().find(tag) != std::string::npos; };
  // Static because the function returns a reference, which must stay valid after the call.
  static const MaterialList none;
  // The first match wins, so the order matters: an object named "BodyHead" gets the body
  // materials. The search is case-sensitive.
  return isCalled(BodyTag)       ? m_BodyMaterials
         : isCalled(HeadTag)     ? m_HeadMaterials
         : isCalled(SpecificTag) ? m_SpecificMaterials
                                 : none;
}

void PawnSkinDescriptor::Describe(Schema<PawnSkinDescriptor>& schema) {
  using T = PawnSkinDescriptor;
  schema.Fields<&T::m_Name, &T::m_BodyMaterials, &T::m_HeadMaterials, &T::m_SpecificMaterials,
                &T::m_LeftHandWeaponMaterials, &T::m_RightHandWeaponMaterials>();
}

}  // namespace Zanter
