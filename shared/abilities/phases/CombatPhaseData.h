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

/// While this phase is active, the weapon hits what it touches.
struct CollisionPhaseData : BasePhaseData {
  WeaponAnchors m_WeaponAnchor = WeaponAnchors::RightAnchor;
  int32_t m_WeaponColliderCount = 1;
  Curve m_DisplacementCurve;            // not used at present
  bool m_IsOverridingCollider = false;  // applies the changes below to the collider
  Vec3 m_ColliderPositionOffset, m_ColliderSizeModifier;
  float m_ColliderRadiusModifier = 0;

  static void Describe(Schema<CollisionPhaseData>& schema);
};

/// Describes how a pawn takes hits of certain attack types.
struct DefensePhaseContactData {
  AttackTypes m_AttackTypes = AttackTypes::None;
  bool m_Invulnerable = false;
  float m_PercentageDamageReduction = 0;
  bool m_ForceNoReaction = false;
  Vec2 m_ContactSuccessAngle{90, 90};  // width and height of the area that the defence covers, in degrees
  Ref<HitReactionAbilityData> m_ContactResultSuccessAbilityData, m_ContactResultFailureAbilityData;

  bool Covers(AttackType type) const { return HasAny(m_AttackTypes, AttackTypes(type)); }
  /// The part of the damage that the pawn still takes, from 0 to 1.
  float GetDamageReductionRatio() const;
  /// Returns the owner's reaction to the hit, or null if there is none. The defence succeeds if the instigator is
  /// within its angles and `bypass` is false. An exotic attack that this rule doesn't cover causes `exoticData`. If no
  /// reaction is defined, the result is `defaultData`.
  const HitReactionAbilityData* GetOverrideContatctAbilityData(const PawnProto& owner, const PawnProto& instigator,
                                                               bool bypass, const HitReactionAbilityData* defaultData,
                                                               const HitReactionAbilityData* exoticData,
                                                               AttackType type, bool& success) const;
  /// Returns whether the two reactions are used at all. An editor can hide them otherwise.
  bool DisplayContactOverrideAbilityData() const { return !m_ForceNoReaction && m_AttackTypes != AttackTypes::None; }

  static void Describe(Schema<DefensePhaseContactData>& schema);
};

/// Describes how a pawn takes hits during the phase.
struct DefensePhaseData : BasePhaseData {
  DefensePhaseContactData m_DefaultDefensePhaseContactData;
  std::vector<DefensePhaseContactData> m_OverrideDefensePhaseContactData;  // replace the default

  /// Returns the first override that covers the attack type, or the default. The three functions below use its result.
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
