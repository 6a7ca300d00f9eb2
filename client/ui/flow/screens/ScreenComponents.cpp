#include "client/ui/flow/screens/ScreenComponents.h"

#include "base/logging/Logs.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/AWS4Signer.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/events/Selection.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

constexpr NameId OpenTransitionName = "Open", ClosedStateName = "Closed", FreeLookParameter = "FreeLook";

}  // namespace

// Transitions

void ScreenTransitionManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  OpenPanel();
}

bool ScreenTransitionManager::Play(const Node& node, bool isTransitionIn) {
  const Ref<ScreenTransitionManager> transitions = node.Find<ScreenTransitionManager>();
  if (transitions) isTransitionIn ? transitions->OpenPanel() : transitions->CloseCurrent();
  return bool(transitions);
}

void ScreenTransitionManager::OpenPanel() {
  if (m_Open) return;
  Node& node = GetNode();
  m_Open = node.Find<Animator>();
  m_PreviouslySelected = GetSelection().Get();
  node.SetActive(true);
  node.SetPlaceAmongSiblings(node.Parent()->Children().size() - 1);
  m_Open->Set(OpenTransitionName, true);
  SetSelected(FindFirstEnabledSelectable(node));
}

void ScreenTransitionManager::CloseCurrent() {
  const Ref<Animator> animator = std::exchange(m_Open, {});
  if (!animator) return;
  animator->Set(OpenTransitionName, false);
  SetSelected(m_PreviouslySelected.Get());
  Run(DisablePanelDelayed(animator));
}

Routine ScreenTransitionManager::DisablePanelDelayed(Ref<Animator> animator) {
  for (bool isClosed = false; !isClosed;) {
    isClosed = !animator->Next() && animator->Now().m_id == ClosedStateName;
    co_await EndOfFrame();
    if (animator->Get(OpenTransitionName) != 0) co_return;
  }
  animator->GetNode().SetActive(false);
}

Node* ScreenTransitionManager::FindFirstEnabledSelectable(const Node& node) {
  for (const Ref<Widget>& widget : node.FindAll<Widget>()) {
    if (widget->IsActive() && !widget->m_locked) return &widget->GetNode();
  }
  return nullptr;
}

void ScreenTransitionManager::SetSelected(Node* node) {
  GetSelection().Select(node && node->IsActive() ? node : nullptr);
  GetSelection().Select(nullptr);
}

void ScreenTransitionBehaviour::WhenWoken() {
  GetNode().Find<Animator>()->m_left.Add(Bind<&ScreenTransitionBehaviour::OnStateExit>(this));
}

void ScreenTransitionBehaviour::OnStateExit(const AnimationState& state) {
  // If the direction was reversed during a transition, that transition was not completed.
  const bool isOpen = GetNode().Find<Animator>()->Get(OpenTransitionName) != 0;
  if (state.m_id != NameId(m_State) || isOpen != m_IsTransitionIn) return;
  if (const Ref<BaseScreen> screen = GetNode().Find<BaseScreen>())
    return screen->OnTransitionComplete(m_IsTransitionIn);
  if (const Ref<UIPanelBase> panel = GetNode().Find<UIPanelBase>()) panel->OnTransitionComplete(m_IsTransitionIn);
}

void ScreenTransitionBehaviour::Describe(Schema<ScreenTransitionBehaviour>& schema) {
  schema.Fields<&ScreenTransitionBehaviour::m_State, &ScreenTransitionBehaviour::m_IsTransitionIn>();
}

// Navigation between screens

void GoToScreenOnClick::Go() {
  IMenuNavigation* menus = ScreenManager::Get()->m_menuNavigation;
  if (menus && menus->CanGoToScreen(m_screen)) menus->GoToScreen(m_screen);
}

void GoToScreenOnClick::WhenWoken() {
  if (const Ref<Button> button = GetNode().Find<Button>()) button->m_clicked.Add(Bind<&GoToScreenOnClick::Go>(this));
}

void GoToScreenOnClick::Describe(Schema<GoToScreenOnClick>& schema) {
  schema.Fields<&GoToScreenOnClick::m_screen>().Calls<&GoToScreenOnClick::Go>();
}

bool BackAction::Lead() {
  const bool leads = m_back.Count() > 0 && Group::TakesInput(GetNode());
  if (leads) m_back.Raise();
  return leads;
}

void BackAction::WhenClicked(const PointerEvent&) {
  const Ref<BaseScreen> screen = GetNode().Find<BaseScreen>(In::Parents);
  if (screen && Group::TakesInput(GetNode())) screen->Back();
}

void BackAction::Describe(Schema<BackAction>& schema) { schema.Fields<&BackAction::m_back>(); }

// Buttons

void ScreenComponentBackButton::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  m_backButton->m_clicked.Add(Bind<&ScreenComponentBackButton::OnBackButtonPressed>(this));
}

void ScreenComponentBackButton::WhenDisabled() {
  UIBehaviour::WhenDisabled();
  if (m_backButton) m_backButton->m_clicked.RemoveAllOf(this);
}

void ScreenComponentBackButton::OnBackButtonPressed() {
  if (IMenuNavigation* menus = ScreenManager::Get()->m_menuNavigation) menus->Back();
}

void ScreenComponentBackButton::Describe(Schema<ScreenComponentBackButton>& schema) {
  schema.Fields<&ScreenComponentBackButton::m_backButton>();
}

void ScreenComponentFreeLook::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  FreeLookOnButton->m_clicked.Add(Bind(this, [this] { SetState(true); }));
  FreeLookOffButton->m_clicked.Add(Bind(this, [this] { SetState(false); }));
}

void ScreenComponentFreeLook::WhenDisabled() {
  UIBehaviour::WhenDisabled();
  for (const Ref<ZanterButton>& button : {FreeLookOnButton, FreeLookOffButton}) {
    if (button) button->m_clicked.RemoveAllOf(this);
  }
}

void ScreenComponentFreeLook::SetState(bool freeLookActive) { m_animator->Set(FreeLookParameter, freeLookActive); }

void ScreenComponentFreeLook::Describe(Schema<ScreenComponentFreeLook>& schema) {
  using T = ScreenComponentFreeLook;
  schema.Fields<&T::m_animator, &T::FreeLookOnButton, &T::FreeLookOffButton>();
}

void ScreenOpener::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  ScreenManager::Get()->OpenScreen(m_Screen);
}

void ScreenOpener::Describe(Schema<ScreenOpener>& schema) { schema.Fields<&ScreenOpener::m_Screen>(); }

// Links

void OpenHyperlink::OnStart() { GetNode().Find<Button>()->m_clicked.Add(Bind<&OpenHyperlink::OpenLink>(this)); }

std::string OpenHyperlink::WithUid(std::string address, std::string_view profileId) {
  if (!address.ends_with('?')) address += address.find('?') == address.npos ? '?' : '&';
  return address + "UID=" + HttpHelpers::UrlEncode(profileId);
}

void OpenHyperlink::OpenLink() {
  std::string address = LocalizationDB::Localize(m_TevraId);
  const OnlineManager* online = Main::OnlineManager();
  const QorservicesModule* services = online ? online->QorservicesModule() : nullptr;
  if (m_AppendUid && services) address = WithUid(address, services->ProfileId());
  if (GetWorld().Get<Device>()->OpenAddress(address)) return;
  Logs::LogWarning(Logs::Cat::UI, "The address in line {0} wasn't opened", m_TevraId);
}

void OpenHyperlink::Describe(Schema<OpenHyperlink>& schema) {
  schema.Fields<&OpenHyperlink::m_TevraId, &OpenHyperlink::m_AppendUid>();
}

}  // namespace Zanter
