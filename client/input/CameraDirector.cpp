#include "client/input/CameraDirector.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/startup/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

namespace Zanter {

void CameraDirector::Describe(Schema<CameraDirector>& schema) {
  schema.Fields<&CameraDirector::m_inGameCamera, &CameraDirector::m_entranceCamera>();
}

void CameraDirector::WhenWoken() {
  using Gameplay = EventsContainer::Gameplay;
  Gameplay::StartEntranceCinematic.Subscribe<&CameraDirector::OnStartEntranceCinematic>(this);
  Gameplay::StopEntranceCinematic.Subscribe<&CameraDirector::OnStopEntranceCinematic>(this);
  for (const Ref<Camera>& camera : {m_inGameCamera, m_entranceCamera}) {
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
  if (Instance == this) Instance = nullptr;
}

void CameraDirector::SwitchToCamera(MainCameraType type) {
  const Ref<Camera> next = GetCameraByType(type);
  if (type == m_currentCameraType || !next) return;
  if (const Ref<Camera> current = CurrentCamera()) current->GetNode().SetActive(false);
  next->GetNode().SetActive(true);
  m_currentCameraType = type;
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
