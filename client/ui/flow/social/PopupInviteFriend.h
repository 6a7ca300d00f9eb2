#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/widgets/ZanterButton.h"
#include "shared/online/ProfileData.h"

namespace Engine {
class Label;
}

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

}  // namespace Zanter
