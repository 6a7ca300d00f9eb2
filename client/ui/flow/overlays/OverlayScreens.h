#pragma once
#include "client/ui/flow/screens/SimpleScreens.h"

namespace Engine {
class Group;
}

namespace Zanter {

class OnlineModule;
class UiInvitePrompt;
class UiMatchmakingPrompt;
class UIPanelOverlayNavigation;
class UIPanelOverlayPartySystem;
class UiQuestNotification;
struct GroupData;

/// Stays above the other screens for as long as the program runs. It tells of a search, of an invitation to a party,
/// and of a completed quest; only the invitation takes the input.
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
  Ref<UiInvitePrompt> m_invitePrompt;  // the newest
  Ref<UiMatchmakingPrompt> m_matchMakingPrompt;
  Ref<UiQuestNotification> m_questNotification;
};

/// The menus' top bar, with the navigation tabs and the party.
class ScreenOverlay : public SimpleScreen {
public:
  /// Hidden, it lets clicks through.
  void DisplayTopBar(bool shouldDisplay);
  bool SelectFirstSelectable() override;
  bool IsFocus() const override;
  static void Describe(Schema<ScreenOverlay>& schema);

private:
  Ref<Group> m_canvaTopbar;
  Ref<UIPanelOverlayPartySystem> m_panelParty;
  Ref<UIPanelOverlayNavigation> m_panelNavigation;
};

}  // namespace Zanter
