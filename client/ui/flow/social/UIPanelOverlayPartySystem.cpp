/*
 * Builds a row of slots from a template, shows the party members in them and runs the actions of
 * their menus. UIControllerGroup announces changes of the party, and UpdateDisplay then assigns
 * the members to the slots. OpenNavGroup and CloseNavGroup switch the blocker, the button and the
 * slots together with m_isNavGroupOpened, which the input handlers check. An entry chosen in a
 * slot's menu arrives in OnDropdownClicked, which closes the menu and then carries out the action.
 */
#include "client/ui/flow/social/UIPanelOverlayPartySystem.h"

#include "base/logging/Logs.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/startup/boot/Boot.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void UIPanelOverlayPartySystem::OnPanelAwaked(ZanterBehaviourRegister&) {
  // The slots must exist first, because UpdateDisplay uses each of them without a check. It runs
  // once here to show the current party without waiting for the next update.
  CreateDisplay();
  UpdateDisplay(FindUiController<UIControllerGroup>()->GetCurrentGroup());
}

void UIPanelOverlayPartySystem::CreateDisplay() {
  m_interactionBtn->GetNode().SetActive(false);
  for (int i = 0; i < SlotCount; ++i) {
    const Ref<UiNavGroup> slot = GetWorld().Instantiate(m_navGroupTemplate, {.m_parent = m_navGroupContainer});
    slot->Initialize(i);
    slot->DropdownClicked.Add(Bind<&UIPanelOverlayPartySystem::OnDropdownClicked>(this));
    // The index is captured by value, so each handler keeps the number of its own slot.
    slot->HeaderClicked.Add(Bind(this, [this, i] { OnHeaderClicked(i); }));
    m_navGroupList[size_t(i)] = slot;
  }
}

void UIPanelOverlayPartySystem::RegisterEvents() {
  using T = UIPanelOverlayPartySystem;
  constexpr int axis = InputActionIds::MenuHorizontal;
  GetInput().WhenPressed(axis).Add(Bind(this, [this](int) { OnInputAxisHorizontal(1); }));
  GetInput().WhenPressedNegative(axis).Add(Bind(this, [this](int) { OnInputAxisHorizontal(-1); }));
  m_interactionBtn->m_clicked.Add(Bind<&T::InteractionBtn_OnClick>(this));
  UIControllerGroup& groups = *FindUiController<UIControllerGroup>();
  groups.onGroupUpdated.Add(Bind<&T::OnGroupUpdated>(this));
  groups.onGroupInviteReceived.Add(Bind<&T::OnGroupInviteReceived>(this));
}

void UIPanelOverlayPartySystem::UnregisterEvents() {
  // The handlers are lambdas without a name, so they are removed by their owner.
  GetInput().WhenPressed(InputActionIds::MenuHorizontal).RemoveAllOf(this);
  GetInput().WhenPressedNegative(InputActionIds::MenuHorizontal).RemoveAllOf(this);
  // Unlike RegisterEvents, this accepts that the controller no longer exists.
  if (auto* groups = FindUiController<UIControllerGroup>()) {
    groups->onGroupUpdated.RemoveAllOf(this);
    groups->onGroupInviteReceived.RemoveAllOf(this);
  }
}

/// Fills the slots of the other members starting next to the local player's slot.
void UIPanelOverlayPartySystem::UpdateDisplay(const GroupData* group) {
  // Without a group, the local player is shown as the one confirmed member of a party.
  const GroupData alone{{{.m_ProfileId = OnlineUtils::ProfileId(), .m_Confirmed = true}}};
  const GroupData& shown = group ? *group : alone;
  std::array<const GroupMemberData*, SlotCount> members{};
  // Counts the slots that are still free before the local player's. It is lowered before use, so
  // with three slots the first other member gets slot 1 and the second slot 0; further members
  // aren't shown.
  size_t free = LOCAL_PLAYER_INDEX;
  for (const GroupMemberData& member : shown.m_Members) {
    // The stand-alone member is the local player by construction, so IsLocal is asked only for
    // real groups.
    if (!group || member.IsLocal())
      members[LOCAL_PLAYER_INDEX] = &member;
    else if (free > 0)
      members[--free] = &member;
  }
  for (size_t i = 0; i < SlotCount; ++i) {
    // A slot without a member gets a null pointer, which is checked before the leader flag is
    // read.
    m_navGroupList[i]->UpdateDisplay(shown, members[i], members[i] && members[i]->m_IsLeader, int(i));
  }
  // If a menu is open during the update, its slot is selected again at the first entry.
  if (m_isNavGroupOpened) UpdateSelectedNavGroupDisplay(0);
}

void UIPanelOverlayPartySystem::TryOpenNavGroup() {
  // The menu opens only while the overlay layer accepts interaction; closing has no such
  // condition.
  if (!m_isNavGroupOpened && ScreenManager::Get()->IsLayerInteractable(ScreenLayer::Overlay)) OpenNavGroup();
}

void UIPanelOverlayPartySystem::TryCloseNavGroup() {
  if (m_isNavGroupOpened) CloseNavGroup();
}

void UIPanelOverlayPartySystem::OpenNavGroup() {
  m_pnlBlockerAnimator->Set(ANIM_PARAM_SHOW, true);
  m_selectedNavGroupIndex = LOCAL_PLAYER_INDEX;
  UpdateSelectedNavGroupDisplay(0);
  // The button changes its icon and input with the state: MenuB while the menu is open, MenuStart
  // while it is closed.
  m_interactionBtn->UpdateControllerInput(m_closeButtonIcon, InputActionIds::MenuB);
  m_dropdownOptionTXT->SetText("BACK");
  m_isNavGroupOpened = true;
}

void UIPanelOverlayPartySystem::CloseNavGroup() {
  m_pnlBlockerAnimator->Set(ANIM_PARAM_SHOW, false);
  for (const Ref<UiNavGroup>& slot : m_navGroupList) slot->Close();
  m_interactionBtn->UpdateControllerInput(m_openButtonIcon, InputActionIds::MenuStart);
  m_dropdownOptionTXT->SetText("MENU");
  m_isNavGroupOpened = false;
  GetSelection().Select(nullptr);  // otherwise keys would still press the selected entry, which is hidden
  // This must come after the selection is cleared, or the clearing would undo the choice that the
  // top screen makes here.
  ScreenManager::Get()->SelectFirstSelectableOnTopScreen();
}

void UIPanelOverlayPartySystem::UpdateSelectedNavGroupDisplay(int entryIndex) {
  for (int i = 0; i < SlotCount; ++i) {
    UiNavGroup& slot = *m_navGroupList[size_t(i)];
    i == m_selectedNavGroupIndex ? slot.Select(entryIndex) : slot.Unselect();
  }
}

void UIPanelOverlayPartySystem::OnHeaderClicked(int slotIndex) {
  m_selectedNavGroupIndex = slotIndex;
  UpdateSelectedNavGroupDisplay(0);
  TryOpenNavGroup();
}

void UIPanelOverlayPartySystem::OnInputAxisHorizontal(int step) {
  if (!m_isNavGroupOpened) return;
  // The entry index is read before the slot changes, so that the neighbour opens at the same
  // position in its menu.
  const int entryIndex = m_navGroupList[size_t(m_selectedNavGroupIndex)]->SelectedDropdownIndex();
  // SlotCount is added because % keeps the sign of a negative number in C++. With three slots,
  // left from slot 0 gives (0 - 1 + 3) % 3 = 2, and right from slot 2 gives (2 + 1 + 3) % 3 = 0.
  m_selectedNavGroupIndex = (m_selectedNavGroupIndex + step + SlotCount) % SlotCount;
  UpdateSelectedNavGroupDisplay(entryIndex);
}

void UIPanelOverlayPartySystem::OnDropdownClicked(const GroupMemberData* member, DropdownOption dropdownOption) {
  // Zero has no flag set, so there is nothing to run, and the menu stays open.
  if (dropdownOption == DropdownOption{}) return Logs::LogWarning(Logs::Cat::UI, "This party entry has no option.");
  // The menu closes before the action runs, because CloseNavGroup resets the selection. Afterwards
  // it could take the selection away from a screen or popup that the action has opened.
  CloseNavGroup();
  ScreenManager& screens = *ScreenManager::Get();
  UIControllerGroup& groups = *FindUiController<UIControllerGroup>();
  // The pointer may be null, and the id is then empty.
  const std::string profileId = member ? member->m_ProfileId : "";
  switch (dropdownOption) {
    case DropdownOption::Profile: return screens.ShowPopupGeneric(PopupType::InfoNotAvailable);
    case DropdownOption::Promote: return groups.PromotePlayerAsGroupLeader(profileId);
    case DropdownOption::Kick:
    // Removing a member and withdrawing an invitation are the same request, made by profile id.
    case DropdownOption::CancelInvite: return groups.RemovePlayerFromGroup(profileId);
    case DropdownOption::Options: return;
    case DropdownOption::Leave: return groups.LeaveGroup();
    case DropdownOption::Invite: return Invite();
    case DropdownOption::Settings:
      // If the options screen can't be reached, the player gets a popup instead of no reaction.
      if (!TryGoToScreen(ScreenType::Options)) screens.ShowPopupGeneric(PopupType::InfoNotAvailable);
      return;
    case DropdownOption::ExitGame:
      return screens.ShowPopupGeneric(m_ExitConfirmationPopup,
                                      Bind<&UIPanelOverlayPartySystem::OnExitPopupClose>(this));
  }
  // Only a value that matches no single option gets here, for example the combination 3 of Profile
  // (1) and Promote (2).
  throw std::out_of_range("dropdownOption");
}

void UIPanelOverlayPartySystem::Invite() {
  // The friend list opens only outside matchmaking; otherwise a popup tells the player to cancel
  // first.
  if (!Main::Instance->ClientFlow().IsMatchmaking()) return ScreenManager::Get()->OpenScreen(ScreenType::FriendInvite);
  ScreenManager::Get()->ShowPopupDynamicDefaultTemplate(
      "Already matchmaking", "You can't invite people while you are in matchmaking. Cancel your matchmaking first.");
}

void UIPanelOverlayPartySystem::OnExitPopupClose(bool confirmed) {
  // Only a confirmed popup leads to the shutdown; any other answer leaves the game running.
  if (!confirmed) return;
  Logs::LogInfo(Logs::Cat::SYSTEM, "BtnExitGame_OnClick");
  Boot::Instance->RequestShutdown();
}

void UIPanelOverlayPartySystem::Describe(Schema<UIPanelOverlayPartySystem>& schema) {
  using T = UIPanelOverlayPartySystem;
  schema.Fields<&T::m_navGroupTemplate, &T::m_navGroupContainer, &T::m_pnlBlockerAnimator, &T::m_dropdownOptionTXT,
                &T::m_interactionBtn, &T::m_closeButtonIcon, &T::m_openButtonIcon, &T::m_ExitConfirmationPopup>();
  schema.Calls<&T::ToggleMenu, &T::TryCloseNavGroup>();
}

}  // namespace Zanter
