#pragma once
#include "client/ui/flow/screens/Panels.h"
#include "client/ui/flow/social/UiNavGroup.h"

#include <array>

namespace Zanter {

/// The party in the top bar of the menus. It has three slots, of which the last one is for the local player. While the
/// menu of a slot is open, left and right select the neighbouring slot.
class UIPanelOverlayPartySystem : public UIPanelBase {
public:
  static constexpr int LOCAL_PLAYER_INDEX = UiNavGroup::LOCAL_PLAYER_INDEX;

  bool IsNavGroupOpened() const { return m_isNavGroupOpened; }
  void ToggleMenu() { m_isNavGroupOpened ? CloseNavGroup() : TryOpenNavGroup(); }
  void TryOpenNavGroup();
  void TryCloseNavGroup();
  /// Opens the menu of the selected slot at the given entry, and closes the menus of the other slots.
  void UpdateSelectedNavGroupDisplay(int entryIndex);
  /// `group` is null if the player isn't in a party.
  void UpdateDisplay(const GroupData* group);

  static void Describe(Schema<UIPanelOverlayPartySystem>& schema);

private:
  static constexpr NameId ANIM_PARAM_SHOW = "Show";
  static constexpr int SlotCount = LOCAL_PLAYER_INDEX + 1;

  void OnPanelAwaked(ZanterBehaviourRegister& rbr) override;
  void OnDestroyingPanel() override {}
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void CreateDisplay();
  void OpenNavGroup();
  void CloseNavGroup();

  void InteractionBtn_OnClick() { ToggleMenu(); }
  void OnHeaderClicked(int slotIndex);
  /// `step` is 1 for right and -1 for left.
  void OnInputAxisHorizontal(int step);
  void OnGroupUpdated(const GroupData* group) { UpdateDisplay(group); }
  void OnGroupInviteReceived(const GroupData&) { TryCloseNavGroup(); }
  void OnDropdownClicked(const GroupMemberData* member, DropdownOption dropdownOption);
  static void Invite();
  void OnExitPopupClose(bool confirmed);

  Ref<UiNavGroup> m_navGroupTemplate;
  Ref<Node> m_navGroupContainer;
  Ref<Animator> m_pnlBlockerAnimator;
  Ref<Label> m_dropdownOptionTXT;
  Ref<ZanterButton> m_interactionBtn;
  Ref<Sprite> m_closeButtonIcon, m_openButtonIcon;
  Ref<PopupGenericTemplate> m_ExitConfirmationPopup;

  std::array<Ref<UiNavGroup>, SlotCount> m_navGroupList;
  int32_t m_selectedNavGroupIndex = LOCAL_PLAYER_INDEX;
  bool m_isNavGroupOpened = false;
};

}  // namespace Zanter
