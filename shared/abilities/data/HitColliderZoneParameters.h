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

/// What an attack or a projectile does where it hits certain parts of a body.
struct HitColliderZoneParameters {
  enum class FeedbackType : int32_t { Normal, Critical };

  bool m_HideBodyPart = false;  // the entry that holds for all parts: an editor shows none for it
  ColliderParts m_BodyPartsOr = ColliderParts::None;
  FeedbackType m_ColliderFeedback = FeedbackType::Normal;
  std::vector<Ref<GameplayEffectData>> m_AttackEffectData;
  AttackType m_AttackType = AttackType::Light;
  bool m_ForceContactFailure = false;  // no defence succeeds against it
  Ref<HitReactionAbilityData> m_ExoticContactResultAbilityData;

  /// The tags of the reaction that this zone causes on the pawn, as far as the pawn's own settings tell it.
  AbilityTags GetAbilityCurrentTags(const PawnProto& pawn) const;

  static void Describe(Schema<HitColliderZoneParameters>& schema);
};

/// The hit zones of an attack or a projectile. Its data derives from this, and lists both fields.
struct HitColliderZones {
  HitColliderZoneParameters m_DefaultHitColliderParameters{.m_HideBodyPart = true};
  std::vector<HitColliderZoneParameters> m_OverrideHitColliderParameters;

  /// The first override that names one of the parts, else the default.
  const HitColliderZoneParameters& GetCurrentHitCollider(ColliderParts parts) const;
};

}  // namespace Zanter
