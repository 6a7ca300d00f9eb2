#include "client/ui/flow/overlays/ScreenNotification.h"

#include "base/events/NetworkEvents.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/overlays/UiMatchmakingPrompt.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "client/ui/flow/social/UiInvitePrompt.h"
#include "client/ui/online/UiQuestNotification.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenNotification::Describe(Schema<ScreenNotification>& schema) {
  using T = ScreenNotification;
  schema.Fields<&T::m_invitePromptTemplate, &T::m_matchMakingPromptTemplate, &T::m_questNotificationTemplate,
                &T::m_toastersContainer, &T::m_questNotificationContainer>();
}

void ScreenNotification::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_questNotification = GetWorld().Instantiate(m_questNotificationTemplate, {.m_parent = m_questNotificationContainer});
  m_questNotification->GetNode().SetActive(false);
}

void ScreenNotification::OnDestroying() {
  BaseScreen::OnDestroying();
  DisplayMatchmaking(false);
}

/// Places this screen in front of the loading screen, which is also shown during a search. Otherwise the player
/// couldn't click Cancel.
void ScreenNotification::SetupCanvas(Ref<Camera> uiCamera) {
  BaseScreen::SetupCanvas(uiCamera);
  GetNode().Find<Canvas>()->m_order = (int(ScreenLayer::Loading) + 1) * MaxCanvasPerLayer;
}

void ScreenNotification::RegisterEvents() {
  if (OnlineManager* online = OnlineManager::Current()) {
    online->ConnectToModule<GroupModule>(Bind<&ScreenNotification::OnGroupModuleRunningChanged>(this), true, false);
  }
  Listen<&ScreenNotification::OnQuestCompleteNotification>(EventsContainer::Online::QuestCompleteNotification);
}

void ScreenNotification::UnregisterEvents() {
  if (OnlineManager* online = OnlineManager::Current()) {
    online->DisconnectFromModule<GroupModule>(Bind<&ScreenNotification::OnGroupModuleRunningChanged>(this), false);
  }
}

void ScreenNotification::OnUpdate(float) {
  DisplayMatchmaking(Main::Instance && GetWorld().Get<ClientFlow>()->CanCancelLaunch());
}

void ScreenNotification::DisplayMatchmaking(bool display) {
  if (display == bool(m_matchMakingPrompt)) return;
  if (!display) return std::exchange(m_matchMakingPrompt, {})->Close();
  m_matchMakingPrompt = GetWorld().Instantiate(m_matchMakingPromptTemplate, {.m_parent = m_toastersContainer});
}

void ScreenNotification::OnGroupModuleRunningChanged(OnlineModule& module, bool running) {
  auto& invitations = static_cast<GroupModule&>(module).GroupInviteReceived;
  invitations.RemoveAllOf(this);
  if (running) invitations.Add(Bind<&ScreenNotification::OnGroupInviteReceived>(this));
}

void ScreenNotification::OnGroupInviteReceived(const GroupData& groupData) {
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::Hud)) return;
  m_invitePrompt = GetWorld().Instantiate(m_invitePromptTemplate, {.m_parent = m_toastersContainer});
  m_invitePrompt->Initialize(groupData);
  m_invitePrompt->InviteAccepted.Add(Bind<&ScreenNotification::OnInviteAccepted>(this));
  ClearSelection();
}

void ScreenNotification::OnInviteAccepted(bool acceptInvite, const GroupData& groupData) {
  auto* groups = FindUiController<UIControllerGroup>();
  if (!groups) return;  // the program is shutting down, and the prompt declines the invitation
  if (const GroupMemberData* leader = groupData.Leader()) groups->RespondInvite(acceptInvite, leader->m_ProfileId);
  ScreenManager::Get()->SelectFirstSelectableOnTopScreen();
}

bool ScreenNotification::BackInternal() {
  const Ref<UiInvitePrompt> prompt = m_invitePrompt;
  if (!prompt) return false;
  OnInviteAccepted(false, prompt->GroupData());
  prompt->Close();
  return true;
}

void ScreenNotification::OnQuestCompleteNotification(const std::string& questName,
                                                     const std::string& questCompletionMessage) {
  m_questNotification->GetNode().SetActive(true);
  m_questNotification->Initialize(questName, questCompletionMessage);
}

}  // namespace Zanter
