#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"
#include "shared/abilities/data/ColliderPart.h"
#include "shared/abilities/data/PawnInteractionFilters.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/system/AbilityEventMap.h"

#include <optional>

namespace Engine {
class Collider;
}

namespace Zanter {

class PawnProto;
class PawnSettings;
struct GameplayAttributes;

/// A swipe, drawn out to the borders of the swipe pad.
struct SwipeExtent {
  Vec3 m_FirstPoint, m_LastPoint;              // on the pad's border, in its plane
  Vec3 m_FirstPointExtent, m_LastPointExtent;  // on the border of its extended area, in the world
};

/// The costs, targeting and geometry that abilities share.
class AbilityUtils {
public:
  template <Flags E> static constexpr bool HasAMatchingTag(E current, E needed) { return HasAny(current, needed); }

  static AbilityEventType ConvertToAbilityEventType(AbilityStatus status) { return AbilityEventType(status); }
  static AbilityEventType ConvertToAbilityEventType(ClientAbilityStatus status) {
    return AbilityEventType(int32_t(AbilityEventType::FirstClientType) + int32_t(status));
  }

  // Costs. Mana must cover the whole amount; any stamina at all pays a stamina cost. A resource that the character
  // doesn't use costs nothing.
  static bool CheckCostOnGameplayEffectInternal(GameplayEffectSpan costs, const GameplayAttributes& attributes,
                                                const PawnSettings& settings);
  static bool CheckCostOnGameplayEffect(GameplayEffectSpan costs, const PawnProto& pawn);
  static bool CheckCost(const BaseAbilityData& data, const GameplayAttributes& attributes,
                        const PawnSettings& settings);
  /// Takes the start costs from the pawn at once.
  static void ApplyCost(const BaseAbilityData& data, PawnProto& pawn);

  /// Whether `self` may affect `other`: never one who is dead or suspended.
  static bool IsAValidPawn(const PawnProto& other, const PawnProto& self, PawnInteractionFilters filters);
  /// The same for the pawn that a collider belongs to. `hit` becomes that pawn, or none.
  static bool IsColliderAValidPawn(const Collider& collider, const PawnProto& self, PawnInteractionFilters filters,
                                   PawnProto** hit = nullptr);
  static bool IsCollidingWithMySelf(const Collider& collider, const PawnProto& self);
  /// The first of the parts; the head when there is none.
  static ColliderPart ComputeColliderPartFromParts(ColliderParts parts);

  /// Tilts the pawn's swipe pad by the camera's pitch, in degrees, and extends a swipe on it. Its points run from -1 to
  /// 1. None for a body without a pad, and for a swipe that has no direction or misses the pad.
  static std::optional<SwipeExtent> ComputeSwipePointExtent(const PawnProto& pawn, float cameraAngle, Vec2 first,
                                                            Vec2 last);

  /// The walkable ground that the pawn aims at, or that lies below the end of its reach. Without any, the position
  /// stays as it is, and the result is false.
  static bool FindValidPosition(PawnProto& owner, float maxDistance, Vec3& position);
  /// Where the camera of the pawn's command is: shots start there.
  static Vec3 GetCameraPosition(PawnProto& pawn);
};

}  // namespace Zanter
