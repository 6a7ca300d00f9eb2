#include "client/game/match/camera/CameraSystem.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/camera/FPSCameraController.h"
#include "client/game/match/camera/controllers/BallCameraController.h"
#include "client/game/match/camera/controllers/FocusCameraController.h"
#include "client/game/match/camera/controllers/FreeCameraController.h"
#include "client/game/match/camera/controllers/SplineCameraController.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/pawn/drone/DroneVisual.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

CameraSystem::CameraSystem() = default;
CameraSystem::~CameraSystem() = default;

Ref<CameraSystem> CameraSystem::InGame() {
  const Ref<Camera> camera = CameraDirector::InGameCamera();
  return camera ? camera->GetNode().Find<CameraSystem>() : nullptr;
}

void CameraSystem::Describe(Schema<CameraSystem>& schema) {
  using T = CameraSystem;
  schema
      .Fields<&T::m_DefaultCameraType, &T::m_regularCameraParams, &T::m_autoCameraParams,
              &T::m_arenaEntranceCameraParams, &T::m_ballCameraParams, &T::m_freeCameraParams, &T::m_focusCameraParams,
              &T::m_FPSCameraParams, &T::m_SplineCameraParams, &T::m_TimeAttackCameraActivationTimer,
              &T::m_CamAdhesionHorizontalActive, &T::m_CamAdhesionVerticalActive, &T::m_UnLockTargetOnCamInput,
              &T::m_SpeedPostProcessActiveStates, &T::m_SpeedPostProcessSpeedCurve, &T::m_SpeedPostProcessMinSpeed,
              &T::m_SpeedPostProcessMaxSpeed, &T::m_SpeedPostProcessLerpSpeed>();
}

void CameraSystem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, -1, -1, 1000);
  m_camera = GetNode().Find<Camera>();
  m_camera->m_order = BehindMenus;
  const auto make = [this]<class T>(CameraType type, std::unique_ptr<T> controller) {
    m_cameraControllerList[size_t(type)] = std::move(controller);
  };
  const FocusCameraParams& focus = m_focusCameraParams;
  if (focus.m_aimPitchAngleMaxThreshold <= focus.m_aimPitchAngleFollowThreshold) {
    Log(LogKind::Warning, "Aim Pitch Angle Max is less than the follow angle in Focus Camera Params");
  }
  if (focus.m_aimYawAngleMaxThreshold <= focus.m_aimYawAngleFollowThreshold) {
    Log(LogKind::Warning, "Aim Yaw Angle Max is less than the follow angle in Focus Camera Params");
  }

  make(CameraType::Regular, std::make_unique<RegularCameraController>(*this, m_regularCameraParams));
  make(CameraType::BallCam, std::make_unique<BallCameraController>(*this, m_ballCameraParams));
  make(CameraType::AutoCam, std::make_unique<AutoCameraController>(*this, m_autoCameraParams));
  make(CameraType::FreeCam, std::make_unique<FreeCameraController>(*this, m_freeCameraParams));
  make(CameraType::FocusCam, std::make_unique<FocusCameraController>(*this, m_focusCameraParams));
  make(CameraType::FPSCam, std::make_unique<FPSCameraController>(*this, m_FPSCameraParams));
  make(CameraType::SplineCam, std::make_unique<SplineCameraController>(*this, m_SplineCameraParams));
}

void CameraSystem::OnDestroying() {
  UnInitializeCamera();
  for (const auto& controller : m_cameraControllerList) {
    if (controller) controller->OnDestroying();
  }
}

/// The player may use several devices at once. While a finger or the mouse drags the view, the look input is its
/// position, otherwise that of a stick.
bool CameraSystem::IsControlledByGamepad() const {
  using namespace InputActionIds::CustomController::CustomController0;
  const Input* input = GetWorld().Get<Input>();
  return input && input->Value(RightRegionTouchPadX) == 0 && input->Value(RightRegionTouchPadY) == 0;
}

void CameraSystem::InitializeCameraSystem(PawnBase& pawn, const Ref<Node>& follow) {
  UnInitializeCamera();
  Listen<&CameraSystem::OnEntranceEndEvent>(EventsContainer::Gameplay::EntranceEnd);
  m_Pawn = &pawn;
  m_camera->m_order = BeforeMenus;
  m_LocalPlayerTransform = follow;
  m_DoHorizontalCameraAdhesion = m_CamAdhesionHorizontalActive;
  m_DoVerticalCameraAdhesion = m_CamAdhesionVerticalActive;
  for (const auto& controller : m_cameraControllerList) controller->Initialize();

  m_CamTarget = {follow->Position(), follow->Rotation()};
  m_GameplayCam = GetNode().WorldPose();
  m_currentCameraType = m_DefaultCameraType;
  GetCurrentCamera().Activate(-1, false);
}

void CameraSystem::UnInitializeCamera() {
  if (!m_Pawn) return;
  StopListening();
  GetCurrentCamera().Deactivate();
  m_Pawn = nullptr;
  if (m_camera) m_camera->m_order = BehindMenus;
}

void CameraSystem::UpdateLocalPlayer(PawnProto& pawn) {
  m_Pawn = &pawn;
  m_LocalPlayerTransform = pawn.ProtoBB().CurrentProtoVisual();
}

void CameraSystem::UpdateLocalPlayer(DroneBHV& drone) {
  m_Pawn = &drone;
  m_LocalPlayerTransform = &drone.DroneBB().m_droneVisualScript->GetNode();
}

void CameraSystem::UpdateLocalPlayer(PlayerBHV& player) {
  m_Pawn = &player;
  m_LocalPlayerTransform = player.m_playerModel;
}

void CameraSystem::SetBallCamTarget(const Ref<Node>& target) {
  static_cast<BallCameraController&>(*m_cameraControllerList[size_t(CameraType::BallCam)]).SetCurTarget(target);
}

void CameraSystem::SetCameraType(CameraType type, float activationTime, bool resetRotation) {
  if (type == m_currentCameraType) return;
  const bool isRunning = m_Pawn && m_LocalPlayerTransform;
  if (isRunning) GetCurrentCamera().Deactivate();
  m_currentCameraType = type;
  if (isRunning) GetCurrentCamera().Activate(activationTime, resetRotation);
}

/// Uses real time, so that players can look around while the game is paused.
void CameraSystem::OnLateUpdate(float) {
  if (!m_Pawn || !m_LocalPlayerTransform) return;
  const float deltaTime = GetWorld().GetTime().RealDelta();
  m_CamShake.Advance(deltaTime);
  GetNode().SetWorldPose(m_GameplayCam);
  GetCurrentCamera().LateUpdate(deltaTime);
  m_GameplayCam = GetNode().WorldPose();
  if (m_QuickPeekBehind && m_currentCameraType != CameraType::BallCam) {
    GetNode().SetWorldPose(GetCurrentCamera().QuickPeek());
  }
}

// Entrance and time attack

void CameraSystem::OnEntranceStartEvent() { WatchEntrance(m_arenaEntranceCameraParams, -1); }

/// Moves the camera slowly from the position for the entrance to its normal position.
void CameraSystem::OnEntranceEndEvent() {
  WatchEntrance(m_regularCameraParams, m_regularCameraParams.m_activationDuration * 5);
}

void CameraSystem::WatchEntrance(const RegularCameraParams& params, float activationTime) {
  if (m_currentCameraType != CameraType::Regular || !m_LocalPlayerTransform) return;
  static_cast<RegularCameraController&>(GetCurrentCamera()).SetParams(params);
  GetCurrentCamera().Activate(activationTime, false);
}

void CameraSystem::OnTimeAttackReset() {
  if (!m_Pawn || !m_LocalPlayerTransform) return;
  m_GameplayCam.m_rotation = m_LocalPlayerTransform->Rotation();
  GetNode().SetRotation(m_GameplayCam.m_rotation);
  GetCurrentCamera().Activate(m_TimeAttackCameraActivationTimer, true);
}

}  // namespace Zanter
