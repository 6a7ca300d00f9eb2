#pragma once
#include "engine/object/Object.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/data/AttackType.h"
#include "shared/abilities/data/ColliderPart.h"

#include <vector>

namespace Zanter {
using namespace Engine;

class GameplayEffectData;
class HitReactionAbilityData;
class PawnProto;

/// The result of an attack or projectile that hits certain parts of the body.
struct HitColliderZoneParameters {
  enum class FeedbackType : int32_t { Normal, Critical };

  bool m_HideBodyPart = false;  // true for the default entry, for which editors show no parts
  ColliderParts m_BodyPartsOr = ColliderParts::None;
  FeedbackType m_ColliderFeedback = FeedbackType::Normal;
  std::vector<Ref<GameplayEffectData>> m_AttackEffectData;
  AttackType m_AttackType = AttackType::Light;
  bool m_ForceContactFailure = false;  // the hit can't be blocked
  Ref<HitReactionAbilityData> m_ExoticContactResultAbilityData;

  /// Tags of the reaction that this zone causes on the pawn, according to the pawn's settings.
  AbilityTags GetAbilityCurrentTags(const PawnProto& pawn) const;

  static void Describe(Schema<HitColliderZoneParameters>& schema);
};

/// The hit zones of an attack or projectile. Its data class derives from this one, and must describe both fields.
struct HitColliderZones {
  HitColliderZoneParameters m_DefaultHitColliderParameters{.m_HideBodyPart = true};
  std::vector<HitColliderZoneParameters> m_OverrideHitColliderParameters;

  /// Returns the first override that contains one of the parts, or else the default.
  const HitColliderZoneParameters& GetCurrentHitCollider(ColliderParts parts) const;
};

}  // namespace Zanter
