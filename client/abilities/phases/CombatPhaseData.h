#pragma once
#include "client/abilities/data/AttackType.h"
#include "client/abilities/phases/BasePhaseData.h"
#include "engine/math/Curve.h"
#include "engine/math/Vec3.h"

#include <vector>

namespace Zanter {

class HitReactionAbilityData;

/// The hands that hold weapons.
enum class WeaponAnchors : int32_t { RightAnchor, LeftAnchor, Count };

/// A weapon hits what it touches.
struct CollisionPhaseData : BasePhaseData {
  WeaponAnchors m_WeaponAnchor = WeaponAnchors::RightAnchor;
  int32_t m_WeaponColliderCount = 1;
  Curve m_DisplacementCurve;            // over the phase, from 0 to 1
  bool m_IsOverridingCollider = false;  // with the changes below
  Vec3 m_ColliderPositionOffset, m_ColliderSizeModifier;
  float m_ColliderRadiusModifier = 0;

  static void Describe(Schema<CollisionPhaseData>& schema);
};

/// What happens to who is hit by certain attacks.
struct DefensePhaseContactData {
  AttackTypes m_AttackTypes = AttackTypes::None;
  bool m_Invulnerable = false;
  float m_PercentageDamageReduction = 0;
  bool m_ForceNoReaction = false;
  Vec2 m_ContactSuccessAngle{90, 90};  // how far around, and how far up and down, the defence reaches; in degrees
  Ref<HitReactionAbilityData> m_ContactResultSuccessAbilityData, m_ContactResultFailureAbilityData;

  static void Describe(Schema<DefensePhaseContactData>& schema);
};

/// How a pawn takes hits.
struct DefensePhaseData : BasePhaseData {
  DefensePhaseContactData m_DefaultDefensePhaseContactData;
  std::vector<DefensePhaseContactData> m_OverrideDefensePhaseContactData;  // for the attacks that they name

  static void Describe(Schema<DefensePhaseData>& schema);
};

}  // namespace Zanter
