#include "client/ui/hud/modes/Scoreboard.h"

#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

int32_t OutcomeLocalizationKey(const std::vector<uint8_t>& winners, uint8_t localTeam,
                               const GameModeScoreboard& scores) {
  if (localTeam == GameModeScoreboard::NoTeam) return LocalizationKeys::SCOREBOARD_MATCH_OVER;
  using enum PlayerStatsTracker::MatchOutcome;
  switch (PlayerStatsTracker::GetMatchOutcome(winners, localTeam, scores)) {
    case SecondPlace: return LocalizationKeys::SCOREBOARD_SECOND_PLACE;
    case Lost: return LocalizationKeys::SCOREBOARD_DEFEAT;
    default: return LocalizationKeys::SCOREBOARD_VICTORY;
  }
}

// The title

void ScoreboardTitle::Describe(Schema<ScoreboardTitle>& schema) {
  schema.Fields<&ScoreboardTitle::m_OutcomeText, &ScoreboardTitle::m_TimerText, &ScoreboardTitle::m_MapName>();
}

/// Uses only the stored results, because the match itself may be destroyed already.
void ScoreboardTitle::UpdateTexts() {
  const EndMatchResults& results = GetWorld().Get<DataManager>()->m_LastEndMatchResults;
  const EndMatchScoreboard& match = GetWorld().Get<DataManager>()->m_LastEndMatchScoreboard;
  const auto seconds = int(Clamp(results.m_elapsedTime, 0, 1e6f));
  m_OutcomeText->SetText(LocalizationDB::Localize(
      OutcomeLocalizationKey(results.m_ListOfWinningTeams, results.m_playerTeam, match.m_Scoreboard)));
  m_MapName->SetText(match.m_GameModeName < 0 ? "" : LocalizationDB::Localize(match.m_GameModeName));
  m_TimerText->SetText(Format("{0}:{1:00}", seconds / 60, seconds % 60));
}

// The screen

void ScreenScoreboard::Describe(Schema<ScreenScoreboard>& schema) {
  using T = ScreenScoreboard;
  schema.Fields<&T::m_MainCanvas, &T::m_Scoreboard, &T::m_ScoreTitleContainer, &T::m_ScoreTitleTemplate,
                &T::m_TeamContainer, &T::m_TeamDisplayTemplate>();
  schema.Optional<&T::m_Title>();
  schema.Calls<&T::OnButtonClick>();
}

Ref<ScreenScoreboard> ScreenScoreboard::InMatch() {
  return dynamic_cast<ScreenScoreboard*>(ScreenManager::Get()->GetScreenByType(ScreenType::Scoreboard).Get());
}

void ScreenScoreboard::RegisterEvents() {
  if (IsPostMatch()) return;
  m_subscriptions.Add<&ScreenScoreboard::OnTeamScoreChanged>(EventsContainer::Gameplay::ScoreChangedForTeam, this);
  m_subscriptions.Add<&ScreenScoreboard::OnWidgetVisibility>(EventsContainer::UI::UpdateUIWidgetVisibility, this);
  ScreenManager::Get()->MainScreenOpened.Add(Bind<&ScreenScoreboard::OnScreenOpened>(this));
}

void ScreenScoreboard::UnregisterEvents() {
  m_subscriptions.Clear();
  if (const Ref<ScreenManager> screens = ScreenManager::Get()) screens->MainScreenOpened.RemoveAllOf(this);
}

void ScreenScoreboard::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_MainCanvas->m_space = Canvas::Space::Screen;
  ++m_MainCanvas->m_order;
  const GameModeScoreboard* scores = ScoresShownOn(type);
  if (!scores) return;
  if (m_Title) m_Title->Initialize();
  AddColumnTitles(scores->ManagedScoreTypes());
  for (uint8_t team = 0; team < scores->GetTeamCount(); ++team) {
    m_OrderedTeams.push_back(team);
    m_TeamDisplays.push_back(GetWorld().Instantiate(m_TeamDisplayTemplate, {.m_parent = m_TeamContainer}));
    m_TeamDisplays.back()->Initialize(team, *scores, type);
  }
  SortTeams();
  if (IsPostMatch()) AssignMVP();
}

void ScreenScoreboard::ShowScoreboard() {
  SetScoreboardVisibility(true);
  SortTeams();
  for (const Ref<TeamScoreDisplay>& team : m_TeamDisplays) team->SortPlayers();
}

void ScreenScoreboard::SortTeams() {
  const GameModeScoreboard* live = ScoresShownOn(Type());
  const auto& results = GetWorld().Get<DataManager>()->m_LastEndMatchResults.m_ListOfScores;
  if (!live || (IsPostMatch() && results.size() != m_OrderedTeams.size())) return;
  std::ranges::sort(m_OrderedTeams, std::greater(),
                    [&](uint8_t team) { return IsPostMatch() ? results[team] : live->GetTeamScore(team); });
  for (size_t rank = 0; rank < m_OrderedTeams.size(); ++rank) {
    TeamScoreDisplay& block = *m_TeamDisplays[m_OrderedTeams[rank]];
    block.GetNode().SetSiblingIndex(rank);
    if (IsPostMatch()) block.SetRanking(int(rank) + 1);
  }
}

void ScreenScoreboard::AddColumnTitles(ManagedScoreTypes types) {
  for (const ManagedScoreType& type : types) {
    if (type.m_isInternal) continue;
    const Ref<Node> title = GetWorld().Instantiate(m_ScoreTitleTemplate, {.m_parent = m_ScoreTitleContainer.Get()});
    title->Find<LocalizedUIText>()->UpdateLocalization(PlayerScoreboard::GetScoreTypeLocalizationKey(type.m_type));
  }
}

void ScreenScoreboard::AssignMVP() const {
  Ref<PlayerScoreDisplay> mvp;
  int32_t best = 0;
  for (const Ref<TeamScoreDisplay>& team : m_TeamDisplays) {
    const int32_t total = team->ScoreOf(team->BestPlayer(), ScoreTypes::TotalScore);
    if (total <= best) continue;
    best = total;
    mvp = team->GetPlayerScoreDisplay(team->BestPlayer());
  }
  if (mvp) mvp->SetIsMVP(true);
}

void ScreenScoreboard::OnButtonClick() {
  IsPostMatch() ? IMenuDataManager::Get().ContinueFromPostMatchScoreboard() : HideScoreboard();
}

void ScreenScoreboard::OnTeamScoreChanged(uint8_t team, ScoreTypes type, int32_t score) {
  if (type != ScoreTypes::TotalScore || team >= m_TeamDisplays.size()) return;
  m_TeamDisplays[team]->UpdateTeamScore(score);
  if (IsShown()) SortTeams();
}

/// The board would hide a menu or question that takes the player's input.
void ScreenScoreboard::OnScreenOpened(ScreenType type) {
  const Ref<BaseScreen> screen = ScreenManager::Get()->GetScreenByType(type);
  if (screen && screen->IsFocus()) HideScoreboard();
}

void ScreenScoreboard::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  if (widget == WidgetType::Scoreboard) isVisible ? ShowScoreboard() : HideScoreboard();
}

}  // namespace Zanter
