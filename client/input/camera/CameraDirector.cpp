/*
 * Puts one of the arena's cameras in charge by activating its node and deactivating that of the
 * camera before. Gameplay events drive the changes: an entrance cinematic changes the chosen type,
 * while a match replay shows the celebration camera and leaves that type alone, so that the end of
 * the replay can return to it. Both ways end in Show, which keeps m_currentCamera in step with the
 * active node.
 */
#include "client/input/camera/CameraDirector.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/replay/ReplayManager.h"
#include "client/startup/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Zanter {

void CameraDirector::Describe(Schema<CameraDirector>& schema) {
  using T = CameraDirector;
  schema.Fields<&T::m_goalReplayDuration, &T::m_preGoalCelebrationDelay, &T::m_entranceDuration,
                &T::m_postEntranceDelay, &T::m_ballPossessionDuration, &T::m_preBallPossessionReplayDelay,
                &T::m_MainCameraList, &T::m_defaultGoalCelebrationCamera>();
}

void CameraTypePair::Describe(Schema<CameraTypePair>& schema) {
  schema.Fields<&CameraTypePair::m_Key, &CameraTypePair::m_Value>();
}

void CameraDirector::WhenWoken() {
  using Gameplay = EventsContainer::Gameplay;
  Gameplay::StartEntranceCinematic.Subscribe<&CameraDirector::OnStartEntranceCinematic>(this);
  Gameplay::StopEntranceCinematic.Subscribe<&CameraDirector::OnStopEntranceCinematic>(this);
  Gameplay::StartReplay.Subscribe<&CameraDirector::OnStartReplay>(this);
  Gameplay::StopReplay.Subscribe<&CameraDirector::OnStopReplay>(this);
  if (m_defaultGoalCelebrationCamera) m_defaultGoalCelebrationCamera->GetNode().SetActive(false);
  for (const CameraTypePair& pair : m_MainCameraList) {
    // The first pair of a key counts, as GetCameraByType stops there too. Addresses tell a
    // duplicate: with the keys InGame, Entrance, InGame, the third pair finds the first one and is
    // reported.
    if (&pair != &*std::ranges::find(m_MainCameraList, pair.m_Key, &CameraTypePair::m_Key)) {
      Logs::LogError(Logs::Cat::CUTSCENES,
                     "CameraDirector - There is already a camera registered for {0}, please clean the CameraDirector",
                     pair.m_Key);
    } else if (pair.m_Value) {
      pair.m_Value->GetNode().SetActive(false);
    }
  }
  // Has to follow the loop, which would otherwise deactivate the camera that this has just shown.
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
  // A newer director may have taken the place already, and the end of an older one must not clear
  // it.
  if (Instance == this) Instance = nullptr;
}

void CameraDirector::SwitchToCamera(MainCameraType type) {
  const Ref<Camera> next = GetCameraByType(type);
  // Leaves m_currentCameraType untouched as well, so that OnStopReplay doesn't look for a camera
  // that the arena lacks.
  if (!next) return;
  m_currentCameraType = type;
  Show(next);
}

void CameraDirector::Show(const Ref<Camera>& camera) {
  // Without a celebration camera, the present one goes on filming through a replay.
  if (!camera || camera == m_currentCamera) return;
  if (m_currentCamera) m_currentCamera->GetNode().SetActive(false);
  camera->GetNode().SetActive(true);
  m_currentCamera = camera;
}

void CameraDirector::OnStartReplay(ReplayType type, PlayerBHV*) {
  if (ReplayManager::IsMatchReplay(type)) Show(m_defaultGoalCelebrationCamera);
}

Ref<Camera> CameraDirector::InGameCamera() {
  return Instance ? Instance->GetCameraByType(MainCameraType::InGame) : nullptr;
}

Ref<Camera> CameraDirector::GetCameraByType(MainCameraType type) const {
  const auto found = std::ranges::find(m_MainCameraList, type, &CameraTypePair::m_Key);
  return found == m_MainCameraList.end() ? nullptr : found->m_Value;
}

}  // namespace Zanter
