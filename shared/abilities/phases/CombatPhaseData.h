#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vec3.h"
#include "shared/abilities/data/AttackType.h"
#include "shared/abilities/phases/BasePhaseData.h"

#include <vector>

namespace Zanter {

class HitReactionAbilityData;
class PawnProto;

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

  bool Covers(AttackType type) const { return HasAny(m_AttackTypes, AttackTypes(type)); }
  /// The part of the damage that is taken, from 0 to 1.
  float GetDamageReductionRatio() const;
  /// The reaction of the owner; may be none. The defence succeeds against an instigator within its angles, unless it is
  /// bypassed.
  const HitReactionAbilityData* GetOverrideContatctAbilityData(const PawnProto& owner, const PawnProto& instigator,
                                                               bool bypass, const HitReactionAbilityData* defaultData,
                                                               const HitReactionAbilityData* exoticData,
                                                               AttackType type, bool& success) const;
  /// For whoever edits phases: whether its two reactions play a part.
  bool DisplayContactOverrideAbilityData() const { return !m_ForceNoReaction && m_AttackTypes != AttackTypes::None; }

  static void Describe(Schema<DefensePhaseContactData>& schema);
};

/// How a pawn takes hits.
struct DefensePhaseData : BasePhaseData {
  DefensePhaseContactData m_DefaultDefensePhaseContactData;
  std::vector<DefensePhaseContactData> m_OverrideDefensePhaseContactData;  // for the attacks that they name

  /// The first override that covers the attack, else the default. The three below ask that rule.
  const DefensePhaseContactData& GetCurrentContactDefenseData(AttackType type) const;
  float GetDamageReductionRatio(AttackType type) const {
    return GetCurrentContactDefenseData(type).GetDamageReductionRatio();
  }
  bool IsForceNoReactionActive(AttackType type) const { return GetCurrentContactDefenseData(type).m_ForceNoReaction; }
  const HitReactionAbilityData* GetOverrideContatctAbilityData(const PawnProto& owner, const PawnProto& instigator,
                                                               bool bypass, const HitReactionAbilityData* defaultData,
                                                               const HitReactionAbilityData* exoticData,
                                                               AttackType type, bool& success) const {
    return GetCurrentContactDefenseData(type).GetOverrideContatctAbilityData(owner, instigator, bypass, defaultData,
                                                                             exoticData, type, success);
  }

  static void Describe(Schema<DefensePhaseData>& schema);
};

}  // namespace Zanter
