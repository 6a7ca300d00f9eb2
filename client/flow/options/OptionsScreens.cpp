/*
 * Fills the tab bar of the options screen with one button for each panel of its group, and swaps
 * the current panel when a button calls ChangeCurrentTab. PopupControls builds on the same screen
 * during a match: from Initialize to OnDestroying it switches off the default input category and
 * shows the mouse, and its leave button asks for confirmation before OnLeaveGame ends the match.
 */
#include "client/flow/options/OptionsScreens.h"

#include "client/flow/client/ClientFlow.h"
#include "client/flow/options/OptionsPanels.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/flow/screens/TabPanels.h"
#include "client/input/data/InputActionIds.h"
#include "client/startup/boot/Main.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {
constexpr int32_t LeaveMatchTitle = 2000, LeaveMatchQuestion = 2001, LeaveMatchYes = 2002, LeaveMatchNo = 2003;
}

void ScreenOptions::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  // Registration comes first, because the loop and the selection below read the group's panels and
  // its current panel.
  PanelManager().RegisterGroupPanel(m_panelGroupTabs, m_panelsContainer);
  for (const Ref<UIPanelBase>& panel : m_panelGroupTabs.panels) {
    const int index = panel->PanelIndex();
    // The panel's own index, not its place in the loop, is captured by value, so each button still
    // knows its panel after the loop. The cast to a reference throws for a panel that is not a
    // UIPanelOptions.
    m_panelTabButtons->AddNewTab(index, dynamic_cast<UIPanelOptions&>(*panel).NameLocalizationId(),
                                 Bind(this, [this, index] { ChangeCurrentTab(index); }));
  }
  m_panelTabButtons->InitializeTabs();
  SetFirstSelectableSelected(m_panelGroupTabs.currentPanel->GetFirstSelectable());
}

bool ScreenOptions::SelectFirstSelectable() {
  if (m_panelGroupTabs.currentPanel) m_panelGroupTabs.currentPanel->SelectFirstSelectable();
  return true;
}

void ScreenOptions::ChangeCurrentTab(int index) {
  const Ref<UIPanelBase> panel = UIPanelManager::GetPanelByIndex(m_panelGroupTabs, index);
  SetFirstSelectableSelected(panel->GetFirstSelectable());
  PanelManager().ChangePanel(m_panelGroupTabs, panel);
}

bool ScreenOptions::BackInternal() {
  Close();
  return true;
}

void ScreenOptions::Describe(Schema<ScreenOptions>& schema) {
  using T = ScreenOptions;
  schema.Fields<&T::m_panelGroupTabs, &T::m_panelTabButtons, &T::m_panelsContainer>();
  schema.Calls<&T::BtnBack_OnClick>();
}

void PopupControls::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  ScreenOptions::Initialize(info, type, uiCamera);
  EnableGameInput(false);
  // Read before EnableMouse below, or the popup would remember its own change instead of the state
  // it found.
  m_wasMouseEnabled = GetWorld().Get<Device>()->GetCursor() != Cursor::Locked;
  ScreenManager::Get()->EnableMouse(true);
}

void PopupControls::OnDestroying() {
  ScreenOptions::OnDestroying();
  EnableGameInput(true);
  // The mouse is taken away again if it was locked before and the match still runs. After leaving
  // the match, the menus need it.
  if (!m_wasMouseEnabled && ScreenManager::Get() && Main::Instance->ClientFlow().IsInMatch()) {
    ScreenManager::Get()->EnableMouse(false);
  }
}

void PopupControls::EnableGameInput(bool enable) { GetInput().EnableCategory(InputActionIds::Default, enable); }

void PopupControls::BtnLeaveGame_OnClick() {
  ScreenManager::Get()->ShowModalConfirmation(LeaveMatchTitle, LeaveMatchQuestion, LeaveMatchYes, LeaveMatchNo,
                                              Bind<&PopupControls::OnLeaveGame>(this));
}

void PopupControls::OnLeaveGame() {
  Close();
  Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
}

void PopupControls::Describe(Schema<PopupControls>& schema) { schema.Calls<&PopupControls::BtnLeaveGame_OnClick>(); }

}  // namespace Zanter
