#pragma once
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class UIPanelGenericTabButtons;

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

/// The options as a screen of the menu flow. Used only if the ScreenTypeMap names its template for the type Options.
class ScreenOptions : public TabbedOptions {
  bool BackInternal() override;
};

}  // namespace Zanter
