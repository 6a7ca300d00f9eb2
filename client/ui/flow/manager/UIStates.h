#pragma once
#include "client/game/startup/scenes/Loader.h"
#include "client/ui/flow/manager/UIManager.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Active until the player is signed in. Opens the start screen, and a popup with the reason if the player was signed
/// out.
class UIManager::Booting : public State<UIManager> {
  void Enter() override;
  void OpenStartScreen();
};

/// Active while the services end the player's session. Closes all screens, because their buttons need the session.
class UIManager::SigningOut : public State<UIManager> {
  void Enter() override;
};

/// Loads the menu scene, then runs the menu flow in it. The last frame stays on the screen until the player's skater is
/// on the stage.
class UIManager::Menu : public State<UIManager>, public HubSubscriber {
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  void OnMenuSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void OnMatchMakingTicketCanceledEvent(const ZanterResult& result);

  HubSubscriptions m_hub;
  bool m_wasLaunching = false;  // whether a search for a match was running in the previous frame
};

/// Shows the loading screen while a match or replay starts.
class UIManager::Loading : public State<UIManager> {
  void Enter() override;
  void Exit() override;
};

/// Shows the HUD during a match or replay.
class UIManager::Hud : public State<UIManager> {
  void Enter() override;
  Transition Update() override;
  void Exit() override;

  bool m_IsLoadingScreenActive = false;  // the loading screen covers the HUD until the match has started
};

/// Loads the end-match scene, then runs the post-match flow in it. The last frame stays on the screen until the flow
/// opens its first screen. If it has none, as after the tutorial, the menus follow.
class UIManager::PostMatch : public State<UIManager> {
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  void OnPostMatchSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
};

class UIManager::Error : public State<UIManager> {
  static constexpr double UnattendedSeconds = 5;  // how long an error stays open if UIManager::m_isUnattended is set

  void Enter() override;
  void Exit() override;
  void OnErrorConfirmed();

  RoutineHandle m_unattendedEnd;
};

struct UIManager::States {
  Booting m_Booting;
  SigningOut m_SigningOut;
  Menu m_Menu;
  Loading m_Loading;
  Hud m_Hud;
  PostMatch m_PostMatch;
  Error m_Error;
};

}  // namespace Zanter
