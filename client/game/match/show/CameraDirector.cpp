#include "client/game/match/show/CameraDirector.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/match/replay/ReplayManager.h"
#include "engine/render/Camera.h"
#include "engine/shots/Timeline.h"
#include "engine/shots/VirtualCamera.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"

#include <algorithm>

namespace Zanter {

void CameraDirector::Describe(Schema<CameraDirector>& schema) {
  using T = CameraDirector;
  schema.Fields<&T::m_goalReplayDuration, &T::m_preGoalCelebrationDelay, &T::m_entranceDuration,
                &T::m_postEntranceDelay, &T::m_ballPossessionDuration, &T::m_preBallPossessionReplayDelay,
                &T::m_MainCameraList, &T::m_ballPossessionReplayStartTime, &T::m_goalReplayStartTime,
                &T::m_actionCameraPairs, &T::m_followTargetCameraPairs, &T::m_actionCameraDuration,
                &T::m_cameraSwitchCooldown, &T::m_defaultVCamPriority>();
  schema.Optional<&T::m_clearShotCameras, &T::m_defaultGoalCelebrationCamera>();
}

void CameraTypePair::Describe(Schema<CameraTypePair>& schema) {
  schema.Fields<&CameraTypePair::m_Key, &CameraTypePair::m_Value>();
}

void FollowTargetCameraPair::Describe(Schema<FollowTargetCameraPair>& schema) {
  schema.Fields<&FollowTargetCameraPair::m_Camera, &FollowTargetCameraPair::m_TargetType>();
}

void ActionCameraPair::Describe(Schema<ActionCameraPair>& schema) {
  schema.Fields<&ActionCameraPair::m_ActionType, &ActionCameraPair::m_Camera>();
}

void CameraDirector::OnAwake(ZanterBehaviourRegister& rbr) {
  using Gameplay = EventsContainer::Gameplay;
  rbr.Set(this, false, 1000);
  Listen<&CameraDirector::OnStartEntranceCinematic>(Gameplay::StartEntranceCinematic);
  Listen<&CameraDirector::OnStopEntranceCinematic>(Gameplay::StopEntranceCinematic);
  Listen<&CameraDirector::OnStartReplay>(Gameplay::StartReplay);
  Listen<&CameraDirector::OnStopReplay>(Gameplay::StopReplay);
  DoInitialize();
  Instance = this;
}

void CameraDirector::OnDestroying() {
  if (Instance == this) Instance = nullptr;
}

// Main cameras

void CameraDirector::DoInitialize() {
  for (const CameraTypePair& pair : m_MainCameraList) {
    if (&pair != &*std::ranges::find(m_MainCameraList, pair.m_Key, &CameraTypePair::m_Key)) {
      Logs::LogError(Logs::Cat::CUTSCENES,
                     "CameraDirector - There is already a camera registered for {0}, please clean the CameraDirector",
                     pair.m_Key);
    } else if (pair.m_Value) {
      pair.m_Value->GetNode().SetActive(false);
    }
  }
  SwitchToCamera(MainCameraType::InGame);
  if (!CurrentCamera()) {
    Logs::LogError(Logs::Cat::CUTSCENES, "CameraDirector.DoInitialize(): InGame camera not selected");
  }
  StopTimeline();
}

void CameraDirector::SwitchToCamera(MainCameraType type) {
  const Ref<Camera> next = GetCameraByType(type);
  if (!next || type == m_currentCameraType) return;
  if (m_currentCamera) m_currentCamera->GetNode().SetActive(false);
  next->GetNode().SetActive(true);
  m_currentCameraType = type;
  m_currentCamera = next;
  m_rigBrain = next->GetNode().Find<CameraBrain>();
  m_director = next->GetNode().Find<TimelinePlayer>();
}

Ref<Camera> CameraDirector::InGameCamera() {
  return Instance ? Instance->GetCameraByType(MainCameraType::InGame) : nullptr;
}

Ref<Camera> CameraDirector::GetCameraByType(MainCameraType type) const {
  const auto found = std::ranges::find(m_MainCameraList, type, &CameraTypePair::m_Key);
  return found == m_MainCameraList.end() ? nullptr : found->m_Value;
}

// Replay cameras

void CameraDirector::OnUpdate(float deltatime) {
  if (!ReplayManager::IsMatchReplay(m_replayType)) return;
  m_timeInReplay += deltatime;
  m_timeSinceLastCameraSwitch += deltatime;
}

void CameraDirector::OnStartReplay(ReplayType type, PlayerBHV* starPlayer) {
  m_replayType = type;
  if (!ReplayManager::IsMatchReplay(type) || !EnableRigBrain()) return;
  const Ref<Node> ball = BallBHV::ModelOfMatch(GetWorld());
  SetCameraTargets(starPlayer ? starPlayer->m_playerModel : ball, ball);
  PlayTimelineFrom(type == ReplayType::Celebration ? m_goalReplayStartTime : m_ballPossessionReplayStartTime);
  m_timeInReplay = m_timeSinceLastCameraSwitch = 0;
  m_numActionsPlaying = 0;
  ResetVirtualCameraPriorities();
}

void CameraDirector::OnStopReplay() {
  if (!ReplayManager::IsMatchReplay(std::exchange(m_replayType, ReplayType::Undefined))) return;
  DisableRigBrain();
  StopTimeline();
  ResetVirtualCameraPriorities();
}

/// If a replay follows another one immediately, the camera's near plane already has the value for replays and must not
/// be stored.
bool CameraDirector::EnableRigBrain() {
  if (!m_rigBrain) return false;
  if (!m_rigBrain->IsEnabled()) m_nearClipBeforeReplay = m_currentCamera->m_near;
  m_rigBrain->SetEnabled(true);
  return true;
}

void CameraDirector::DisableRigBrain() {
  if (!m_rigBrain || !m_rigBrain->IsEnabled()) return;
  if (m_nearClipBeforeReplay > 0) m_currentCamera->m_near = m_nearClipBeforeReplay;
  m_rigBrain->SetEnabled(false);
}

void CameraDirector::SetCameraTargets(const Ref<Node>& player, const Ref<Node>& ball) {
  if (m_clearShotCameras) m_clearShotCameras->m_lookAt = ball;
  for (const auto& [camera, target] : m_followTargetCameraPairs) {
    if (target != CameraTarget::None)
      camera->m_follow = camera->m_lookAt = target == CameraTarget::Player ? player : ball;
  }
}

void CameraDirector::ResetVirtualCameraPriorities() {
  for (const FollowTargetCameraPair& pair : m_followTargetCameraPairs)
    pair.m_Camera->m_priority = m_defaultVCamPriority;
  m_lastHighestVCamPriority = m_defaultVCamPriority + 1;
  if (m_defaultGoalCelebrationCamera) m_defaultGoalCelebrationCamera->m_priority = m_lastHighestVCamPriority;
}

void CameraDirector::PlayPlayerActionCameraSequence(const Ref<VirtualCamera>& camera) {
  Run(ActionCameraSequence(camera));
}

Routine CameraDirector::ActionCameraSequence(Ref<VirtualCamera> camera) {
  if (camera->m_priority != m_lastHighestVCamPriority) {
    camera->m_priority = ++m_lastHighestVCamPriority;
    m_timeSinceLastCameraSwitch = 0;
  }
  ++m_numActionsPlaying;
  StopTimeline();
  co_await Seconds(m_actionCameraDuration);
  if (m_numActionsPlaying == 0) co_return;  // another replay has started in the meantime
  if (--m_numActionsPlaying > 0 || !ReplayManager::IsMatchReplay(m_replayType)) co_return;
  const float time = m_timeInReplay + m_goalReplayStartTime;
  PlayTimelineFrom(time);
  ResetVirtualCameraPriorities();
  m_timeSinceLastCameraSwitch = 0;
  Logs::LogInfo(Logs::Cat::GAMEPLAY,
                "CameraDirector.PlayPlayerActionCameraSequence(): Resuming at {0} after {1} in replay", time,
                m_timeInReplay);
}

void CameraDirector::PlayTimelineFrom(float seconds) {
  if (!m_director) return;
  m_director->Play();
  m_director->SetTime(seconds);
  m_director->Evaluate();
}

void CameraDirector::StopTimeline() {
  if (m_director) m_director->Stop();
}

void CameraDirector::WarningRemover() const { Logs::LogInfo(Logs::Cat::SYSTEM, "{0}", m_cameraSwitchCooldown); }

}  // namespace Zanter
