#pragma once
#include "engine/render/Material.h"

#include <string>
#include <vector>

namespace Engine {
class Node;
}

namespace Zanter {
using namespace Engine;

/// One of the looks of a character: materials for what it wears and holds. A list that is empty leaves that part as it
/// is.
struct PawnSkinDescriptor {
  using MaterialList = std::vector<Ref<Material>>;

  // What these materials are for has the word in its name.
  static constexpr std::string_view BodyTag = "Body", HeadTag = "Head", SpecificTag = "Specific";

  std::string m_Name = "Unset";
  MaterialList m_BodyMaterials, m_HeadMaterials, m_SpecificMaterials;
  MaterialList m_LeftHandWeaponMaterials, m_RightHandWeaponMaterials;

  /// Empty for what the skin doesn't cover.
  const MaterialList& GetMaterialsForObject(const Node& object) const;

  static void Describe(Schema<PawnSkinDescriptor>& schema);
};

}  // namespace Zanter
