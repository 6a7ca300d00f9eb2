#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"
#include "shared/abilities/data/ColliderPart.h"
#include "shared/abilities/data/PawnInteractionFilters.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/system/AbilityEventMap.h"

#include <optional>
#include <span>

namespace Engine {
class Collider;
enum class ColliderId : uint64_t;
}  // namespace Engine

namespace Zanter {

class PawnProto;
class PawnSettings;
struct GameplayAttributes;

/// The line of a swipe, extended to the borders of the pawn's swipe pad.
struct SwipeExtent {
  Vec3 m_FirstPoint, m_LastPoint;              // points on the pad's border, in the pad's plane
  Vec3 m_FirstPointExtent, m_LastPointExtent;  // points on the border of the pad's extended area, in world space
};

/// Costs, targeting and geometry shared by the abilities.
class AbilityUtils {
public:
  template <Flags E> static constexpr bool HasAMatchingTag(E current, E needed) { return HasAny(current, needed); }

  static AbilityEventType ConvertToAbilityEventType(AbilityStatus status) { return AbilityEventType(status); }
  static AbilityEventType ConvertToAbilityEventType(ClientAbilityStatus status) {
    return AbilityEventType(int32_t(AbilityEventType::FirstClientType) + int32_t(status));
  }

  // These return whether a pawn can pay a cost. Mana must cover the whole amount; a stamina cost can be paid with any
  // stamina above zero. A resource that the character doesn't use costs nothing.
  static bool CheckCostOnGameplayEffectInternal(GameplayEffectSpan costs, const GameplayAttributes& attributes,
                                                const PawnSettings& settings);
  static bool CheckCostOnGameplayEffect(GameplayEffectSpan costs, const PawnProto& pawn);
  static bool CheckCost(const BaseAbilityData& data, const GameplayAttributes& attributes,
                        const PawnSettings& settings);
  /// Subtracts the start costs from the pawn's attributes immediately.
  static void ApplyCost(const BaseAbilityData& data, PawnProto& pawn);

  /// Returns whether `self` may affect `other`. Dead and suspended pawns can't be affected.
  static bool IsAValidPawn(const PawnProto& other, const PawnProto& self, PawnInteractionFilters filters);
  /// Does the same for the pawn that the collider belongs to. Sets `hit` to that pawn, or to null.
  static bool IsColliderAValidPawn(const Collider& collider, const PawnProto& self, PawnInteractionFilters filters,
                                   PawnProto** hit = nullptr);
  static bool IsCollidingWithMySelf(const Collider& collider, const PawnProto& self);
  /// Reduces a set of body parts to the one that ColliderPart lists first. Returns the head if the set is empty.
  static ColliderPart ComputeColliderPartFromParts(ColliderParts parts);

  /// Tilts the pawn's swipe pad by the camera's pitch, in degrees, and extends a swipe on it. The swipe's points range
  /// from -1 to 1. Returns nullopt if the body has no pad, or if the swipe has no direction or misses the pad.
  static std::optional<SwipeExtent> ComputeSwipePointExtent(const PawnProto& pawn, float cameraAngle, Vec2 first,
                                                            Vec2 last);

  /// Sets `position` to the walkable ground that the pawn aims at, or else to the ground below the end of its reach.
  /// Returns false, and leaves `position` unchanged, if there is none.
  static bool FindValidPosition(PawnProto& owner, float maxDistance, Vec3& position);
  /// Returns whether a door stands between the pawn and a place on the ground. Shots and placed walls don't reach
  /// through doors, not even through that of the pawn's own team.
  static bool IsBehindDoor(PawnProto& owner, Vec3 ground);
  /// Returns `ground`, or a place in front of the door if `ground` is behind or too close to one. Nullopt if there is
  /// no room between the pawn and the door. The colliders in `openDoors` stop nothing.
  static std::optional<Vec3> StopAtDoor(PawnProto& owner, Vec3 ground, std::span<const ColliderId> openDoors = {});
  /// Position of the camera in the pawn's current command. Shots start there.
  static Vec3 GetCameraPosition(PawnProto& pawn);
};

}  // namespace Zanter
