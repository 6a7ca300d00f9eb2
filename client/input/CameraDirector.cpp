#include "client/input/CameraDirector.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/ReplayManager.h"
#include "client/startup/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

namespace Zanter {

void CameraDirector::Describe(Schema<CameraDirector>& schema) {
  schema.Fields<&CameraDirector::m_inGameCamera, &CameraDirector::m_entranceCamera,
                &CameraDirector::m_defaultGoalCelebrationCamera>();
}

void CameraDirector::WhenWoken() {
  using Gameplay = EventsContainer::Gameplay;
  Gameplay::StartEntranceCinematic.Subscribe<&CameraDirector::OnStartEntranceCinematic>(this);
  Gameplay::StopEntranceCinematic.Subscribe<&CameraDirector::OnStopEntranceCinematic>(this);
  Gameplay::StartReplay.Subscribe<&CameraDirector::OnStartReplay>(this);
  Gameplay::StopReplay.Subscribe<&CameraDirector::OnStopReplay>(this);
  for (const Ref<Camera>& camera : {m_inGameCamera, m_entranceCamera, m_defaultGoalCelebrationCamera}) {
    if (camera) camera->GetNode().SetActive(false);
  }
  SwitchToCamera(MainCameraType::InGame);
  if (!CurrentCamera()) {
    Logs::LogError(Logs::Cat::CUTSCENES, "CameraDirector.DoInitialize(): InGame camera not selected");
  }
  Instance = this;
}

void CameraDirector::WhenDestroyed() {
  using Gameplay = EventsContainer::Gameplay;
  Gameplay::StartEntranceCinematic.Unsubscribe<&CameraDirector::OnStartEntranceCinematic>(this);
  Gameplay::StopEntranceCinematic.Unsubscribe<&CameraDirector::OnStopEntranceCinematic>(this);
  Gameplay::StartReplay.Unsubscribe<&CameraDirector::OnStartReplay>(this);
  Gameplay::StopReplay.Unsubscribe<&CameraDirector::OnStopReplay>(this);
  if (Instance == this) Instance = nullptr;
}

void CameraDirector::SwitchToCamera(MainCameraType type) {
  const Ref<Camera> next = GetCameraByType(type);
  if (!next) return;
  m_currentCameraType = type;
  Show(next);
}

void CameraDirector::Show(const Ref<Camera>& camera) {
  if (!camera || camera == m_currentCamera) return;
  if (m_currentCamera) m_currentCamera->GetNode().SetActive(false);
  camera->GetNode().SetActive(true);
  m_currentCamera = camera;
}

void CameraDirector::OnStartReplay(ReplayType type, PlayerBHV*) {
  if (ReplayManager::IsMatchReplay(type)) Show(m_defaultGoalCelebrationCamera);
}

Ref<Camera> CameraDirector::GetCameraByType(MainCameraType type) const {
  switch (type) {
    case MainCameraType::None: return {};
    case MainCameraType::InGame: return m_inGameCamera;
    case MainCameraType::Entrance: return m_entranceCamera;
  }
  return {};
}

}  // namespace Zanter
