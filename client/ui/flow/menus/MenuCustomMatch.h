#pragma once
#include "client/ui/flow/menus/ArenaSelector.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "shared/online/GameType.h"

#include <map>

namespace Zanter {

/// Lets the player set up a custom match with two teams and a spectator. The services don't support such matches, so
/// the screen only checks the teams. It can be opened only from the developer console.
class MenuCustomMatch : public BaseScreen {
public:
  using Dropdowns = std::vector<Ref<DropDown>>;
  using ProfileIds = std::vector<std::string>;

  /// Display names and profile ids, in the order of the drop-down lists' options.
  std::vector<std::pair<std::string, std::string>> playerList{{"None", ""}};
  Dropdowns m_dropdownPlayersTeamA, m_dropdownPlayersTeamB;
  Ref<DropDown> m_dropdownPlayerSpectator;
  Ref<Button> m_launchCustomGroupBtn, m_launchCustomMatchBtn;

  void LaunchCustomMatch();
  /// Sends invitations to the players of team A.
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
  /// Returns the selected profile ids. Empty slots are skipped.
  ProfileIds ChosenIn(const Dropdowns& team) const;
  std::string_view ProfileIdAt(int index) const;
  bool HasDuplicate(const Dropdowns& team) const;
  void TryLaunchCustomMatch(const ProfileIds& /*teamA*/, const ProfileIds& /*teamB*/, const ProfileIds& /*spectators*/,
                            std::string_view /*arenaSceneName*/, GameModeType, GameType) {}
  void TryLaunchCustomGroup(const ProfileIds& /*invited*/) {}

  std::map<uint64_t, std::string> dropdownSavedValues;  // last selected value of each drop-down list; the key is its id
  Ref<ArenaSelector> m_arenaSelector;
};

}  // namespace Zanter
