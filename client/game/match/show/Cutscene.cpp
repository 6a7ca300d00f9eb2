#include "client/game/match/show/Cutscene.h"

#include "client/game/match/show/AsymFrustum.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/shots/Timeline.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void CutsceneCameraRoot::Describe(Schema<CutsceneCameraRoot>& schema) {
  using T = CutsceneCameraRoot;
  schema.Fields<&T::m_animator, &T::m_cameraSplitscreenUI, &T::m_cameraCutscene, &T::m_asymFrustum>();
}

void Cutscene::Describe(Schema<Cutscene>& schema) {
  using T = Cutscene;
  schema.Fields<&T::m_cameraRootPrefab, &T::m_playableDirector, &T::m_displayType, &T::m_splitscreenType>();
}

void Cutscene::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Init();
}

void Cutscene::Init() {
  m_cameraRootInstance = GetWorld().Instantiate(m_cameraRootPrefab, {.m_parent = &GetNode()});
  const auto& tracks = m_playableDirector->m_timeline->m_tracks;
  if (!tracks.empty()) m_playableDirector->SetBinding(tracks.front()->m_name, &CameraRoot().m_animator->GetNode());
  if (m_displayType == CutsceneDisplayType::Fullscreen) CameraRoot().m_asymFrustum->SetProjectionOffset({});
  m_playableDirector->m_stopped.Add(Bind(this, [this] { OnCutsceneFinished.Raise(); }));
}

/// Evaluates the timeline immediately, so that the camera is in its place in the first frame.
void Cutscene::Play() {
  m_playableDirector->Play();
  m_playableDirector->Evaluate();
}

void Cutscene::Stop() { m_playableDirector->Stop(); }
double Cutscene::GetDuration() const { return m_playableDirector->Duration(); }

void CutsceneMapEntry::Describe(Schema<CutsceneMapEntry>& schema) {
  schema.Fields<&CutsceneMapEntry::m_Cutscene, &CutsceneMapEntry::m_SplitscreenCutscene>();
}

void CutsceneMap::Describe(Schema<CutsceneMap>& schema) { schema.Fields<&CutsceneMap::m_Cutscenes>(); }

void CutsceneMap::Initialize() {
  for (const auto& [cutscene, prefab] : m_Cutscenes) m_CutsceneDictionary.emplace(cutscene, prefab);
}

Ref<Cutscene> CutsceneMap::Find(Cutscenes cutscene) const {
  const auto found = m_CutsceneDictionary.find(cutscene);
  return found == m_CutsceneDictionary.end() ? nullptr : found->second;
}

}  // namespace Zanter
