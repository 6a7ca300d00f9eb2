#pragma once
#include "base/core/StateMachine.h"
#include "client/ui/flow/screens/ScreenManager.h"

#include <map>

namespace Zanter {

class UIControllerGroup;

/// State machine that navigates between the main screens outside matches. Each main screen has a state, which decides
/// whether the screen may be entered, what the menu scene shows behind it, and where Back leads. The flow runs while
/// the menu scene is loaded.
///
/// The character selection before a match and all popups aren't part of this flow: the screen manager opens them, and
/// the flow stays in the state of the screen they were opened from.
class MenuFlow : public IMenuNavigation, public StateMachineOwner {
public:
  MenuFlow();
  ~MenuFlow() override;

  /// Starts with the onboarding if the player hasn't finished it, otherwise in the main menu.
  void Initialize();
  void Update();
  void Shutdown();

  /// Also returns false for a screen that is already open or has no state.
  bool CanGoToScreen(ScreenType screenType) const override;
  /// Takes effect on the next update, if the target state allows it. Later calls replace earlier ones.
  void GoToScreen(ScreenType screenType) override;
  void Back() override;
  /// Closes the loading screen after a search for a match was refused or cancelled. Opens the main menu if no screen is
  /// open on the main layer, as during the onboarding.
  void OnSearchEnded();
  static void DisplayOverlayTopBar(bool shouldDisplay);
  static UIControllerGroup* GroupController();

private:
  class MenuFlowState;
  template <ScreenType Screen, ScreenType BackTo> class PlainState;
  class MenuLoading;
  class FTUE;
  class MainMenu;
  class PlayMenu;
  class CustomMatch;
  class Options;
  class Profile;
  class Shop;
  class CharacterShopItem;
  class PlayerCustomization;
  class Career;
  class Leaderboard;
  class Sponsor;

  template <class T> void AddState(ScreenType key);

  StateMachine m_menuFlowSM{this};
  std::unique_ptr<MenuFlowState> m_FTUE;  // has no screen type, so it isn't in m_menuScreens
  std::map<ScreenType, std::unique_ptr<MenuFlowState>> m_menuScreens;
  ScreenType m_nextScreen{};
};

}  // namespace Zanter
