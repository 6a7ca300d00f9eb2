/*
 * Fills a fixed set of rows with friends and hands the chosen one to UIControllerGroup. Initialize
 * creates the rows before the first update, because UpdateDisplay fills only rows that exist. A
 * click on a row's invite button raises the row's event with its profile, and the popup passes on
 * the id and closes.
 */
#include "client/ui/flow/social/PopupInviteFriend.h"

#include "client/game/ui_toolkit/graphics/WebPictures.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void UiFriend::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_btnInvite->m_clicked.Add(Bind<&UiFriend::BtnInvite_OnClick>(this));
}

void UiFriend::Initialize(const PlayerProfile* profile, Ref<Node> selectOnUp, Ref<Node> selectOnDown) {
  // The row keeps its own copy, so the caller's list may change after this call. Without a profile
  // the copy is cleared, and BtnInvite_OnClick then raises nothing.
  m_playerProfile = profile ? std::optional(*profile) : std::nullopt;
  m_selectable->m_locked = !profile;
  if (!profile) return;
  for (const Ref<Label>& name : m_playerNameList) name->SetText(profile->m_PlayerName);
  Run(DownloadAndApplyImage(AvatarUrlOf(profile->m_ProfileID), m_playerAvatar));
  m_selectable->m_up = selectOnUp;
  m_selectable->m_down = selectOnDown;
}

void UiFriend::Select() { GetSelection().Select(&m_selectable->GetNode()); }

void UiFriend::BtnInvite_OnClick() {
  if (m_playerProfile) FriendInvited.Raise(*m_playerProfile);
}

void UiFriend::Describe(Schema<UiFriend>& schema) {
  using T = UiFriend;
  schema.Fields<&T::m_selectable, &T::m_playerNameList, &T::m_playerAvatar, &T::m_btnInvite>();
}

void PopupInviteFriend::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  CreateDisplay();
  OnOnlinePlayersUpdated();
}

void PopupInviteFriend::RegisterEvents() { m_btnBack->m_clicked.Add(Bind<&PopupInviteFriend::BackButtonHook>(this)); }

void PopupInviteFriend::CreateDisplay() {
  // The loop counts the rows that already exist, so a second call adds none.
  while (m_uiFriendList.size() < RowCount) {
    const Ref<UiFriend> row = GetWorld().Instantiate(m_friendTemplate, {.m_parent = m_friendContainer});
    row->GetNode().SetActive(false);
    row->FriendInvited.Add(Bind<&PopupInviteFriend::OnFriendInvited>(this));
    m_uiFriendList.push_back(row);
  }
}

void PopupInviteFriend::OnOnlinePlayersUpdated(std::vector<PlayerProfile> friends) {
  m_playerProfileList = std::move(friends);
  UpdateDisplay();
}

void PopupInviteFriend::UpdateDisplay() {
  for (size_t i = 0; i < m_uiFriendList.size(); ++i) {
    UiFriend& row = *m_uiFriendList[i];
    const bool hasFriend = i < m_playerProfileList.size();
    // The first row stays active even without a friend, as a locked row. With 3 friends, rows 0 to
    // 2 are active; with none, only row 0 is.
    row.GetNode().SetActive(hasFriend || i == 0);
    const auto [up, down] = GetNavigationSelect(i);
    row.Initialize(hasFriend ? &m_playerProfileList[i] : nullptr, up, down);
  }
}

std::pair<Ref<Node>, Ref<Node>> PopupInviteFriend::GetNavigationSelect(size_t index) const {
  const size_t count = std::min(m_playerProfileList.size(), RowCount);
  // A single friend has no neighbour to move to, and a count of zero would make the modulo below
  // divide by zero.
  if (count < 2) return {};
  const auto rowAt = [&](size_t row) { return &m_uiFriendList[row % count]->Selectable()->GetNode(); };
  // The count is added before 1 is subtracted, because the unsigned index would wrap below zero.
  // With 4 friends, row 0 gets row 3 above, (0 + 4 - 1) % 4, and row 1 below; row 3 gets row 0
  // below.
  return {rowAt(index + count - 1), rowAt(index + 1)};
}

bool PopupInviteFriend::SelectFirstSelectable() {
  if (!m_uiFriendList.empty()) m_uiFriendList.front()->Select();
  return true;
}

void PopupInviteFriend::OnFriendInvited(const PlayerProfile& profile) {
  // The profile belongs to the row that raised the event, so it is used before the popup closes.
  FindUiController<UIControllerGroup>()->InvitePlayerToGroup(profile.m_ProfileID);
  Close();
}

bool PopupInviteFriend::BackInternal() {
  Close();
  return true;
}

void PopupInviteFriend::Describe(Schema<PopupInviteFriend>& schema) {
  using T = PopupInviteFriend;
  schema.Fields<&T::m_friendTemplate, &T::m_friendContainer, &T::m_btnBack>();
}

}  // namespace Zanter
