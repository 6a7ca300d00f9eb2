#include "client/ui/flow/options/PopupControls.h"

#include "client/game/flow/client/ClientFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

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
  if (m_inputPlayerId == LocalInputPlayer) m_inputBlock.Set(GetInput(), !enable);
}

void PopupControls::RegisterEvents() {
  TabbedOptions::RegisterEvents();
  ScreenManager::Get()->EnableMouse(true);
  m_clickHandlers.Add(m_btnQuit, [this] { BtnLeaveGame_OnClick(); });
}

bool PopupControls::BackInternal() {
  if (m_popupIsOpen) return false;
  Close();
  return true;
}

void PopupControls::BtnLeaveGame_OnClick() {
  m_popupIsOpen = true;
  ScreenManager::Get()->ShowPopupGeneric(PopupTypeMap::GetValue(*GetWorld().Get<Content>(), PopupType::QuitTheGame),
                                         Bind<&PopupControls::OnLeaveGame>(this),
                                         Bind(this, [this] { OnLeaveGame(false); }));
  UnregisterEvents();
}

void PopupControls::OnLeaveGame(bool leave) {
  m_popupIsOpen = false;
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
