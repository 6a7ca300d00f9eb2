#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "engine/world/Routine.h"

namespace Engine {
class Scene;
}
namespace PerformanceTuner {
class ITuner;
}

namespace Zanter {

/// Tells the platform's tuning library what the game is doing, so that it can group its frame times by that. Main has
/// the only one. Where the program has provided no library, it does nothing.
class AndroidPerformanceTunerManager {
public:
  Engine::Routine Initialize();
  void Shutdown();

private:
  void OnClientFlowAppliedStateTransitionEvent(ClientFlow::ClientFlowState previousState,
                                               ClientFlow::ClientFlowState currentState);
  void SceneOperationStateChange(bool isProcessing);
  void OnactiveSceneChanged(Engine::Ref<Engine::Scene>) { UpdateCurrentAnnotation(); }
  void UpdateCurrentAnnotation();

  PerformanceTuner::ITuner* m_Tuner = nullptr;  // once it is started
  bool m_IsInMatch = false, m_IsLoading = false;
};

}  // namespace Zanter
