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
/// The bones that hold items.
enum class HandReferenceTarget : int32_t { LeftAnchor, LeftWeapon, RightAnchor, RightWeapon, RightWeaponProxy };

/// A character that one can play: its settings, its body and what it carries.
class PawnDescriptor : public Asset {
public:
  /// Bots play official characters only.
  enum class ProductionStatus : int32_t { Official, Development };

  ProductionStatus m_Status = ProductionStatus::Development;
  WeaponClass m_PawnWeaponClass = WeaponClass::SwordAndShield;
  TeamRole m_PawnTeamRole = TeamRole::Tank;
  std::string m_DisplayName;
  Ref<PawnSettings> m_PawnSettings;

  // Templates
  Ref<Node> m_PawnTemplate;  // the root, which moves and is hit
  Ref<Node> m_ThirdPersonVisualTemplate, m_FirstPersonVisualTemplate;
  Ref<Node> m_LeftHandItem, m_RightHandItem;
  Ref<Node> m_LeftHandServerItem, m_RightHandServerItem;  // with which it hits
  HandReferenceTarget m_LeftHandTarget = HandReferenceTarget::LeftAnchor;
  HandReferenceTarget m_RightHandTarget = HandReferenceTarget::RightAnchor;
  bool m_DisplayFirstPersonItems = true;

  std::vector<PawnSkinDescriptor> m_PawnSkins;

  /// None when there is no such skin. Names from other players may be anything.
  const PawnSkinDescriptor* GetSkin(std::string_view name) const;

  static void Describe(Schema<PawnDescriptor>& schema);
};

}  // namespace Zanter
