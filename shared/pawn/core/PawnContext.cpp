#include "shared/pawn/core/PawnContext.h"

#include "shared/pawn/data/PawnSettings.h"
#include "shared/pawn/prediction/SimulatedCommand.h"

#include <limits>
#include <utility>

namespace Zanter {

constexpr float Infinity = std::numeric_limits<float>::infinity();

PawnContext::PawnContext(const PawnSettings& settings)
    : m_PawnSettings(settings),
      m_MovementPhaseData(&settings.m_DefaultMovementData),
      m_PhysicPhaseData(&settings.m_DefaultPhysicData),
      m_PreviousPhysicPhaseData(m_PhysicPhaseData),
      m_DefensePhaseData(&settings.m_DefaultDefensePhaseData),
      m_PreviousDefensePhaseData(m_DefensePhaseData),
      m_AnimationPhaseData(&settings.m_DefaultaAnimationPhaseData),
      m_InstigatorProjectilePosition{Infinity, Infinity, Infinity} {}

void PawnContext::Setup(const ControlInputClass& command) {
  m_Input = GetSimulatedCommand(command);
  m_MovementPhaseData = &m_PawnSettings.m_DefaultMovementData;
  m_PreviousPhysicPhaseData = std::exchange(m_PhysicPhaseData, &m_PawnSettings.m_DefaultPhysicData);
  m_PreviousDefensePhaseData = std::exchange(m_DefensePhaseData, &m_PawnSettings.m_DefaultDefensePhaseData);
  m_PreviousAnimationPhaseData = std::exchange(m_AnimationPhaseData, &m_PawnSettings.m_DefaultaAnimationPhaseData);
  m_PreviousCameraPhaseData = std::exchange(m_CameraPhaseData, nullptr);
  m_PreviousGameplayEffectPhaseData = std::exchange(m_GameplayEffectPhaseData, nullptr);
  m_PreviousFeedbackPhaseData = std::exchange(m_FeedbackPhaseData, nullptr);
  m_PreviousCollisionPhaseDatas = std::exchange(m_CollisionPhaseDatas, {});
  m_CollisionAbilityUse = {};

  m_MovementPhaseDataChanged = false;
  m_AbilityTime = 0;
  m_TargetTransform = nullptr;
  m_BillboardTargetTransform = nullptr;
  m_InstigatorProjectilePosition = {Infinity, Infinity, Infinity};

  m_NewCameraPhaseDataStarted = false;
  m_TargetID = m_Input.m_BillboardTargetNetworkID;
  m_CameraModeType = CameraPhaseData::CameraModeTypes::FirstPerson;
  m_CameraFovOverride = 0;
  m_IsFollowingTarget = false;
  m_IsFollowingHitDirection = false;
  m_FollowingHitDirectionSpeed = 0;
  m_IsCameraControlDisabled = false;
  m_DisableCameraAdhesion = false;
  m_DisableLockTarget = false;
  m_DoLookAt = false;
}

void PawnContext::CopyCameraPhase(const CameraPhaseData& phase) {
  m_CameraModeType = phase.m_CameraModeType;
  m_CameraFovOverride = phase.m_OverrideFov ? phase.m_FovOverride : 0;
  m_IsFollowingTarget = phase.m_IsFollowingTarget;
  m_IsFollowingHitDirection = phase.m_IsFollowingHitDirection;
  m_FollowingHitDirectionSpeed = phase.m_FollowingHitDirectionSpeed;
  m_IsCameraControlDisabled = phase.m_DisableCameraControl;
  m_DisableCameraAdhesion = phase.m_DisableAdhesion;
  m_DisableLockTarget = phase.m_DisableTargetLock;
  m_DoLookAt = phase.m_DoLookAt;
}

}  // namespace Zanter
