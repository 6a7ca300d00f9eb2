#pragma once
#include "client/game/flow/client/ClientFlow.h"
#include "engine/world/Routine.h"

namespace Engine {
class Scene;
class World;
}  // namespace Engine
namespace PerformanceTuner {
class ITuner;
}

namespace Zanter {

class Loader;

/// Tells the platform's performance tuning library what the game is doing, so that the library can group its frame
/// times. Main owns the only instance. Does nothing if the program hasn't provided such a library.
class AndroidPerformanceTunerManager {
public:
  AndroidPerformanceTunerManager(Engine::World& world, ClientFlow& flow, Engine::Ref<Loader> loader)
      : m_world(world), m_flow(flow), m_loader(loader) {}

  /// Starts the library at the end of the frame.
  Engine::Routine Initialize();
  void Shutdown();

private:
  void OnClientFlowAppliedStateTransitionEvent(ClientFlow::ClientFlowState previousState,
                                               ClientFlow::ClientFlowState currentState);
  void SceneOperationStateChange(bool isProcessing);
  void OnactiveSceneChanged(Engine::Ref<Engine::Scene>) { UpdateCurrentAnnotation(); }
  void UpdateCurrentAnnotation();

  Engine::World& m_world;
  ClientFlow& m_flow;
  Engine::Ref<Loader> m_loader;
  PerformanceTuner::ITuner* m_Tuner = nullptr;  // null until the library has started
  bool m_IsInMatch = false, m_IsLoading = false;
};

}  // namespace Zanter
