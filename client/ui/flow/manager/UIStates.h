#pragma once
#include "client/game/startup/scenes/Loader.h"
#include "client/ui/flow/manager/UIManager.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Until the player is signed in: the start screen, and why he was signed out.
class UIManager::Booting : public State<UIManager> {
  void Enter() override;
  void OpenStartScreen();
};

/// While the services end the player's session. Nothing that could be pressed has them behind it any more.
class UIManager::SigningOut : public State<UIManager> {
  void Enter() override;
};

/// The menu scene, and the menu flow before it.
class UIManager::Menu : public State<UIManager>, public HubSubscriber {
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  void OnMenuSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void OnMatchMakingTicketCanceledEvent(const ZanterResult& result);

  bool m_isSceneLoaded = false;
  bool m_wasLaunching = false;
};

class UIManager::Loading : public State<UIManager> {
  void Enter() override;
  void Exit() override;
};

class UIManager::Hud : public State<UIManager> {
  void Enter() override;
  Transition Update() override;
  void Exit() override;

  bool m_IsLoadingScreenActive = false;  // it covers the HUD until the match has started up
};

/// The end-match scene, and the post-match flow before it.
class UIManager::PostMatch : public State<UIManager> {
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  void OnPostMatchSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
};

class UIManager::Error : public State<UIManager> {
  static constexpr double UnattendedSeconds = 5;  // that an error stays when nobody is there to confirm it

  void Enter() override;
  void Exit() override;
  void OnErrorConfirmed();

  Running m_unattendedEnd;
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
