#pragma once
#include "engine/object/Node.h"
#include "shared/abilities/data/ColliderPart.h"
#include "shared/abilities/phases/PhaseDataContainer.h"
#include "shared/netcode/messages/pawn/ProtoActionStateMessageData.h"
#include "shared/netcode/ticks/ControlInputClass.h"

#include <array>

namespace Zanter {

class BaseAbility;
class PawnSettings;

/// Where the handlers of a pawn meet in one tick. It begins with the character's usual phases; then running abilities
/// put their own in their place, and movement, physics and camera act on what they find. Phases belong to assets, which
/// outlive every pawn.
struct PawnContext {
  static constexpr uint32_t NoTarget = 0xFFFFFFFF;
  template <class T> using OfEachHand = std::array<T, size_t(WeaponAnchors::Count)>;  // by WeaponAnchors

  explicit PawnContext(const PawnSettings& settings);
  PawnContext(const PawnContext&) = delete;

  /// Begins a tick.
  void Setup(const ControlInputClass& command);
  /// Copies what a camera phase says into the fields below.
  void TakeCameraOf(const CameraPhaseData& phase);

  const PawnSettings& m_PawnSettings;
  ControlInputClass m_Input;  // as both ends simulate it
  ProtoActionStateMessageData m_ActionState;

  // The phases that hold; those without a usual one may be none. Beside them those of the tick before.
  const MovementPhaseData* m_MovementPhaseData;
  const PhysicPhaseData *m_PhysicPhaseData, *m_PreviousPhysicPhaseData;
  const DefensePhaseData *m_DefensePhaseData, *m_PreviousDefensePhaseData;
  const AnimationPhaseData *m_AnimationPhaseData, *m_PreviousAnimationPhaseData = nullptr;
  const CameraPhaseData *m_CameraPhaseData = nullptr, *m_PreviousCameraPhaseData = nullptr;
  const GameplayEffectPhaseData *m_GameplayEffectPhaseData = nullptr, *m_PreviousGameplayEffectPhaseData = nullptr;
  const FeedbackPhaseData *m_FeedbackPhaseData = nullptr, *m_PreviousFeedbackPhaseData = nullptr;
  OfEachHand<const CollisionPhaseData*> m_CollisionPhaseDatas{}, m_PreviousCollisionPhaseDatas{};
  OfEachHand<BaseAbility*> m_CollisionAbilityUse{};  // whose they are

  // Movement
  bool m_MovementPhaseDataChanged = false;  // an ability's phase begins in this tick
  float m_AbilityTime = 0;                  // how long the container of the ability that moves the pawn has run
  Ref<Node> m_TargetTransform;              // whom the pawn is locked on
  Ref<Node> m_BillboardTargetTransform;     // whom its player aims at
  Vec3 m_HitDirection;                      // from whoever hit it last; stays
  Vec3 m_InstigatorProjectilePosition;      // infinite without one

  // Camera
  bool m_NewCameraPhaseDataStarted = false;
  uint32_t m_TargetID = NoTarget;
  CameraPhaseData::CameraModeTypes m_CameraModeType = CameraPhaseData::CameraModeTypes::FirstPerson;
  int32_t m_CameraFovOverride = 0;  // 0: none
  bool m_IsFollowingTarget = false;
  bool m_IsFollowingHitDirection = false;
  float m_FollowingHitDirectionSpeed = 0;
  bool m_IsCameraControlDisabled = false;
  bool m_DisableCameraAdhesion = false;
  bool m_DisableLockTarget = false;
  bool m_DoLookAt = false;

  // The body parts that were hit in this tick, and in the one before
  ColliderParts ColliderPartsHit() const { return m_ColliderParts; }
  ColliderParts PreviousColliderParts() const { return m_PreviousColliderParts; }
  void SetColliderParts(ColliderParts parts) {
    m_PreviousColliderParts = m_ColliderParts;
    m_ColliderParts = parts;
  }

private:
  ColliderParts m_ColliderParts = ColliderParts::None, m_PreviousColliderParts = ColliderParts::None;
};

}  // namespace Zanter
