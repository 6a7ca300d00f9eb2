#pragma once
#include "client/flow/client/ClientFlow.h"
#include "client/flow/postmatch/PostMatchFlow.h"
#include "client/startup/scenes/Loader.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Shows what belongs to the present state of the client flow, and makes the data managers that screens bind to. It
/// signs the player in with his device's account.
class UIManager {
public:
  static constexpr double ErrorSeconds = 5;  // that an error stays when nobody is there to confirm it

  /// Nobody is asked anything: no menus open, errors go by themselves, and an ended match is left at once. So it is
  /// when the launch options start one match after the other.
  bool m_isUnattended = false;

  /// Opens the menus behind the loading cover.
  void Initialize();
  void Update();
  void Shutdown();

  Zanter::PostMatchFlow& PostMatchFlow() { return m_postMatchFlow; }

private:
  using FlowState = ClientFlow::ClientFlowState;
  enum class State { Booting, Menu, Loading, Hud, PostMatch, Error };

  void OnMenuSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void OnClientFlowAppliedStateTransitionEvent(FlowState previousState, FlowState currentState);
  void OnMaintenanceMessageEvent(const std::string& message);
  void ChangeTo(State state);
  void EnterBooting();
  void EnterMenu();
  void EnterLoading();
  void EnterHud();
  void EnterPostMatch();
  void EnterError();
  void ExitError();
  void UpdateMenu();

  State m_state = State::Booting;
  bool m_IsLoadingScreenActive = false;  // over the HUD
  Running m_errorEnd;
  Zanter::PostMatchFlow m_postMatchFlow;
};

}  // namespace Zanter
