#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class OnlineModule;
class UiInvitePrompt;
class UiMatchmakingPrompt;
class UiQuestNotification;
struct GroupData;

/// Shows notifications about a search for a match, an invitation to a party and a completed quest. It stays open above
/// all other screens until the program ends. Only the invitation takes the focus from them.
class ScreenNotification : public BaseScreen {
public:
  bool SelectFirstSelectable() override { return m_invitePrompt || BaseScreen::SelectFirstSelectable(); }
  bool IsFocus() const override { return bool(m_invitePrompt); }
  static void Describe(Schema<ScreenNotification>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override;
  void SetupCanvas(Ref<Camera> uiCamera) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
  bool BackInternal() override;

  void DisplayMatchmaking(bool display);
  void OnGroupModuleRunningChanged(OnlineModule& module, bool running);
  void OnGroupInviteReceived(const GroupData& groupData);
  void OnInviteAccepted(bool acceptInvite, const GroupData& groupData);
  void OnQuestCompleteNotification(const std::string& questName, const std::string& questCompletionMessage);

  Ref<UiInvitePrompt> m_invitePromptTemplate;
  Ref<UiMatchmakingPrompt> m_matchMakingPromptTemplate;
  Ref<UiQuestNotification> m_questNotificationTemplate;
  Ref<Node> m_toastersContainer, m_questNotificationContainer;
  Ref<UiInvitePrompt> m_invitePrompt;  // the latest invitation
  Ref<UiMatchmakingPrompt> m_matchMakingPrompt;
  Ref<UiQuestNotification> m_questNotification;
};

}  // namespace Zanter
