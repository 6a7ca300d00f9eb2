/*
 * Switches between leaderboard types and keeps the title and the visible panel in step with the
 * current one. OnAwake turns the list of localization ids into a map, which must be filled before
 * Initialize shows the first tab. The previous and next buttons also go through ChangeCurrentTab,
 * so type, title and panel change together.
 */
#include "client/ui/flow/social/ScreenLeaderboard.h"

#include "base/utils/Utils.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/social/UIControllerLeaderBoard.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

void ScreenLeaderboard::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseScreen::OnAwake(rbr);
  for (const LeaderboardTypeLocalization& entry : m_leaderboardTypeLocalization) {
    // If a type is listed twice, emplace keeps the first entry and ignores the later one.
    m_leaderboardTypeLocalizationDictionary.emplace(entry.leaderboardType, entry.localizationId);
  }
}

void ScreenLeaderboard::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  // The first tab is the value of a schema field, which is TopPlayers unless the data sets
  // another.
  ChangeCurrentTab(m_currentLeaderBoardType);
}

void ScreenLeaderboard::RegisterEvents() {
  m_previousTabBtn->m_clicked.Add(Bind(this, [this] { ChangeCurrentTab(GetPreviousLeaderBoardType()); }));
  m_nextTabBtn->m_clicked.Add(Bind(this, [this] { ChangeCurrentTab(GetNextLeaderBoardType()); }));
  m_backBtn->m_clicked.Add(Bind(this, [this] { Back(); }));
}

bool ScreenLeaderboard::BackInternal() {
  GetMenuFlow().Back();
  return true;
}

void ScreenLeaderboard::ChangeCurrentTab(LeaderBoardType kind) {
  m_currentLeaderBoardType = kind;
  // The call to at throws std::out_of_range for a type without an entry, so the list needs one for
  // each type that can be shown.
  m_currentTabTxt->UpdateLocalization(m_leaderboardTypeLocalizationDictionary.at(kind));
  UpdateScreenPanel(kind);
}

void ScreenLeaderboard::UpdateScreenPanel(LeaderBoardType kind) {
  // Panels are matched to types by position, TopPlayers at 0 and Friends at 1. If there aren't
  // exactly 2 panels, none of them is switched.
  if (m_childPanels.size() != KindCount) return;
  for (int i = 0; i < KindCount; ++i) m_childPanels[size_t(i)]->SetActive(i == int(kind));
}

ScreenLeaderboard::LeaderBoardType ScreenLeaderboard::GetNextLeaderBoardType() const {
  // With two types, next and previous both lead to the other one: from Friends (1), the next index
  // wraps around to TopPlayers (0).
  return LeaderBoardType(Utils::GetNextIndexInlist(KindCount, int(m_currentLeaderBoardType)));
}

ScreenLeaderboard::LeaderBoardType ScreenLeaderboard::GetPreviousLeaderBoardType() const {
  return LeaderBoardType(Utils::GetPreviousIndexInlist(KindCount, int(m_currentLeaderBoardType)));
}

void ScreenLeaderboard::LeaderboardTypeLocalization::Describe(Schema<LeaderboardTypeLocalization>& schema) {
  using T = LeaderboardTypeLocalization;
  schema.Fields<&T::leaderboardType, &T::localizationId>();
  schema.Annotate<&T::localizationId>(Tessaryn::Localization::TevraIDAttribute());
}

void ScreenLeaderboard::Describe(Schema<ScreenLeaderboard>& schema) {
  using T = ScreenLeaderboard;
  schema.Fields<&T::m_currentTabTxt, &T::m_previousTabBtn, &T::m_nextTabBtn, &T::m_backBtn, &T::m_childPanels,
                &T::m_leaderboardTypeLocalization, &T::m_currentLeaderBoardType>();
}

void UIPanelLeaderBoardsTopPlayers::OnOpen() {
  UIPanelBase::OnOpen();
  SelectFirstSelectable();
}

UIControllerLeaderBoard* UIPanelLeaderBoardsTopPlayers::LeaderboardController() {
  return FindUiController<UIControllerLeaderBoard>();
}

void UIPanelLeaderBoardsTopPlayers::Describe(Schema<UIPanelLeaderBoardsTopPlayers>& schema) {
  using T = UIPanelLeaderBoardsTopPlayers;
  schema.Fields<&T::m_LeaderBoardItemsContainer, &T::m_playerRecord>();
}

}  // namespace Zanter
