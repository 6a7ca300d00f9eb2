#pragma once
#include "engine/render/Material.h"

#include <string>
#include <vector>

namespace Engine {
class Node;
}

namespace Zanter {
using namespace Engine;

/// One of the appearances of a character: materials for its clothes and weapons. An empty list leaves the materials
/// unchanged.
struct PawnSkinDescriptor {
  using MaterialList = std::vector<Ref<Material>>;

  // Each list applies to objects whose name contains the tag.
  static constexpr std::string_view BodyTag = "Body", HeadTag = "Head", SpecificTag = "Specific";

  std::string m_Name = "Unset";
  MaterialList m_BodyMaterials, m_HeadMaterials, m_SpecificMaterials;
  MaterialList m_LeftHandWeaponMaterials, m_RightHandWeaponMaterials;

  /// Returns an empty list for an object that the skin doesn't change.
  const MaterialList& GetMaterialsForObject(const Node& object) const;

  static void Describe(Schema<PawnSkinDescriptor>& schema);
};

}  // namespace Zanter
