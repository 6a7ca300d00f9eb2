#include "client/ui/flow/options/ScreenOptions.h"

#include "client/ui/flow/options/UIPanelOptions.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/TabPanels.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void TabbedOptions::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  PanelManager().RegisterGroupPanel(m_panelGroupTabs, m_panelsContainer);
  for (const Ref<UIPanelBase>& panel : m_panelGroupTabs.panels) {
    const int index = panel->PanelIndex();
    m_panelTabButtons->AddNewTab(index, dynamic_cast<UIPanelOptions&>(*panel).NameLocalizationId(),
                                 Bind(this, [this, index] { ChangeCurrentTab(index); }));
  }
  m_panelTabButtons->InitializeTabs();
  ChangeCurrentTab(0);
}

void TabbedOptions::RegisterEvents() {
  m_clickHandlers.Clear();
  m_clickHandlers.Add(m_btnBack, [this] { BtnBack_OnClick(); });
}

void TabbedOptions::UnregisterEvents() { m_clickHandlers.Clear(); }

bool TabbedOptions::SelectFirstSelectable() {
  const Ref<UIPanelBase> panel = m_panelGroupTabs.currentPanel;
  return (panel && panel->SelectFirstSelectable()) || BaseScreen::SelectFirstSelectable();
}

void TabbedOptions::ChangeCurrentTab(int index) {
  ChangeCurrentTab(UIPanelManager::GetPanelByIndex(m_panelGroupTabs, index));
}

void TabbedOptions::ChangeCurrentTab(Ref<UIPanelBase> panel) {
  const Ref<Widget> first = panel->GetFirstSelectable();
  SetFirstSelectableSelected(first ? first : Ref<Widget>(m_btnBack));
  PanelManager().ChangePanel(m_panelGroupTabs, panel);
}

void TabbedOptions::Describe(Schema<TabbedOptions>& schema) {
  using T = TabbedOptions;
  schema.Fields<&T::m_panelGroupTabs, &T::m_panelTabButtons, &T::m_panelsContainer, &T::m_btnBack>();
  schema.Calls<&T::CancelAction>();
}

bool ScreenOptions::BackInternal() {
  if (IMenuNavigation* menus = ScreenManager::Get()->m_menuNavigation) menus->Back();
  return true;
}

}  // namespace Zanter
