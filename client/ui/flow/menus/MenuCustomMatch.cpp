#include "client/ui/flow/menus/MenuCustomMatch.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/Group.h"
#include "engine/type/Schema.h"

namespace Zanter {

void MenuCustomMatch::OnStart() {
  m_arenaSelector = GetNode().Find<ArenaSelector>(In::Children);
  for (const Dropdowns& team : {m_dropdownPlayersTeamA, m_dropdownPlayersTeamB, Dropdowns{m_dropdownPlayerSpectator}}) {
    for (const Ref<DropDown>& slot : team) {
      slot->m_changed.Add(Bind(this, [this, slot](int) { OnTeamPlayerSelected(slot); }));
    }
  }
}

bool MenuCustomMatch::BackInternal() {
  GetMenuFlow().Back();
  return true;
}

void MenuCustomMatch::OnTeamPlayerSelected(Ref<DropDown> dropdown) {
  const auto choice = size_t(dropdown->Choice());
  if (choice >= dropdown->Options().size()) return;
  Log(LogKind::Message, dropdownSavedValues[dropdown.Id()] = dropdown->Options()[choice]);
}

void MenuCustomMatch::OnMatchMakingCompletedEvent(bool, const std::string&) {
  GetNode().Find<Group>()->m_takesInput = false;
}

int MenuCustomMatch::ComputeIndexOccurencesInTeam(const Dropdowns& team, int index) {
  return int(std::ranges::count(team, index, [](const Ref<DropDown>& slot) { return slot->Choice(); }));
}

std::string_view MenuCustomMatch::ProfileIdAt(int index) const {
  return size_t(index) < playerList.size() ? playerList[size_t(index)].second : std::string_view();
}

MenuCustomMatch::ProfileIds MenuCustomMatch::ChosenIn(const Dropdowns& team) const {
  ProfileIds ids;
  for (const Ref<DropDown>& slot : team) {
    if (const std::string_view id = ProfileIdAt(slot->Choice()); !id.empty()) ids.emplace_back(id);
  }
  return ids;
}

bool MenuCustomMatch::HasDuplicate(const Dropdowns& team) const {
  return std::ranges::any_of(team, [this](const Ref<DropDown>& slot) {
    const int index = slot->Choice();
    const int count = ComputeIndexOccurencesInTeam(m_dropdownPlayersTeamA, index) +
                      ComputeIndexOccurencesInTeam(m_dropdownPlayersTeamB, index);
    return !ProfileIdAt(index).empty() && (count != 1 || index == m_dropdownPlayerSpectator->Choice());
  });
}

void MenuCustomMatch::LaunchCustomMatch() {
  const ProfileIds teamA = ChosenIn(m_dropdownPlayersTeamA), teamB = ChosenIn(m_dropdownPlayersTeamB);
  const ProfileIds spectators = ChosenIn({m_dropdownPlayerSpectator});
  const bool isEmpty = teamA.empty() && teamB.empty() && spectators.empty();
  if (isEmpty || HasDuplicate(m_dropdownPlayersTeamA) || HasDuplicate(m_dropdownPlayersTeamB)) {
    return ScreenManager::Get()->ShowPopupGeneric(PopupType::ErrorCustomMatchPlayerDuplicate);
  }
  m_launchCustomMatchBtn->GetNode().SetActive(false);
  const PlayerModule* player = OnlineManager::Current()->PlayerModule();
  const auto hasPlayer = [&](const ProfileIds& ids) { return std::ranges::count(ids, player->Profile().m_ProfileID); };
  if (player && (hasPlayer(teamA) || hasPlayer(teamB) || hasPlayer(spectators))) {
    ScreenManager::Get()->ShowLoadingScreen(true, "Connection to server");
  }
  TryLaunchCustomMatch(teamA, teamB, spectators, m_arenaSelector->GetArenaSceneName(),
                       m_arenaSelector->GetGameModeType(), GameType::None);
}

void MenuCustomMatch::LaunchCustomGroup() { TryLaunchCustomGroup(ChosenIn(m_dropdownPlayersTeamA)); }

void MenuCustomMatch::Describe(Schema<MenuCustomMatch>& schema) {
  using T = MenuCustomMatch;
  schema.Fields<&T::m_dropdownPlayersTeamA, &T::m_dropdownPlayersTeamB, &T::m_dropdownPlayerSpectator,
                &T::m_launchCustomGroupBtn, &T::m_launchCustomMatchBtn>();
  schema.Calls<&T::LaunchCustomMatch, &T::LaunchCustomGroup, &T::BtnBack_OnClick>();
}

}  // namespace Zanter
