#include "client/root/devtools/profiling/AndroidPerformanceTunerManager.h"

#include "base/logging/Logs.h"
#include "client/game/startup/scenes/Loader.h"
#include "engine/world/World.h"
#include "services/ITuner.h"

namespace Zanter {
namespace {

/// The library identifies scenes by their index in this list. Other scenes are invalid.
PerformanceTuner::Scene TunedScene(std::string_view name) {
  constexpr std::string_view Scenes[] = {"Boot",
                                         "Main",
                                         "Menu",
                                         "Hud",
                                         "EndMatch",
                                         "Map_Fortress",
                                         "Map_Fortress_Gameplay",
                                         "Map_Fortress_Geometry",
                                         "Map_Fortress_Lighting",
                                         "Map_Fortress_Tutorial",
                                         "Map_Fortress_Sound"};
  const auto found = std::ranges::find(Scenes, name);
  return PerformanceTuner::Scene(found == std::end(Scenes) ? 0 : found - Scenes + 1);
}

}  // namespace

Routine AndroidPerformanceTunerManager::Initialize() {
  using T = AndroidPerformanceTunerManager;
  co_await EndOfFrame();
  m_Tuner = m_world.Get<PerformanceTuner::ITuner>();
  if (!m_Tuner) co_return;
  Logs::LogInfo(Logs::Cat::SYSTEM, "AndroidPerformanceTunerManager: Started with code: {0}", m_Tuner->Start());
  m_Tuner->AddUploadCallback([](const std::string& requestName) {
    Logs::LogInfo(Logs::Cat::SYSTEM, "AndroidPerformanceTunerManager: Telemetry uploaded with request name: {0}",
                  requestName);
  });
  m_flow.AppliedStateTransition.Add(Bind<&T::OnClientFlowAppliedStateTransitionEvent>(this));
  m_loader->SceneOperationStateChange.Add(Bind<&T::SceneOperationStateChange>(this));
  m_world.ActiveSceneChanged().Add(Bind<&T::OnactiveSceneChanged>(this));
}

void AndroidPerformanceTunerManager::Shutdown() {
  if (!std::exchange(m_Tuner, nullptr)) return;
  m_flow.AppliedStateTransition.RemoveAllOf(this);
  m_world.ActiveSceneChanged().RemoveAllOf(this);
  if (m_loader) m_loader->SceneOperationStateChange.RemoveAllOf(this);
}

void AndroidPerformanceTunerManager::OnClientFlowAppliedStateTransitionEvent(ClientFlow::ClientFlowState,
                                                                             ClientFlow::ClientFlowState currentState) {
  m_IsInMatch = currentState == ClientFlow::ClientFlowState::Match;
  UpdateCurrentAnnotation();
}

void AndroidPerformanceTunerManager::SceneOperationStateChange(bool isProcessing) {
  m_IsLoading = isProcessing;
  UpdateCurrentAnnotation();
}

void AndroidPerformanceTunerManager::UpdateCurrentAnnotation() {
  using PerformanceTuner::InMatchState, PerformanceTuner::LoadingState;
  const Ref<Scene> scene = m_world.ActiveScene();
  const PerformanceTuner::Annotation annotation = {
      .loadingState = m_IsLoading ? LoadingState::Loading : LoadingState::NotLoading,
      .scene = TunedScene(scene ? scene->Name() : ""),
      .inMatchState = m_IsInMatch ? InMatchState::InMatch : InMatchState::NotInMatch};
  Logs::LogInfo(Logs::Cat::SYSTEM, "AndroidPerformanceTunerManager: SetCurrentAnnotation {0}, {1}, {2}",
                annotation.scene, annotation.loadingState, annotation.inMatchState);
  m_Tuner->SetCurrentAnnotation(annotation);
}

}  // namespace Zanter
