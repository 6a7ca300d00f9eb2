#pragma once
#include "client/flow/screens/BaseScreen.h"

namespace Zanter {
class UIPanelGenericTabButtons;

/// The options, a tab for each of their panels.
class ScreenOptions : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  void ChangeCurrentTab(int index);
  void BtnBack_OnClick() { Back(); }

  static void Describe(Schema<ScreenOptions>& schema);

protected:
  bool BackInternal() override;

private:
  UIPanelManager::UiPanelGroup m_panelGroupTabs;
  Ref<UIPanelGenericTabButtons> m_panelTabButtons;
  Ref<Node> m_panelsContainer;
};

/// The menu of a match: the options, and the way out. The match goes on behind it, but the skater takes no input.
class PopupControls : public ScreenOptions {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnDestroying() override;
  void BtnLeaveGame_OnClick();

  static void Describe(Schema<PopupControls>& schema);

private:
  void EnableGameInput(bool enable);
  void OnLeaveGame();

  bool m_wasMouseEnabled = true;
};

}  // namespace Zanter
