#pragma once
#include "shared/abilities/data/HitColliderZoneParameters.h"
#include "shared/abilities/data/ProjectilePoolID.h"

#include <span>

namespace Zanter {

/// Describes the contact of an attack with a pawn, before the pawn's defence is taken into account.
struct ContactParameters {
  enum class ContactType : int32_t { SimpleAttack, Ranged, AoE };

  uint32_t m_InstigatorNetworkID = 0;
  std::span<const Ref<GameplayEffectData>> m_GameplayEffectData;  // effects of the hit zone; points into an asset
  AttackType m_AttackType = AttackType::Light;
  ColliderPart m_ColliderPart = ColliderPart::Head;
  uint32_t m_AttackID = 0;
  HitColliderZoneParameters::FeedbackType m_ColliderFeedbackType = HitColliderZoneParameters::FeedbackType::Normal;
  Ref<HitReactionAbilityData> m_ExoticContactResultData;
  ContactType m_Type = ContactType::SimpleAttack;
  bool m_ForceContactFailure = false;
  ProjectileHandle m_InstigatorProjectileHandle;  // invalid if there is no projectile

  void Setup(uint32_t instigator, uint32_t attackId, ContactType type, const HitColliderZoneParameters& zone,
             ColliderParts parts) {
    Setup(instigator, ProjectileHandle(), attackId, type, zone, parts);
  }
  void Setup(uint32_t instigator, ProjectileHandle projectile, uint32_t attackId, ContactType type,
             const HitColliderZoneParameters& zone, ColliderParts parts);
};

/// The result of a contact for the pawn that was hit.
struct CombatContact {
  uint32_t m_InstigatorNetworkID = 0;
  AttackType m_AttackType = AttackType::Light;
  float m_DamageValue = 0;
  uint32_t m_AttackId = 0;
  ColliderPart m_ColliderPart = ColliderPart::Head;

  void Initialize(const ContactParameters& contact, float damageValue) {
    *this = {contact.m_InstigatorNetworkID, contact.m_AttackType, damageValue, contact.m_AttackID,
             contact.m_ColliderPart};
  }
};

}  // namespace Zanter
