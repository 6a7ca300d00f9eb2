#pragma once
#include "base/core/StateMachine.h"
#include "client/ui/flow/screens/ScreenManager.h"

#include <map>

namespace Zanter {

class UIControllerGroup;

/// Navigation outside matches: a state for each main screen, which knows whether it may be entered, what the menu scene
/// shows behind it, and where Back leads. It runs while the menu scene is loaded.
///
/// The road into a match, which is the character selection and all popups, passes it by: these screens are opened by
/// the screen manager, and the flow's state stays that of the screen they were opened from.
class MenuFlow : public IMenuNavigation, public StateMachineOwner {
public:
  MenuFlow();
  ~MenuFlow() override;

  /// Starts with the onboarding until that is finished, else in the main menu.
  void Initialize();
  void Update();
  void Shutdown();

  /// False, too, for a screen that is open or has no state.
  bool CanGoToScreen(ScreenType screenType) const override;
  /// Happens with the next update, unless the state refuses then. The last wish wins.
  void GoToScreen(ScreenType screenType) override;
  void Back() override;
  /// For a search that was refused or cancelled: takes its loading screen away. The main menu opens if nothing stood
  /// behind that, as in the onboarding.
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
  std::unique_ptr<MenuFlowState> m_FTUE;  // no screen names it
  std::map<ScreenType, std::unique_ptr<MenuFlowState>> m_menuScreens;
  ScreenType m_nextScreen = ScreenType::None;
};

}  // namespace Zanter
