#include "client/input/CameraSystem.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/input/FPSCameraController.h"
#include "client/input/ZanterInputManager.h"
#include "client/startup/logging/Logs.h"
#include "engine/render/Camera.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

CameraSystem::CameraSystem() = default;
CameraSystem::~CameraSystem() = default;

void CameraSystem::Describe(Schema<CameraSystem>& schema) {
  using T = CameraSystem;
  schema.Fields<&T::m_DefaultCameraType, &T::m_regularCameraParams, &T::m_autoCameraParams, &T::m_FPSCameraParams,
                &T::m_CamAdhesionHorizontalActive, &T::m_CamAdhesionVerticalActive>();
}

void CameraSystem::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, -1, -1, 1000);
  m_camera = GetNode().Find<Camera>();
  m_camera->m_order = BehindMenus;
  const auto make = [this]<class T>(CameraType type, std::unique_ptr<T> controller) {
    m_cameraControllers[size_t(type)] = std::move(controller);
  };
  make(CameraType::Regular, std::make_unique<RegularCameraController>(*this, m_regularCameraParams));
  make(CameraType::AutoCam, std::make_unique<AutoCameraController>(*this, m_autoCameraParams));
  make(CameraType::FPSCam, std::make_unique<FPSCameraController>(*this, m_FPSCameraParams));
}

bool CameraSystem::IsSteeredByGamepad() const { return m_inputManager && m_inputManager->IsGamepadActive(); }

void CameraSystem::InitializeCameraSystem(PawnBase& pawn, const Ref<Node>& follow) {
  UnInitializeCamera();
  EventsContainer::Gameplay::EntranceEnd.Subscribe<&CameraSystem::OnEntranceEndEvent>(this);
  m_Pawn = &pawn;
  m_camera->m_order = BeforeMenus;
  m_LocalPlayerTransform = follow;
  m_inputManager = GetWorld().Find<ZanterInputManager>();
  if (Sounds* sounds = GetWorld().Get<Sounds>()) sounds->SetListener(&GetNode());

  m_CamTarget = {follow->Position(), follow->Rotation()};
  m_currentCameraType = m_cameraControllers[size_t(m_DefaultCameraType)] ? m_DefaultCameraType : CameraType::Regular;
  GetCurrentCamera().Activate(-1, false);
}

void CameraSystem::UnInitializeCamera() {
  if (!m_Pawn) return;
  EventsContainer::Gameplay::EntranceEnd.Unsubscribe<&CameraSystem::OnEntranceEndEvent>(this);
  m_Pawn = nullptr;
  if (m_camera) m_camera->m_order = BehindMenus;
}

void CameraSystem::SetCameraType(CameraType type, float activationTime, bool resetRotation) {
  if (type == m_currentCameraType) return;
  if (!m_cameraControllers[size_t(type)]) return Logs::LogError(Logs::Cat::CAMERA, "There is no camera {0}", type);
  m_currentCameraType = type;
  if (m_Pawn && m_LocalPlayerTransform) GetCurrentCamera().Activate(activationTime, resetRotation);
}

/// In real time: the player may look around while the game stands still.
void CameraSystem::OnLateUpdate(float) {
  if (m_Pawn && m_LocalPlayerTransform) GetCurrentCamera().LateUpdate(GetWorld().GetTime().RealDelta());
}

/// Comes down slowly from where the entrance was watched.
void CameraSystem::OnEntranceEndEvent() {
  if (m_currentCameraType != CameraType::Regular || !m_LocalPlayerTransform) return;
  GetCurrentCamera().Activate(m_regularCameraParams.m_activationDuration * 5, false);
}

}  // namespace Zanter
