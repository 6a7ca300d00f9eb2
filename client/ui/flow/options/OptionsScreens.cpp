#include "client/ui/flow/options/OptionsScreens.h"

#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/options/OptionsPanels.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/TabPanels.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

bool CanLeaveMatch(World& world) {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::Hud)) return false;
  return world.Get<DataManager>()->m_lastServerArenaStartConfig.m_gameMode != GameModeType::Tutorial ||
         UIControllerProgression::Get()->IsOnboardingFinished();
}

void GameInputHold::Set(Input& input, bool holds) {
  s_count += int(holds) - int(std::exchange(m_holds, holds));
  input.EnableCategory(InputActionIds::Default, s_count == 0);
}

// TabbedOptions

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

// PopupControls

void PopupControls::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  if (info.has_value()) m_inputPlayerId = std::any_cast<int32_t>(info);
  TabbedOptions::Initialize(info, type, uiCamera);
  EnableGameInput(false);
  m_matchOnly->SetActive(ScreenManager::Get()->IsScreenOpen(ScreenType::Hud));
  m_btnQuit->GetNode().SetActive(CanLeaveMatch(GetWorld()));
}

/// The mouse cursor stays free, because in a match the mouse is used like a finger on a touch screen.
void PopupControls::OnDestroying() {
  TabbedOptions::OnDestroying();
  EnableGameInput(true);
}

void PopupControls::EnableGameInput(bool enable) {
  if (m_inputPlayerId == LocalInputPlayer) m_inputHold.Set(GetInput(), !enable);
}

void PopupControls::RegisterEvents() {
  TabbedOptions::RegisterEvents();
  ScreenManager::Get()->EnableMouse(true);
  m_clickHandlers.Add(m_btnQuit, [this] { BtnLeaveGame_OnClick(); });
}

bool PopupControls::BackInternal() {
  if (std::exchange(m_popupIsOpen, false)) return false;
  Close();
  return true;
}

void PopupControls::BtnLeaveGame_OnClick() {
  m_popupIsOpen = true;
  ScreenManager::Get()->ShowPopupGeneric(PopupTypeMap::GetValue(*GetWorld().Get<Content>(), PopupType::QuitTheGame),
                                         Bind<&PopupControls::OnLeaveGame>(this),
                                         Bind(this, [this] { CancelAction(); }));
  UnregisterEvents();
}

void PopupControls::OnLeaveGame(bool leave) {
  if (!leave) return RegisterEvents();
  Close();
  GetWorld().Get<ClientFlow>()->LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
}

void PopupControls::BtnSave_OnClick() {
  PlayerOptions().Save();
  Close();
}

void PopupControls::OnDiscardPopupClose(bool discard) {
  if (!discard) return RegisterEvents();
  PlayerOptions().Discard();
  Close();
}

void PopupControls::Describe(Schema<PopupControls>& schema) {
  using T = PopupControls;
  schema.Fields<&T::m_btnQuit, &T::m_matchOnly>();
  schema.Calls<&T::BtnSave_OnClick, &T::OnDiscardPopupClose>();
}

}  // namespace Zanter
