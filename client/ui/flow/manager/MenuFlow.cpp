#include "client/ui/flow/manager/MenuFlow.h"

#include "base/logging/Logs.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/Menu.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/overlays/ScreenOverlay.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

class MenuFlow::MenuFlowState : public State<MenuFlow> {
public:
  virtual bool CanGoToThisScreen() const { return true; }
  virtual void Back() = 0;

  Transition Update() override {
    const ScreenType wanted = std::exchange(Owner()->m_nextScreen, ScreenType::None);
    if (wanted == ScreenType::None) return Continue;
    MenuFlowState& next = *Owner()->m_menuScreens.at(wanted);
    return next.CanGoToThisScreen() ? next.TransitionTo() : Continue;
  }
  void InternalCallEnter() override {
    Owner()->m_nextScreen = ScreenType::None;
    Enter();
  }

protected:
  static ScreenManager& Screens() { return *ScreenManager::Get(); }
  // When the program ends, the menu scene may be destroyed before the flow.
  static void ActivateSetup(Menu::MenuSetup setup) {
    if (Menu::Get()) Menu::Get()->ActivateSetup(setup);
  }
  static void ClearSetups() {
    if (Menu::Get()) Menu::Get()->DeactivateAllSetups();
  }
};

/// State that replaces the current screen by its own. Back does nothing if `BackTo` is None.
template <ScreenType Screen, ScreenType BackTo> class MenuFlow::PlainState : public MenuFlowState {
public:
  void Enter() override {
    // The screen may still be open below the options.
    if (!Screens().IsScreenOpen(Screen)) Screens().ChangeScreen(Screen);
  }
  void Back() override { Owner()->GoToScreen(BackTo); }
};

class MenuFlow::CustomMatch : public PlainState<ScreenType::CustomMatch, ScreenType::PlayMenu> {};
class MenuFlow::Profile : public PlainState<ScreenType::Profile, ScreenType::Career> {};
class MenuFlow::Shop : public PlainState<ScreenType::Shop, ScreenType::MainMenu> {};
class MenuFlow::Career : public PlainState<ScreenType::Career, ScreenType::None> {};
class MenuFlow::Leaderboard : public PlainState<ScreenType::Leaderboard, ScreenType::Career> {};
class MenuFlow::Sponsor : public PlainState<ScreenType::Sponsor, ScreenType::None> {};

class MenuFlow::MenuLoading : public MenuFlowState {
  void Enter() override {
    Screens().DestroyAllScreens(false, false);
    Screens().OpenScreen(ScreenType::LoadingMenu);
  }
  void Back() override {}
};

/// The steps of the onboarding open their own screens, so this state opens none.
class MenuFlow::FTUE : public MenuFlowState {
  void Enter() override {
    Screens().DestroyAllScreens(false, false);
    UIControllerProgression& progression = *UIControllerProgression::Get();
    if (!progression.IsOnboardingFinished()) return progression.GoToNextOnboardingStep();
    Logs::LogError(Logs::Cat::UI, "Why are we in the FTUE menu flow state?  It seems like the FTUE is complete");
    Owner()->GoToScreen(ScreenType::MainMenu);
  }
  void Back() override {}
};

class MenuFlow::MainMenu : public PlainState<ScreenType::MainMenu, ScreenType::None> {
  void Enter() override {
    PlainState::Enter();
    ActivateSetup(Menu::MenuSetup::MainMenu);
  }
  void Exit() override { ClearSetups(); }
};

class MenuFlow::PlayMenu : public PlainState<ScreenType::PlayMenu, ScreenType::MainMenu> {
  bool CanGoToThisScreen() const override {
    const ClientFlow& flow = Main::Instance->ClientFlow();
    return !flow.IsMatchmaking() && GroupController()->IsGroupLeader();
  }
  void Enter() override {
    PlainState::Enter();
    DisplayOverlayTopBar(false);
  }
  void Exit() override { DisplayOverlayTopBar(true); }
};

/// Opens the options above the current screen. Back closes the options, but doesn't change the state.
class MenuFlow::Options : public MenuFlowState {
  void Enter() override {
    DisplayOverlayTopBar(false);
    Screens().OpenScreen(ScreenType::Options);
  }
  void Exit() override { DisplayOverlayTopBar(true); }
  void Back() override {
    if (Screens().IsScreenOpen(ScreenType::Options)) Screens().CloseScreen(ScreenType::Options);
  }
};

class MenuFlow::CharacterShopItem : public PlainState<ScreenType::CharacterShopItem, ScreenType::MainMenu> {
  void Enter() override {
    PlainState::Enter();
    ActivateSetup(Menu::MenuSetup::PlayerCustomization);
  }
  void Exit() override { ClearSetups(); }
};

class MenuFlow::PlayerCustomization
    : public PlainState<ScreenType::PlayerCustomization, ScreenType::CharacterShopItem> {
  void Enter() override {
    DisplayOverlayTopBar(false);
    ActivateSetup(Menu::MenuSetup::PlayerCustomization);
    PlainState::Enter();
  }
  void Exit() override {
    DisplayOverlayTopBar(true);
    ClearSetups();
    (void)Menu::InventoryController()->ApplyCustomizationChanges();  // fails if nothing has changed
  }
};

// The flow

template <class T> void MenuFlow::AddState(ScreenType key) {
  m_menuFlowSM.Register(*(m_menuScreens[key] = std::make_unique<T>()), {});
}

MenuFlow::MenuFlow() : m_FTUE(std::make_unique<FTUE>()) {
  m_menuFlowSM.Register(*m_FTUE, {});
  AddState<MenuLoading>(ScreenType::LoadingMenu);
  AddState<MainMenu>(ScreenType::MainMenu);
  AddState<PlayMenu>(ScreenType::PlayMenu);
  AddState<CustomMatch>(ScreenType::CustomMatch);
  AddState<Options>(ScreenType::Options);
  AddState<Profile>(ScreenType::Profile);
  AddState<Shop>(ScreenType::Shop);
  AddState<CharacterShopItem>(ScreenType::CharacterShopItem);
  AddState<PlayerCustomization>(ScreenType::PlayerCustomization);
  AddState<Career>(ScreenType::Career);
  AddState<Leaderboard>(ScreenType::Leaderboard);
  AddState<Sponsor>(ScreenType::Sponsor);
  ScreenManager::Get()->m_menuNavigation = this;
}

MenuFlow::~MenuFlow() {
  const Ref<ScreenManager> screens = ScreenManager::Get();
  if (screens && screens->m_menuNavigation == this) screens->m_menuNavigation = nullptr;
}

void MenuFlow::Initialize() {
  const UIControllerProgression* progression = UIControllerProgression::Get();
  // Without online services there are no save slots and no onboarding.
  if (!progression || !progression->IsReady()) {
    Logs::LogError(Logs::Cat::NETWORK,
                   "My assumptions about the progression controller being ready before Menu Flow "
                   "Initialization are not working out.");
  } else if (!progression->IsOnboardingFinished()) {
    return m_menuFlowSM.Init(m_FTUE->TransitionTo());
  }
  m_menuFlowSM.Init(m_menuScreens.at(ScreenType::MainMenu)->TransitionTo());
}

void MenuFlow::Update() {
  m_menuFlowSM.Update();
  ClientFlow::LogToDebugPanel(m_menuFlowSM, "ScreenFlow", "MenuFlow+");
}

void MenuFlow::Shutdown() { m_menuFlowSM.Shutdown(); }

bool MenuFlow::CanGoToScreen(ScreenType screenType) const {
  const auto found = m_menuScreens.find(screenType);
  if (found == m_menuScreens.end()) {
    Logs::LogWarning(Logs::Cat::UI, "The menu flow has no state for the screen {0}.", NameOf(screenType));
    return false;
  }
  return !ScreenManager::Get()->IsScreenOpen(screenType) && found->second->CanGoToThisScreen();
}

void MenuFlow::GoToScreen(ScreenType screenType) {
  if (m_menuScreens.contains(screenType)) m_nextScreen = screenType;
}

void MenuFlow::Back() {
  if (m_menuFlowSM.Current()) static_cast<MenuFlowState*>(m_menuFlowSM.Current())->Back();
}

void MenuFlow::OnSearchEnded() {
  ScreenManager::Get()->ShowLoadingScreen(false);
  if (!ScreenManager::Get()->GetScreenOnLayer(ScreenLayer::Main)) GoToScreen(ScreenType::MainMenu);
}

UIControllerGroup* MenuFlow::GroupController() { return UIManager::Get().GetUiController<UIControllerGroup>(); }

void MenuFlow::DisplayOverlayTopBar(bool shouldDisplay) {
  const Ref<ScreenManager> screens = ScreenManager::Get();
  if (!screens || !screens->IsScreenOpen(ScreenType::Overlay)) return;
  static_cast<ScreenOverlay&>(*screens->GetScreenByType(ScreenType::Overlay)).DisplayTopBar(shouldDisplay);
}

}  // namespace Zanter
