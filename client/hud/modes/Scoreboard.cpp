#include "client/hud/modes/Scoreboard.h"

#include "client/customization/dressing/CustomizationUtilities.h"
#include "client/flow/models/MenuDataManager.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/match/modes/GameModeBase.h"
#include "client/match/modes/GameModeUtils.h"
#include "client/match/root/GameManager.h"
#include "client/pawn/core/PawnProto.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"
#include "client/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {

namespace {

/// The one at that place, which is made when it is the next.
template <class T> T& Nth(std::vector<Ref<T>>& made, size_t place, const Ref<T>& original, Node& parent) {
  if (place == made.size()) made.push_back(parent.GetWorld()->Instantiate(original, {.m_parent = &parent}));
  return *made[place];
}

}  // namespace

std::string OutcomeText(const std::vector<uint8_t>& winners, uint8_t ownTeam, const GameModeScoreboard& scores) {
  constexpr int32_t Victory = 123, SecondPlace = 462, Defeat = 124;
  return Tessaryn::Localization::LocalizationDB::Localize(std::ranges::count(winners, ownTeam) ? Victory
                                                          : scores.IsSecondPlace(ownTeam)      ? SecondPlace
                                                                                               : Defeat);
}

// Players ------------------------------------------------------------------------------------------------------------

void PlayerScoreDisplay::Describe(Schema<PlayerScoreDisplay>& schema) {
  using T = PlayerScoreDisplay;
  schema.Fields<&T::m_PlayerName, &T::m_ScoreTemplate, &T::m_ClassIcon, &T::m_Background, &T::m_CurrentPlayer,
                &T::m_MVPBanner, &T::m_Container, &T::m_classIcons>();
}

void PlayerScoreDisplay::Initialize(const PlayerScoreboard& scores, ManagedScoreTypes types, const CachedPlayer& player,
                                    Colour teamColor, bool isLocalPlayer) {
  m_PlayerName->SetText(player.m_Name);
  m_PlayerName->m_bold = isLocalPlayer;
  m_CurrentPlayer->SetActive(isLocalPlayer);
  m_ClassIcon->m_sprite = size_t(player.m_Class) < m_classIcons.size() ? m_classIcons[size_t(player.m_Class)] : nullptr;
  m_Background->m_tint = {teamColor.r, teamColor.g, teamColor.b, isLocalPlayer ? 0.45f : 0.18f};
  for (size_t column = 0; const ManagedScoreType& type : types) {
    if (type.m_isInternal) continue;
    const int32_t score = scores.GetScore(type.m_type);
    Label& cell = Nth(m_Scores, column++, m_ScoreTemplate, *m_Container);
    cell.SetText(std::to_string(type.m_isShownNotBelowZero ? std::max(score, 0) : score));
    cell.m_bold = type.m_type == ScoreTypes::TotalScore;
  }
}

// Teams --------------------------------------------------------------------------------------------------------------

void TeamScoreDisplay::Describe(Schema<TeamScoreDisplay>& schema) {
  using T = TeamScoreDisplay;
  schema.Fields<&T::m_TeamIcon, &T::m_TeamName, &T::m_Score, &T::m_Ranking, &T::m_Container, &T::m_CurrentTeamStroke,
                &T::m_PlayerScoreDisplayTemplate>();
}

std::vector<const PlayerScoreboard*> TeamScoreDisplay::SortPlayers(const TeamScoreboard& team) {
  std::vector<const PlayerScoreboard*> players;
  for (const PlayerScoreboard& player : team.PlayerScoreboards()) players.push_back(&player);
  std::ranges::stable_sort(players, std::greater(), [](const PlayerScoreboard* player) {
    return std::tuple(player->GetScore(ScoreTypes::TotalScore), player->GetScore(ScoreTypes::Kills),
                      -int64_t(player->GetScore(ScoreTypes::Deaths)));
  });
  return players;
}

void TeamScoreDisplay::Initialize(const TeamScoreboard& team, const EndMatchScoreboard& match, uint32_t ownPawn,
                                  std::optional<uint32_t> mvp) {
  const Colour colour = CustomizationUtilities::RetrieveTeamColor(team.TeamId());
  m_TeamName->SetText(CustomizationUtilities::RetrieveTeamName(team.TeamId()));
  m_TeamIcon->m_tint = colour;
  m_Score->SetText(std::to_string(team.TotalScore()));
  m_CurrentTeamStroke->SetActive(team.TeamId() == match.m_LocalTeam);
  size_t rows = 0;
  for (const PlayerScoreboard* player : SortPlayers(team)) {
    const uint32_t id = player->PawnNetworkId();
    const auto who = match.m_Players.find(id);
    if (who == match.m_Players.end()) continue;
    PlayerScoreDisplay& row = Nth(m_PlayerScoreDisplays, rows++, m_PlayerScoreDisplayTemplate, *m_Container);
    row.Initialize(*player, match.m_Scoreboard.ManagedScoreTypes(), who->second, colour, id == ownPawn);
    row.SetIsMVP(id == mvp);
  }
  for (size_t i = 0; i < m_PlayerScoreDisplays.size(); ++i) m_PlayerScoreDisplays[i]->GetNode().SetActive(i < rows);
}

// The screen ---------------------------------------------------------------------------------------------------------

void ScreenScoreboard::Describe(Schema<ScreenScoreboard>& schema) {
  using T = ScreenScoreboard;
  schema.Fields<&T::m_Scoreboard, &T::m_ScoreTitleContainer, &T::m_ScoreTitleTemplate, &T::m_TeamContainer,
                &T::m_TeamDisplayTemplate>();
  schema.Optional<&T::m_OutcomeText, &T::m_MapName, &T::m_TimerText>();
  schema.Calls<&T::OnButtonClick>();
}

Ref<ScreenScoreboard> ScreenScoreboard::InMatch() {
  return dynamic_cast<ScreenScoreboard*>(ScreenManager::Get()->GetScreenByType(ScreenType::Scoreboard).Get());
}

void ScreenScoreboard::RegisterEvents() {
  if (IsPostMatch()) return;
  m_subscriptions.Add<&ScreenScoreboard::OnTeamScoreChanged>(EventsContainer::Gameplay::ScoreChangedForTeam, this);
  m_subscriptions.Add<&ScreenScoreboard::OnPlayerScoreChanged>(EventsContainer::Gameplay::ScoreChangedForPlayer, this);
  m_subscriptions.Add<&ScreenScoreboard::OnWidgetVisibility>(EventsContainer::UI::UpdateUIWidgetVisibility, this);
}

/// After a match only its record is read: the match itself may be gone.
void ScreenScoreboard::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (!IsPostMatch()) return;
  const EndMatchResults& results = Main::Instance->DataManager().m_LastEndMatchResults;
  const EndMatchScoreboard& match = Main::Instance->DataManager().m_LastEndMatchScoreboard;
  Show(match, results.m_playerNetworkId);
  const auto seconds = int(Clamp(results.m_elapsedTime, 0, 1e6f));
  m_OutcomeText->SetText(OutcomeText(results.m_ListOfWinningTeams, results.m_playerTeam, match.m_Scoreboard));
  m_MapName->SetText(match.m_GameModeName < 0 ? ""
                                              : Tessaryn::Localization::LocalizationDB::Localize(match.m_GameModeName));
  m_TimerText->SetText(Format("{0}:{1:00}", seconds / 60, seconds % 60));
}

void ScreenScoreboard::ShowScoreboard() {
  const Ref<GameManager> match = Main::Instance->GameManager();
  if (!match || !match->GameMode()) return;
  match->CachePlayerData();
  SetScoreboardVisibility(true);
  Show({.m_Scoreboard = match->GameMode()->Scoreboard(),
        .m_Players = match->GetCachedPlayers(),
        .m_LocalTeam = GameModeUtils::GetLocalTeamID()},
       OwnPawn() ? OwnPawn()->NetworkID() : 0);
}

void ScreenScoreboard::Show(const EndMatchScoreboard& match, uint32_t ownPawn) {
  const GameModeScoreboard& scores = match.m_Scoreboard;
  if (m_ScoreTitleContainer->Children().empty()) AddColumnTitles(scores.ManagedScoreTypes());
  std::vector<const TeamScoreboard*> teams;
  for (uint8_t team = 0; team < scores.GetTeamCount(); ++team) {
    if (const TeamScoreboard* found = scores.FindTeam(team)) teams.push_back(found);
  }
  std::ranges::stable_sort(teams, std::greater(), &TeamScoreboard::TotalScore);
  const std::optional<uint32_t> mvp = IsPostMatch() ? FindMvp(scores) : std::nullopt;
  for (size_t place = 0; place < teams.size(); ++place) {
    TeamScoreDisplay& block = Nth(m_TeamDisplays, place, m_TeamDisplayTemplate, *m_TeamContainer);
    block.Initialize(*teams[place], match, ownPawn, mvp);
    if (IsPostMatch()) block.SetRanking(int(place) + 1);
  }
}

void ScreenScoreboard::AddColumnTitles(ManagedScoreTypes types) {
  for (const ManagedScoreType& type : types) {
    if (type.m_isInternal) continue;
    const Ref<Node> title = GetWorld().Instantiate(m_ScoreTitleTemplate, {.m_parent = m_ScoreTitleContainer.Get()});
    title->Find<LocalizedUIText>()->UpdateLocalization(PlayerScoreboard::GetScoreTypeLocalizationKey(type.m_type));
  }
}

std::optional<uint32_t> ScreenScoreboard::FindMvp(const GameModeScoreboard& scores) {
  std::optional<uint32_t> mvp;
  int32_t best = 0;
  for (uint8_t team = 0; team < scores.GetTeamCount(); ++team) {
    if (!scores.FindTeam(team)) continue;
    for (const PlayerScoreboard* player : TeamScoreDisplay::SortPlayers(*scores.FindTeam(team))) {
      if (player->GetScore(ScoreTypes::TotalScore) <= best) continue;
      best = player->GetScore(ScoreTypes::TotalScore);
      mvp = player->PawnNetworkId();
    }
  }
  return mvp;
}

void ScreenScoreboard::OnButtonClick() {
  IsPostMatch() ? IMenuDataManager::Get().ContinueFromPostMatchScoreboard() : HideScoreboard();
}

void ScreenScoreboard::OnPlayerScoreChanged(uint32_t, ScoreTypes, int32_t) {
  if (IsShown()) ShowScoreboard();
}

void ScreenScoreboard::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  if (widget == WidgetType::Scoreboard) isVisible ? ShowScoreboard() : HideScoreboard();
}

}  // namespace Zanter
