#pragma once
#include "engine/content/Asset.h"
#include "shared/customization/PawnSkinDescriptor.h"

#include <cstdint>

namespace Engine {
class Node;
}

namespace Zanter {
using namespace Engine;

class PawnSettings;

enum class WeaponClass : int32_t { SwordAndShield, Archer, LongSword, Alchemist };
enum class TeamRole : int32_t { Tank, Dps, Support };
/// The bones to which items are attached.
enum class HandReferenceTarget : int32_t { LeftAnchor, LeftWeapon, RightAnchor, RightWeapon, RightWeaponProxy };

/// A playable character, with its settings, its body and its equipment.
class PawnDescriptor : public Asset {
public:
  /// Bots only play official characters.
  enum class ProductionStatus : int32_t { Official, Development };

  ProductionStatus m_Status = ProductionStatus::Development;
  WeaponClass m_PawnWeaponClass = WeaponClass::SwordAndShield;
  TeamRole m_PawnTeamRole = TeamRole::Tank;
  std::string m_DisplayName;
  Ref<PawnSettings> m_PawnSettings;

  // Templates from which nodes are created
  Ref<Node> m_PawnTemplate;  // the root node, which moves and receives hits
  Ref<Node> m_ThirdPersonVisualTemplate, m_FirstPersonVisualTemplate;
  Ref<Node> m_LeftHandItem, m_RightHandItem;
  Ref<Node> m_LeftHandServerItem, m_RightHandServerItem;  // the items that hit opponents
  HandReferenceTarget m_LeftHandTarget = HandReferenceTarget::LeftAnchor;
  HandReferenceTarget m_RightHandTarget = HandReferenceTarget::RightAnchor;
  bool m_DisplayFirstPersonItems = true;

  std::vector<PawnSkinDescriptor> m_PawnSkins;

  /// Returns null if there is no such skin. The name may come from another player and have any content.
  const PawnSkinDescriptor* GetSkin(std::string_view name) const;

  static void Describe(Schema<PawnDescriptor>& schema);
};

}  // namespace Zanter
