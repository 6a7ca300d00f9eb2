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

/// Data that the handlers of a pawn share during one tick. It starts with the default phases of the character. Running
/// abilities then replace them with their own, and movement, physics and camera use the result. Phases belong to
/// assets, which outlive every pawn.
struct PawnContext {
  static constexpr uint32_t NoTarget = 0xFFFFFFFF;
  template <class T> using PerHand = std::array<T, size_t(WeaponAnchors::Count)>;  // indexed by WeaponAnchors

  explicit PawnContext(const PawnSettings& settings);
  PawnContext(const PawnContext&) = delete;

  /// Resets the context to the defaults at the beginning of a tick.
  void Setup(const ControlInputClass& command);
  /// Copies the settings of a camera phase to the fields below.
  void CopyCameraPhase(const CameraPhaseData& phase);

  const PawnSettings& m_PawnSettings;
  ControlInputClass m_Input;  // rounded to wire precision, as client and server simulate it
  ProtoActionStateMessageData m_ActionState;

  // Active phases, and those of the previous tick. Phases without a default in PawnSettings are null unless an ability
  // sets them.
  const MovementPhaseData* m_MovementPhaseData;
  const PhysicPhaseData *m_PhysicPhaseData, *m_PreviousPhysicPhaseData;
  const DefensePhaseData *m_DefensePhaseData, *m_PreviousDefensePhaseData;
  const AnimationPhaseData *m_AnimationPhaseData, *m_PreviousAnimationPhaseData = nullptr;
  const CameraPhaseData *m_CameraPhaseData = nullptr, *m_PreviousCameraPhaseData = nullptr;
  const GameplayEffectPhaseData *m_GameplayEffectPhaseData = nullptr, *m_PreviousGameplayEffectPhaseData = nullptr;
  const FeedbackPhaseData *m_FeedbackPhaseData = nullptr, *m_PreviousFeedbackPhaseData = nullptr;
  PerHand<const CollisionPhaseData*> m_CollisionPhaseDatas{}, m_PreviousCollisionPhaseDatas{};
  PerHand<BaseAbility*> m_CollisionAbilityUse{};  // abilities that the collision phases belong to

  // Movement
  bool m_MovementPhaseDataChanged = false;  // true in the tick in which an ability's phase begins
  float m_AbilityTime = 0;                  // seconds since the container of the moving ability has started
  Ref<Node> m_TargetTransform;              // target that the pawn is locked on to
  Ref<Node> m_BillboardTargetTransform;     // target that the player aims at
  Vec3 m_HitDirection;                      // direction of the last hit, away from the attacker; never reset
  Vec3 m_InstigatorProjectilePosition;      // infinite if there is no projectile

  // Camera
  bool m_NewCameraPhaseDataStarted = false;
  uint32_t m_TargetID = NoTarget;
  CameraPhaseData::CameraModeTypes m_CameraModeType = CameraPhaseData::CameraModeTypes::FirstPerson;
  int32_t m_CameraFovOverride = 0;  // 0 means no override
  bool m_IsFollowingTarget = false;
  bool m_IsFollowingHitDirection = false;
  float m_FollowingHitDirectionSpeed = 0;
  bool m_IsCameraControlDisabled = false;
  bool m_DisableCameraAdhesion = false;  // turns off aim assist
  bool m_DisableLockTarget = false;
  bool m_DoLookAt = false;

  // The body parts that were hit in this tick and in the previous one, see SetColliderParts.
  ColliderParts m_ColliderParts = ColliderParts::None, m_PreviousColliderParts = ColliderParts::None;

  void SetColliderParts(ColliderParts parts) {
    m_PreviousColliderParts = m_ColliderParts;
    m_ColliderParts = parts;
  }
};

}  // namespace Zanter
