#pragma once
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {
class UIPanelGenericTabButtons;

/// Returns true during a match, except during the tutorial of the onboarding.
bool CanLeaveMatch(World& world);

/// Blocks game input to the skater while a menu is open. The skater receives input again when the last of these objects
/// is destroyed.
class GameInputHold {
public:
  void Set(Input& input, bool holds);

private:
  static inline int s_count = 0;
  bool m_holds = false;
};

/// Base class of screens with one tab for each page of options.
class TabbedOptions : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  void ChangeCurrentTab(int index);
  void ChangeCurrentTab(Ref<UIPanelBase> panel);
  void BtnBack_OnClick() { Back(); }
  /// Called when a confirmation popup above the screen is cancelled. Makes the buttons work again.
  void CancelAction() { RegisterEvents(); }

  static void Describe(Schema<TabbedOptions>& schema);

protected:
  void RegisterEvents() override;
  void UnregisterEvents() override;

  ControlHandlers m_clickHandlers;

private:
  UIPanelManager::UiPanelGroup m_panelGroupTabs;
  Ref<UIPanelGenericTabButtons> m_panelTabButtons;
  Ref<Node> m_panelsContainer;
  Ref<ZanterButton> m_btnBack;
};

/// The options as a screen of the menu flow. Used only if the map of screen types has its template for Options.
class ScreenOptions : public TabbedOptions {
  bool BackInternal() override;
};

/// The options as a popup, also used as the menu during a match, with a button to leave it. The match continues behind
/// the popup, but the skater takes no input. The argument is the number of the input player.
class PopupControls : public TabbedOptions {
public:
  static constexpr int32_t LocalInputPlayer = 0;  // all devices belong to this player

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnDestroying() override;
  void EnableGameInput(bool enable);

  void BtnLeaveGame_OnClick();
  void OnLeaveGame(bool leave);
  /// Saves all options and key bindings, and closes the popup.
  void BtnSave_OnClick();
  void OnDiscardPopupClose(bool discard);
  // Handlers of input actions
  void OnInputMenuY(int) { BtnLeaveGame_OnClick(); }
  void OnInputUISave(int) { BtnSave_OnClick(); }

  static void Describe(Schema<PopupControls>& schema);

private:
  void RegisterEvents() override;
  bool BackInternal() override;

  Ref<ZanterButton> m_btnQuit;
  Ref<Node> m_matchOnly;  // hidden outside matches
  int32_t m_inputPlayerId = LocalInputPlayer;
  GameInputHold m_inputHold;
  // True from the time the popup asks whether to leave until the next back input, which may be the answer to it.
  bool m_popupIsOpen = false;
};

}  // namespace Zanter
