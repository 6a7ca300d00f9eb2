#pragma once
#include "client/flow/client/ClientFlow.h"
#include "client/startup/scenes/Loader.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Shows what belongs to the present state of the client flow. While there are no screens that ask the player, it does
/// what most players would: it signs in, goes on after errors, and leaves when a match is over.
class UIManager {
public:
  static constexpr double ErrorSeconds = 5;  // that an error stays

  /// Opens the menus behind the loading cover.
  void Initialize();
  void Update();
  void Shutdown();

private:
  using State = ClientFlow::ClientFlowState;

  void OnMenuSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void OnAppliedStateTransition(State previousState, State currentState);

  Running m_errorEnd;
};

}  // namespace Zanter
