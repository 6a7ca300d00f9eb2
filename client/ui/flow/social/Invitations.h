#pragma once
#include "client/game/online/social/GroupModule.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/data/NameId.h"
#include "shared/online/ProfileData.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Zanter {

/// A row in the list of friends.
class UiFriend : public UIBehaviour {
public:
  /// If `profile` is null, the row is empty and can't be selected.
  void Initialize(const PlayerProfile* profile, Ref<Node> selectOnUp, Ref<Node> selectOnDown);
  void Select();
  Ref<Widget> Selectable() const { return m_selectable; }

  Event<const PlayerProfile&> FriendInvited;
  static void Describe(Schema<UiFriend>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void BtnInvite_OnClick();

  Ref<Widget> m_selectable;
  std::vector<Ref<Label>> m_playerNameList;
  Ref<Image> m_playerAvatar;
  Ref<Button> m_btnInvite;
  std::optional<PlayerProfile> m_playerProfile;
};

/// Lets the player invite a friend to their party. The list is empty, because the services don't support friends.
class PopupInviteFriend : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override;
  /// Shows the first ten friends.
  void OnOnlinePlayersUpdated(std::vector<PlayerProfile> friends = {});
  static void Describe(Schema<PopupInviteFriend>& schema);

private:
  static constexpr size_t RowCount = 10;

  bool BackInternal() override;
  void RegisterEvents() override;
  void CreateDisplay();
  void UpdateDisplay();
  /// Returns the rows above and below. The list wraps around.
  std::pair<Ref<Node>, Ref<Node>> GetNavigationSelect(size_t index) const;
  void OnFriendInvited(const PlayerProfile& profile);
  void BackButtonHook() { Back(); }

  Ref<UiFriend> m_friendTemplate;
  Ref<Node> m_friendContainer;
  Ref<ZanterButton> m_btnBack;
  std::vector<Ref<UiFriend>> m_uiFriendList;
  std::vector<PlayerProfile> m_playerProfileList;
};

/// Asks whether to join a party, and reports the answer exactly once. The answer is yes for its accept button and the
/// confirm input; it is no for its other button, after a timeout, and if the prompt is destroyed.
class UiInvitePrompt : public UIBehaviour {
public:
  void Initialize(const Zanter::GroupData& group);
  const Zanter::GroupData& GroupData() const { return m_groupData; }
  void AcceptInvite() { Answer(true); }
  void DeclineInvite() { Answer(false); }
  /// Fades out and then destroys the prompt. The caller must have handled the answer.
  void Close();
  void OnOutAnimCompleted();

  Event<bool, const Zanter::GroupData&> InviteAccepted;
  static void Describe(Schema<UiInvitePrompt>& schema);

private:
  static constexpr NameId ANIM_PARAM_PLAY_ANIMATION = "PlayAnimation";

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override { DeclineInvite(); }
  void RegisterEvents();
  void UnregisterEvents();
  void OnInputUISubmit(int) { AcceptInvite(); }
  void Answer(bool accepted);

  Ref<Animator> m_animator;
  Ref<Label> m_txtPlayerName;
  Ref<Image> m_playerAvatar;
  Ref<Slider> m_timerSlider;
  Ref<ZanterButton> m_btnAccept, m_btnDecline;
  float m_timerDuration = 30, m_counter = 0;  // seconds
  Zanter::GroupData m_groupData;
  bool m_updateTimer = true, m_answerGiven = false;
};

}  // namespace Zanter
