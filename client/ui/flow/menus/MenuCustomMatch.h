#pragma once
#include "client/ui/flow/menus/ArenaSelector.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "shared/online/GameType.h"

#include <map>

namespace Zanter {

/// Puts two teams and a spectator together for a match of the player's own making. The services host no such matches,
/// so it goes as far as checking the teams, and only the developers' console leads here.
class MenuCustomMatch : public BaseScreen {
public:
  using Dropdowns = std::vector<Ref<DropDown>>;
  using ProfileIds = std::vector<std::string>;

  /// Display names with their profile ids, in the order of the drop-downs' options.
  std::vector<std::pair<std::string, std::string>> playerList{{"None", ""}};
  Dropdowns m_dropdownPlayersTeamA, m_dropdownPlayersTeamB;
  Ref<DropDown> m_dropdownPlayerSpectator;
  Ref<Button> m_launchCustomGroupBtn, m_launchCustomMatchBtn;

  void LaunchCustomMatch();
  /// Invites team A.
  void LaunchCustomGroup();
  void OnTeamPlayerSelected(Ref<DropDown> dropdown);
  void OnMatchMakingCompletedEvent(bool success, const std::string& message);
  void BtnBack_OnClick() { Back(); }
  static void Describe(Schema<MenuCustomMatch>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  bool BackInternal() override;

  static int ComputeIndexOccurencesInTeam(const Dropdowns& team, int index);
  /// Empty slots give none.
  ProfileIds ChosenIn(const Dropdowns& team) const;
  std::string_view ProfileIdAt(int index) const;
  bool HasDuplicate(const Dropdowns& team) const;
  void TryLaunchCustomMatch(const ProfileIds& /*teamA*/, const ProfileIds& /*teamB*/, const ProfileIds& /*spectators*/,
                            std::string_view /*arenaSceneName*/, GameModeType, GameType) {}
  void TryLaunchCustomGroup(const ProfileIds& /*invited*/) {}

  std::map<uint64_t, std::string> dropdownSavedValues;  // the last choice, by the drop-down's id
  Ref<ArenaSelector> m_arenaSelector;
};

}  // namespace Zanter
