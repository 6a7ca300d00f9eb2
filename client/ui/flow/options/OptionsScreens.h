#pragma once
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {
class UIPanelGenericTabButtons;

/// In a match, unless it is the tutorial of a new player's onboarding.
bool CanLeaveMatch(World& world);

/// Keeps keys and sticks from the skater while a menu needs them. He has them again when the last menu lets go.
class GameInputHold {
public:
  void Set(Input& input, bool holds);

private:
  static inline int s_count = 0;
  bool m_holds = false;
};

/// A screen with a tab for each of its pages of options.
class TabbedOptions : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  void ChangeCurrentTab(int index);
  void ChangeCurrentTab(Ref<UIPanelBase> panel);
  void BtnBack_OnClick() { Back(); }
  /// A question that was asked on top of the screen is withdrawn: the buttons work again.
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

/// The tabs as a state of the menu flow. The map of screen types may name its template for Options.
class ScreenOptions : public TabbedOptions {
  bool BackInternal() override;
};

/// The tabs as a popup, and the way out of a match, which goes on behind it while the skater takes no input. Its
/// argument is the number of the input player.
class PopupControls : public TabbedOptions {
public:
  static constexpr int32_t LocalInputPlayer = 0;  // all devices belong to this one

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnDestroying() override;
  void EnableGameInput(bool enable);

  void BtnLeaveGame_OnClick();
  void OnLeaveGame(bool leave);
  /// Writes all options and bindings, and closes.
  void BtnSave_OnClick();
  void OnDiscardPopupClose(bool discard);
  // For input actions.
  void OnInputMenuY(int) { BtnLeaveGame_OnClick(); }
  void OnInputUISave(int) { BtnSave_OnClick(); }

  static void Describe(Schema<PopupControls>& schema);

private:
  void RegisterEvents() override;
  bool BackInternal() override;

  Ref<ZanterButton> m_btnQuit;
  Ref<Node> m_matchOnly;  // what isn't shown in the menus
  int32_t m_inputPlayerId = LocalInputPlayer;
  GameInputHold m_inputHold;
  bool m_popupIsOpen = false;  // from the question whether to leave until the next back input, which may be its answer
};

}  // namespace Zanter
