#include "shared/abilities/system/AbilityUtils.h"

#include "base/math/GameplayMathHelpers.h"
#include "base/utils/LayerInfo.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionWorld.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/effects/GameplayEffect.h"
#include "shared/pawn/core/PawnCollider.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

#include <bit>

namespace Zanter {
namespace {

constexpr float CostTickTime = 0.1f;   // in seconds; periodic costs with a longer period aren't applied
constexpr float SwipePadHalfSize = 5;  // size of the pad's mesh at a scale of 1
constexpr float SwipeOvershoot = 10;   // larger than any pad
constexpr float DeepestGroundBelow = 100;

PawnProto* PawnOf(const Collider& collider) {
  const Ref<PawnCollider> found = collider.GetNode().Find<PawnCollider>(In::Parents);
  return found ? found->PawnProto() : nullptr;
}

/// The pad is a horizontal plane that was rotated upright, so its width is the z scale.
Vec3 HalfSizeOf(const Node& pad) {
  const Vec3 scale = pad.LocalPose().m_scale;
  return Vec3{scale.z, scale.x, 0} * SwipePadHalfSize;
}

/// Moves both points outwards along their line to the border of the pad. Returns false if the line misses the pad.
bool ExtendToBorder(const Node& pad, Vec3 direction, Vec3& first, Vec3& last) {
  const Vec3 half = HalfSizeOf(pad), overshoot = direction * SwipeOvershoot;
  return GameplayMathHelpers::IntersectSegmentWithAABBox(first - overshoot, last + overshoot, -half, half, first, last);
}

void TiltSwipePad(Node& pivot, const PawnProto& pawn, float cameraAngle) {
  const ProtoVisual& body = pawn.ProtoBB().CurrentVisual();
  Vec3 position = pivot.LocalPose().m_position;
  if (body.m_Spine2Transform) position.y = body.m_Spine2Transform->Position().y - pawn.GetNode().Position().y;
  pivot.SetLocalPosition(position);
  const Vec3 angles = pivot.Rotation().ToEuler();
  pivot.SetRotation(Quat::FromEuler(cameraAngle, angles.y, angles.z));
}

std::optional<RayHit> FindDoorBefore(PawnProto& owner, Vec3 ground, std::span<const ColliderId> openDoors = {}) {
  const Vec3 offset = ground - owner.GetNode().Position();
  const Ray ray{owner.GetNode().Position() + Vec3::Up, offset.Normalized()};
  const QueryFilter closedDoors{.m_layers = 1u << LayerInfo::DoorLayerID, .m_ignored = openDoors};
  return owner.World().Collision().Raycast(ray, offset.Length(), closedDoors);
}

}  // namespace

// Costs

bool AbilityUtils::CheckCostOnGameplayEffectInternal(GameplayEffectSpan costs, const GameplayAttributes& attributes,
                                                     const PawnSettings& settings) {
  return std::ranges::all_of(costs, [&](const Ref<GameplayEffectData>& cost) {
    if (!cost || !settings.Uses(cost->m_AttributeType)) return true;
    if (cost->m_AttributeType == GameplayAttributeType::Mana) return Abs(cost->m_Value) <= attributes.m_Mana.Value();
    return cost->m_AttributeType != GameplayAttributeType::Stamina || attributes.m_Stamina.Value() > 0;
  });
}

bool AbilityUtils::CheckCostOnGameplayEffect(GameplayEffectSpan costs, const PawnProto& pawn) {
  return CheckCostOnGameplayEffectInternal(costs, pawn.AbilitySystem().Attributes(), pawn.Settings());
}

bool AbilityUtils::CheckCost(const BaseAbilityData& data, const GameplayAttributes& attributes,
                             const PawnSettings& settings) {
  return CheckCostOnGameplayEffectInternal(data.m_CostAtStart, attributes, settings);
}

void AbilityUtils::ApplyCost(const BaseAbilityData& data, PawnProto& pawn) {
  for (const Ref<GameplayEffectData>& cost : data.m_CostAtStart) {
    if (!cost || !pawn.Settings().Uses(cost->m_AttributeType)) continue;
    GameplayEffect effect;
    effect.Activate({cost.Get(), cost->m_Value}, pawn.AbilitySystem().Attributes(), pawn, &pawn);
    effect.Tick(CostTickTime);
  }
}

// Targets

bool AbilityUtils::IsAValidPawn(const PawnProto& other, const PawnProto& self, PawnInteractionFilters filters) {
  using enum PawnInteractionFilters;
  if (other.IsDeadOrSuspended()) return false;
  return HasAny(filters, &other == &self ? Self : other.GetTeamId() == self.GetTeamId() ? Allies : Enemies);
}

bool AbilityUtils::IsColliderAValidPawn(const Collider& collider, const PawnProto& self, PawnInteractionFilters filters,
                                        PawnProto** hit) {
  PawnProto* const other = PawnOf(collider);
  if (hit) *hit = other;
  return other && IsAValidPawn(*other, self, filters);
}

bool AbilityUtils::IsCollidingWithMySelf(const Collider& collider, const PawnProto& self) {
  return PawnOf(collider) == &self;
}

ColliderPart AbilityUtils::ComputeColliderPartFromParts(ColliderParts parts) {
  const auto first = ColliderPart(std::countr_zero(uint32_t(parts)));
  return first <= ColliderPart::Right_Foot ? first : ColliderPart::Head;
}

// Geometry

std::optional<SwipeExtent> AbilityUtils::ComputeSwipePointExtent(const PawnProto& pawn, float cameraAngle, Vec2 first,
                                                                 Vec2 last) {
  const ProtoVisual& body = pawn.ProtoBB().CurrentVisual();
  const Node *pad = body.m_SwipePadPlaneTransform.Get(), *area = body.m_SwipePadPlaneExtendTransform.Get();
  if (!pad || !area || first == last) return std::nullopt;
  Node& pivot = *pad->Parent();
  TiltSwipePad(pivot, pawn, cameraAngle);

  const Vec3 half = HalfSizeOf(*pad);
  Vec3 from = Scale({first.x, first.y, 0}, half), to = Scale({last.x, last.y, 0}, half);
  const Vec3 direction = (to - from).Normalized();
  if (!ExtendToBorder(*pad, direction, from, to)) return std::nullopt;
  Vec3 outerFrom = from, outerTo = to;
  if (!ExtendToBorder(*area, direction, outerFrom, outerTo)) return std::nullopt;

  const Pose space = pivot.WorldPose();
  const Vec3 middle = area->LocalPose().m_position;
  return SwipeExtent{from, to, space.TransformPoint(middle + outerFrom), space.TransformPoint(middle + outerTo)};
}

Vec3 AbilityUtils::GetCameraPosition(PawnProto& pawn) {
  return pawn.GetNode().Position() + pawn.GetNode().Rotation() * pawn.Context().m_Input.m_CameraOffset;
}

bool AbilityUtils::IsBehindDoor(PawnProto& owner, Vec3 ground) { return FindDoorBefore(owner, ground).has_value(); }

std::optional<Vec3> AbilityUtils::StopAtDoor(PawnProto& owner, Vec3 ground, std::span<const ColliderId> openDoors) {
  constexpr float ClearOfDoor = 0.6f, ClearOfOwner = 1;  // in metres
  const Vec3 feet = owner.GetNode().Position();
  const std::optional<RayHit> door =
      FindDoorBefore(owner, ground + (ground - feet).Normalized() * ClearOfDoor, openDoors);
  if (!door) return ground;
  const Vec3 inFront = door->m_point - Vec3::Up + door->m_normal * ClearOfDoor;
  if (Distance(inFront, feet) < ClearOfOwner) return std::nullopt;
  return owner.World().Navigation()->Nearest(inFront, ClearOfDoor);
}

bool AbilityUtils::FindValidPosition(PawnProto& owner, float maxDistance, Vec3& position) {
  const NavigationMesh* mesh = owner.World().Navigation();
  if (!mesh) return false;
  const CollisionWorld& world = owner.World().Collision();
  const QueryFilter walls{.m_layers = 1u << LayerInfo::WorldLayerID};
  const auto standNear = [&](const std::optional<RayHit>& hit) {
    const std::optional<Vec3> ground = hit ? mesh->Nearest(hit->m_point, maxDistance) : std::nullopt;
    if (ground) position = *ground;
    return ground.has_value();
  };

  const Vec3 origin = GetCameraPosition(owner);
  const Vec3 direction = owner.Context().m_Input.m_CameraForward.Normalized();
  const std::optional<RayHit> aimedAt = world.Raycast({origin, direction}, maxDistance, walls);
  if (standNear(aimedAt)) return true;
  if (aimedAt) maxDistance = aimedAt->m_distance;
  return standNear(world.Raycast({origin + direction * maxDistance, -Vec3::Up}, DeepestGroundBelow, walls));
}

}  // namespace Zanter
