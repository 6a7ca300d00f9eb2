#pragma once
#include "client/game/online/social/GroupModule.h"
#include "client/ui/flow/social/DropdownOption.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/content/Content.h"
#include "engine/data/NameId.h"

#include <map>

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Zanter {

/// Describes who is in a slot of the party. For the other players' slots, it also says whether the local player leads
/// the party.
enum class PlayerGroupStatus : int32_t {
  SoloSelf,
  LeaderSelf,
  MemberSelf,
  EmptyLeader,
  EmptyMember,
  PendingLeader,
  PendingMember,
  MemberMember,
  MemberLeader,
};

/// Maps the status of a slot to the actions in its menu.
class NavGroupOptionMap : public Asset {
public:
  using NavGroupOptionMapData = std::map<PlayerGroupStatus, DropdownOptionData>;
  static constexpr std::string_view File = "EnumMapper/Generated/NavGroupOptionMap";

  /// The result has no options if the status isn't in the map.
  static DropdownOptionData GetValue(Content& content, PlayerGroupStatus status);
  static void Describe(Schema<NavGroupOptionMap>& schema);

private:
  NavGroupOptionMapData m_data;
};

/// One entry in the menu of a slot.
class UiNavDropDown : public UIBehaviour, public ISelect {
public:
  enum class BackgroundImage : int32_t { Top, Middle, Bottom };

  void Initialize(int index) { m_index = index; }
  void UpdateDisplay(DropdownOption option, Ref<Node> selectOnUp, Ref<Node> selectOnDown, BackgroundImage background);
  void Select();

  Event<int> DropdownSelected;  // the argument is the index of the entry
  Event<DropdownOption> DropdownClicked;
  static void Describe(Schema<UiNavDropDown>& schema);

private:
  static constexpr NameId ANIM_PARAM_BACKGROUND_IMAGE = "BackgroundImage";

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;
  bool CanBeSelected() const override { return false; }  // the button on the same node decides this
  void WhenSelected() override { DropdownSelected.Raise(m_index); }
  void SetBackgroundImage(BackgroundImage background);
  void BtnDropdown_OnClick() { DropdownClicked.Raise(m_dropdownOption); }

  Ref<Animator> m_animator;
  Ref<Widget> m_selectable;
  Ref<Label> m_txtOption;
  Ref<Button> m_btnDropDown;
  int m_index = 0;
  BackgroundImage m_backgroundImage = BackgroundImage::Top;
  DropdownOption m_dropdownOption{};  // no option while the entry is unused
};

/// One of the party's three slots: a header that shows the member, and a menu of actions for that member.
class UiNavGroup : public UIBehaviour {
public:
  using DropdownOption = Zanter::DropdownOption;
  enum class State : int32_t { Hidden, Unselected, Selected };
  enum class Portrait : int32_t { Empty, Show, Waiting };
  enum class Dropdown : int32_t { Closed, Opened };
  static constexpr int LOCAL_PLAYER_INDEX = 2, DROPDOWN_OPTION_MAX = 4;

  void Initialize(int index);
  /// `member` is null for an empty slot. `isLeader` is true if the member leads the party.
  void UpdateDisplay(const GroupData& group, const GroupMemberData* member, bool isLeader, int slotIndex);
  static PlayerGroupStatus StatusOf(const GroupData& group, const GroupMemberData* member, bool isLeader,
                                    int slotIndex);

  /// Opens the menu with the given entry selected, or the nearest existing one.
  void Select(int entryIndex);
  void Unselect();
  /// Restores the appearance that the slot has while no menu is open.
  void Close();
  void ClickHeader() { HeaderClicked.Raise(); }
  int SelectedDropdownIndex() const { return m_selectedDropdownIndex; }

  Event<> HeaderClicked;
  /// The member is null if the slot has never shown one.
  Event<const GroupMemberData*, DropdownOption> DropdownClicked;
  static void Describe(Schema<UiNavGroup>& schema);

private:
  static constexpr NameId ANIM_PARAM_STATE = "State", ANIM_PARAM_PORTRAIT = "Portrait",
                          ANIM_PARAM_DROPDOWN = "Dropdown";

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void WhenEnabled() override;
  void CreateDisplay();
  void UpdateInfo(const GroupMemberData* member, bool isLeader, int slotIndex);
  void UpdateDropdown(const GroupData& group, const GroupMemberData* member, bool isLeader, int slotIndex);
  std::vector<DropdownOption> GetDropdownOptions(const GroupData& group, const GroupMemberData* member, bool isLeader,
                                                 int slotIndex) const;
  void SetState(State state);
  void SetPortrait(Portrait portrait);
  void SetDropdown(Dropdown dropdown);

  Ref<UiNavDropDown> m_navDropDownTemplate;
  Ref<Node> m_navDropDownContainer, m_imgLeaderIcon;
  Ref<Animator> m_animator;
  Ref<Label> m_playerNameTxt;
  Ref<Image> m_playerAvatar;
  Ref<ZanterButton> m_btnHeader;

  std::vector<Ref<UiNavDropDown>> m_navDropDownList;
  int m_index = 0, m_dropdownOptionsCount = 0, m_selectedDropdownIndex = 0;
  State m_state = State::Hidden;
  Portrait m_portrait = Portrait::Empty;
  Dropdown m_dropdown = Dropdown::Closed;
  std::optional<GroupMemberData> m_memberData;  // the last member that the slot has shown
  bool m_showsMember = false;
};

}  // namespace Zanter
