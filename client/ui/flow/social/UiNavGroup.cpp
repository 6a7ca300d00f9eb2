#include "client/ui/flow/social/UiNavGroup.h"

#include "engine/animation/Animator.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

DropdownOptionData NavGroupOptionMap::GetValue(Content& content, PlayerGroupStatus status) {
  const Ref<NavGroupOptionMap> map = content.Load<NavGroupOptionMap>(File);
  return map && map->m_data.contains(status) ? map->m_data.at(status) : DropdownOptionData();
}

void NavGroupOptionMap::Describe(Schema<NavGroupOptionMap>& schema) { schema.Fields<&NavGroupOptionMap::m_data>(); }

void UiNavDropDown::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_btnDropDown->m_clicked.Add(Bind<&UiNavDropDown::BtnDropdown_OnClick>(this));
}

void UiNavDropDown::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  SetBackgroundImage(m_backgroundImage);
}

void UiNavDropDown::UpdateDisplay(DropdownOption option, Ref<Node> selectOnUp, Ref<Node> selectOnDown,
                                  BackgroundImage background) {
  m_dropdownOption = option;
  m_txtOption->SetText(NameOf(option));
  // If there is no neighbour in a direction, the selection doesn't change.
  const Ref<Node> self = &m_selectable->GetNode();
  m_selectable->m_up = selectOnUp ? selectOnUp : self;
  m_selectable->m_down = selectOnDown ? selectOnDown : self;
  SetBackgroundImage(background);
}

void UiNavDropDown::Select() { GetSelection().Select(&m_selectable->GetNode()); }

void UiNavDropDown::SetBackgroundImage(BackgroundImage background) {
  m_backgroundImage = background;
  m_animator->Set(ANIM_PARAM_BACKGROUND_IMAGE, float(background));
}

void UiNavDropDown::Describe(Schema<UiNavDropDown>& schema) {
  using T = UiNavDropDown;
  schema.Fields<&T::m_animator, &T::m_selectable, &T::m_txtOption, &T::m_btnDropDown>();
}

void UiNavGroup::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_btnHeader->m_clicked.Add(Bind<&UiNavGroup::ClickHeader>(this));
}

void UiNavGroup::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  SetState(m_state);
  SetPortrait(m_portrait);
  SetDropdown(m_dropdown);
}

void UiNavGroup::Initialize(int index) {
  m_index = index;
  CreateDisplay();
}

void UiNavGroup::CreateDisplay() {
  m_navDropDownList.clear();
  for (int i = 0; i < DROPDOWN_OPTION_MAX; ++i) {
    const Ref<UiNavDropDown> entry =
        GetWorld().Instantiate(m_navDropDownTemplate, {.m_parent = m_navDropDownContainer});
    entry->Initialize(i);
    entry->DropdownSelected.Add(Bind(this, [this](int index) { m_selectedDropdownIndex = index; }));
    entry->DropdownClicked.Add(Bind(this, [this](DropdownOption option) {
      DropdownClicked.Raise(m_memberData ? &*m_memberData : nullptr, option);
    }));
    m_navDropDownList.push_back(entry);
  }
}

void UiNavGroup::UpdateDisplay(const GroupData& group, const GroupMemberData* member, bool isLeader, int slotIndex) {
  UpdateInfo(member, isLeader, slotIndex);
  UpdateDropdown(group, member, isLeader, slotIndex);
}

void UiNavGroup::UpdateInfo(const GroupMemberData* member, bool isLeader, int slotIndex) {
  m_showsMember = member;
  if (member) m_memberData = *member;
  m_playerNameTxt->SetText(member ? member->m_ProfileId : "--");
  SetState(!member ? State::Hidden : slotIndex == LOCAL_PLAYER_INDEX ? State::Selected : State::Unselected);
  SetPortrait(Portrait::Empty);
  m_imgLeaderIcon->SetActive(isLeader);
}

PlayerGroupStatus UiNavGroup::StatusOf(const GroupData& group, const GroupMemberData* member, bool isLeader,
                                       int slotIndex) {
  using enum PlayerGroupStatus;
  const bool isAlone = group.m_Members.size() == 1, leads = group.IsLeaderLocal();
  if (slotIndex == LOCAL_PLAYER_INDEX) return !isAlone ? MemberSelf : isLeader ? LeaderSelf : SoloSelf;
  if (isLeader) return MemberMember;
  if (!member) return isAlone || leads ? EmptyLeader : EmptyMember;
  if (member->m_Confirmed) return leads ? MemberLeader : MemberMember;
  return leads ? PendingLeader : PendingMember;
}

std::vector<DropdownOption> UiNavGroup::GetDropdownOptions(const GroupData& group, const GroupMemberData* member,
                                                           bool isLeader, int slotIndex) const {
  const PlayerGroupStatus status = StatusOf(group, member, isLeader, slotIndex);
  return NavGroupOptionMap::GetValue(*GetWorld().Get<Content>(), status).GetOptions();
}

void UiNavGroup::UpdateDropdown(const GroupData& group, const GroupMemberData* member, bool isLeader, int slotIndex) {
  using enum UiNavDropDown::BackgroundImage;
  const std::vector<DropdownOption> options = GetDropdownOptions(group, member, isLeader, slotIndex);
  const int count = m_dropdownOptionsCount = std::min(int(options.size()), DROPDOWN_OPTION_MAX);
  const auto neighbour = [&](int index) {
    return count > 1 ? &m_navDropDownList[size_t((index + count) % count)]->GetNode() : nullptr;
  };
  for (int i = 0; i < DROPDOWN_OPTION_MAX; ++i) {
    UiNavDropDown& entry = *m_navDropDownList[size_t(i)];
    entry.GetNode().SetActive(i < count);
    if (i < count) {
      entry.UpdateDisplay(options[size_t(i)], neighbour(i - 1), neighbour(i + 1),
                          i == count - 1 ? Bottom : (i == 0 ? Top : Middle));
    } else {
      entry.UpdateDisplay({}, {}, {}, Top);
    }
  }
}

void UiNavGroup::Select(int entryIndex) {
  SetState(State::Selected);
  SetDropdown(Dropdown::Opened);
  if (m_dropdownOptionsCount == 0) return;
  m_selectedDropdownIndex = std::clamp(entryIndex, 0, m_dropdownOptionsCount - 1);
  m_navDropDownList[size_t(m_selectedDropdownIndex)]->Select();
}

void UiNavGroup::Unselect() {
  SetState(State::Unselected);
  SetDropdown(Dropdown::Closed);
}

void UiNavGroup::Close() {
  SetState(m_index == LOCAL_PLAYER_INDEX ? State::Selected : m_showsMember ? State::Unselected : State::Hidden);
  SetDropdown(Dropdown::Closed);
}

void UiNavGroup::SetState(State state) { m_animator->Set(ANIM_PARAM_STATE, float(m_state = state)); }
void UiNavGroup::SetPortrait(Portrait portrait) { m_animator->Set(ANIM_PARAM_PORTRAIT, float(m_portrait = portrait)); }
void UiNavGroup::SetDropdown(Dropdown dropdown) { m_animator->Set(ANIM_PARAM_DROPDOWN, float(m_dropdown = dropdown)); }

void UiNavGroup::Describe(Schema<UiNavGroup>& schema) {
  using T = UiNavGroup;
  schema.Fields<&T::m_navDropDownTemplate, &T::m_navDropDownContainer, &T::m_animator, &T::m_playerNameTxt,
                &T::m_imgLeaderIcon, &T::m_playerAvatar, &T::m_btnHeader>();
}

}  // namespace Zanter
