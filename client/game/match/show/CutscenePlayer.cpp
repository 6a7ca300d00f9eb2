#include "client/game/match/show/CutscenePlayer.h"

#include "base/logging/Logs.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/log/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void CutscenePlayer::Describe(Schema<CutscenePlayer>& schema) {
  using T = CutscenePlayer;
  schema.Fields<&T::m_CutsceneMap, &T::m_splitscreenDisplayerPrefab, &T::m_splitscreenRT>();
}

void CutscenePlayer::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_CutsceneMap->Initialize();
  m_splitscreenDisplayer = GetWorld().Instantiate(m_splitscreenDisplayerPrefab, {.m_parent = &GetNode()});
  m_splitscreenDisplayer->Hide();
  Instance = this;
}

double CutscenePlayer::GetDuration(Cutscenes cutscene) const {
  if (const Ref<Cutscene> prefab = m_CutsceneMap->Find(cutscene)) return prefab->GetDuration();
  Logs::LogError(Logs::Cat::CUTSCENES, "Missing cutscene {0} in CutsceneMap configuration file.", cutscene);
  return 0;
}

// Start

Ref<Cutscene> CutscenePlayer::PlayCutscene(Cutscenes cutscene, bool abortCurrent) {
  const Ref<Cutscene> prefab = m_CutsceneMap->Find(cutscene);
  if (!prefab) {
    Log(LogKind::Error, Format("CutscenePlayer::PlayCutscene Couldn't find a cutscene for : {0}", cutscene));
    return {};
  }
  const Ref<Cutscene> instance = GetWorld().Instantiate(prefab, {.m_parent = &GetNode()});
  if (abortCurrent || !IsPlaying()) return PlayCutscene(instance);
  instance->GetNode().SetActive(false);
  m_cutscenesQueue.push_back(instance);
  return instance;
}

Ref<Cutscene> CutscenePlayer::PlayCutscene(Ref<Cutscene> instance) {
  if (instance == m_currentCutscene) return instance;
  DiscardCurrentCutscene();
  std::erase(m_cutscenesQueue, instance);
  instance->GetNode().SetActive(true);
  m_currentCutscene = instance;
  instance->OnCutsceneFinished.Add(Bind<&CutscenePlayer::OnCutsceneFinished>(this));
  m_remainingTimeBeforeCloseCutscene = float(instance->GetDuration()) - m_splitscreenDisplayer->GetCloseAnimDuration();
  if (instance->DisplayType() == CutsceneDisplayType::Splitscreen) {
    m_splitscreenDisplayer->Show();
    instance->CameraRoot().m_cameraCutscene->m_target = m_splitscreenRT;
    m_splitscreenDisplayer->SetCamera(instance->CameraRoot().m_cameraSplitscreenUI);
    m_splitscreenDisplayer->OpenSplitscreen(instance->SplitscreenType());
  } else {
    ResetCutscenes();
  }
  instance->Play();
  return instance;
}

void CutscenePlayer::ResetCutscenes() {
  m_splitscreenDisplayer->CloseSplitscreen();
  if (m_currentCutscene) m_currentCutscene->CameraRoot().m_cameraCutscene->m_target = nullptr;
}

// Updates

/// The panel closes during the last moments of the cutscene.
void CutscenePlayer::OnUpdate(float deltatime) {
  if (m_remainingTimeBeforeCloseCutscene <= 0) return;
  m_remainingTimeBeforeCloseCutscene = Max(0, m_remainingTimeBeforeCloseCutscene - deltatime);
  if (m_remainingTimeBeforeCloseCutscene == 0 && m_cutscenesQueue.empty()) m_splitscreenDisplayer->CloseSplitscreen();
}

void CutscenePlayer::SetCustcenePosition(Vec3 position, Vec3 forward) {
  if (!m_currentCutscene) return;
  Node& node = m_currentCutscene->GetNode();
  node.SetPosition({position.x, node.Position().y, position.z});
  node.SetRotation(Quat::LookRotation(forward));
}

void CutscenePlayer::PlayTransition(const Ref<Node>& transitionPrefab) {
  if (!m_currentCutscene || !transitionPrefab) return;
  const Ref<Camera> camera = m_currentCutscene->CameraRoot().m_cameraCutscene;
  const bool isSplit = m_currentCutscene->DisplayType() == CutsceneDisplayType::Splitscreen;
  const Ref<Node> parent = isSplit ? m_splitscreenDisplayer->TransitionEffectContainer() : &camera->GetNode();
  const Ref<Node> transition = GetWorld().Instantiate(transitionPrefab, {.m_parent = parent});
  if (parent->Find<RectTransform>()) {
    transition->SetLocalScale(Vec3::One);
    transition->Find<RectTransform>()->Fill();
  } else {
    transition->Find<Canvas>()->m_camera = camera;
  }
}

// End

/// The timeline also stops when the scene is unloaded. In this case, no further cutscene is started.
void CutscenePlayer::OnCutsceneFinished() {
  m_currentCutscene->IsActive() ? AbortCurrentCutscene() : StopCurrentCutscene();
}

void CutscenePlayer::AbortCurrentCutscene() {
  std::erase(m_cutscenesQueue, nullptr);
  if (m_cutscenesQueue.empty()) return StopCurrentCutscene();
  PlayCutscene(m_cutscenesQueue.front());
}

void CutscenePlayer::StopCurrentCutscene() {
  if (!m_currentCutscene) return;
  m_splitscreenDisplayer->CloseSplitscreen();
  const Ref<SplitscreenManager> manager = SplitscreenManager::Instance;
  if (manager && manager->CurrentSplitscreenType() != SplitscreenManager::SplitscreenType::None) {
    manager->NotifySplitscreenClosed();
  }
  DiscardCurrentCutscene();
}

/// Removes the event handler first. Otherwise, stopping the timeline would call it and start the next cutscene.
void CutscenePlayer::DiscardCurrentCutscene() {
  const Ref<Cutscene> cutscene = std::exchange(m_currentCutscene, {});
  if (!cutscene) return;
  cutscene->OnCutsceneFinished.RemoveAllOf(this);
  m_remainingTimeBeforeCloseCutscene = 0;
  m_splitscreenDisplayer->Hide();
  for (const auto& transition : m_splitscreenDisplayer->TransitionEffectContainer()->Children()) Destroy(*transition);
  cutscene->Stop();
  cutscene->GetNode().SetActive(false);  // disables its camera from the next frame on
  Destroy(cutscene->GetNode());
}

}  // namespace Zanter
