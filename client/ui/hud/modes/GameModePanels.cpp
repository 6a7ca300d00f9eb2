#include "client/ui/hud/modes/GameModePanels.h"

#include "base/binding/BaseModelView.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/hud/models/GameModeDataManager.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "client/ui/hud/root/ScreenHud.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

namespace {

/// Returns the local player's result, with the names of the winners below it.
std::string CelebrationText(int32_t outcomeLine, const std::vector<uint8_t>& winners) {
  constexpr int32_t TeamLine = 172, WinsLine = 173;
  std::string text = LocalizationDB::Localize(outcomeLine) + "\n";
  for (const char* separator = ""; const uint8_t team : winners) {
    text += Format("{0}{1} <{2}>{3}</color> ", std::exchange(separator, "& "), LocalizationDB::Localize(TeamLine),
                   CustomizationUtilities::RetrieveTeamColor(team).ToText(),
                   CustomizationUtilities::RetrieveTeamName(team));
  }
  return text + LocalizationDB::Localize(WinsLine);
}

}  // namespace

void UiHudGameModeBase::Initialize(ScreenHud& screenHud) { m_screenHud = &screenHud; }

// Domination

void UIGameModeDomination::Describe(Schema<UIGameModeDomination>& schema) {
  schema.Fields<&UIGameModeDomination::m_rowTemplate, &UIGameModeDomination::m_ranking>();
}

void UIGameModeDomination::OnAwake(ZanterBehaviourRegister& rbr) {
  using T = UIGameModeDomination;
  rbr.Set(this);
  const Ref<GameModeBase> mode = GameModeBase::Running();
  if (!mode) return Logs::LogError(Logs::Cat::UI, "GameMode Options not found in {0}", GetNode().Name());
  Listen<&T::OnScoreChanged>(Gameplay::ScoreChangedForTeam);
  Listen<&T::OnGameTimerChanged>(Gameplay::GameTimerChanged);
  Listen<&T::OnOptionsChanged>(Gameplay::GameModeOptionsChanged);
  Listen<&T::ShowMainObjective>(Gameplay::MatchStarted);
  Listen<&T::OnTeamsWin>(Gameplay::TeamListWinsGame);
  Listen<&T::OnWidgetVisibility>(UI::UpdateUIWidgetVisibility);

  const GameModeOptions& options = mode->CurrentGameModeOptions();
  if (options.m_GameWonOnScoreReached) m_scoreToWin = options.m_ScoreToWin;
  GameModeDataManager::Get().SetGameTimerValue(options.m_GameDuration - mode->GetTimer());
  for (uint8_t team = 0; team < options.m_NumberOfTeams; ++team) {
    // Players who join late already have scores to display.
    const TeamScoreboard* scores = mode->Scoreboard().FindTeam(team);
    m_UITeamScoreDatas.push_back({team, scores ? scores->TotalScore() : 0});
    GetWorld()
        .Instantiate(m_rowTemplate, {.m_parent = m_ranking.Get()})
        ->Find<Loomark::KeyBoundModelView>()
        ->SetKey(int(team));
  }
  m_teamNames.Compose(Bind<&T::UpdateRankings>(this));
  // Shows widgets again that an earlier tutorial has hidden, because the data manager outlives matches.
  using enum WidgetType;
  for (const WidgetType widget : {GameTimer, ScoreWidget, RecapWidget, GameModeStory})
    OnWidgetVisibility(widget, !GameManager::IsSinglePlayerGameMode());
  OnWidgetVisibility(ObjectiveLogWidget, false);
}

void UIGameModeDomination::OnGameManagerDestroyed() {
  m_teamNames.Clear();
  if (Main::Instance && Main::Instance->IsInitialized()) GameModeDataManager::Get().Reset();
}

void UIGameModeDomination::UpdateRankings() {
  auto& teams = m_UITeamScoreDatas;
  // Insertion sort: stable, and needs no buffer unlike std::stable_sort.
  for (auto team = teams.begin(); team != teams.end(); ++team) {
    const auto position =
        std::ranges::upper_bound(teams.begin(), team, team->m_Score, std::greater(), &UITeamScoreData::m_Score);
    std::rotate(position, team, team + 1);
  }
  GameModeDataManager& data = GameModeDataManager::Get();
  for (int row = 0; const auto& [team, score] : m_UITeamScoreDatas) {
    const bool isLocalTeam = team == GameModeUtils::GetLocalTeamID();
    data.SetTeamName(row, CustomizationUtilities::RetrieveTeamName(team));
    data.SetTeamColor(row, CustomizationUtilities::RetrieveTeamColor(team));
    data.SetTeamScore(row, score);
    m_ranking->Children()[size_t(row)]->Child("progress")->Find<Image>()->m_fill =
        Clamp01(FractionOf(float(score), float(m_scoreToWin.value_or(0))));
    data.SetTeamOutline(row, isLocalTeam);
    data.SetTeamFontStyles(row++,
                           FontStyles(int32_t(FontStyles::UpperCase) | (isLocalTeam ? int32_t(FontStyles::Bold) : 0)));
  }
}

void UIGameModeDomination::OnScoreChanged(uint8_t team, ScoreTypes type, int32_t score) {
  const auto entry = std::ranges::find(m_UITeamScoreDatas, team, &UITeamScoreData::m_TeamId);
  if (type != ScoreTypes::TotalScore || entry == m_UITeamScoreDatas.end()) return;
  entry->m_Score = score;
  UpdateRankings();
}

void UIGameModeDomination::OnGameTimerChanged(float timer, float previousTimer) {
  if (RoundToInt(timer) == RoundToInt(previousTimer)) return;
  const float duration = GameModeBase::Running()->CurrentGameModeOptions().m_GameDuration;
  GameModeDataManager::Get().SetGameTimerValue(duration - timer);
}

void UIGameModeDomination::OnOptionsChanged() {
  const GameModeOptions& options = GameModeBase::Running()->CurrentGameModeOptions();
  const auto goal = options.m_GameWonOnScoreReached ? std::optional(options.m_ScoreToWin) : std::nullopt;
  if (std::exchange(m_scoreToWin, goal) != goal) ShowMainObjective();
}

void UIGameModeDomination::ShowMainObjective() {
  constexpr int32_t ReachPoints = 161;
  if (!m_scoreToWin || !m_screenHud || GameModeUtils::IsSpectator() || GameManager::IsSinglePlayerGameMode()) return;
  m_screenHud->DisplayFeedbackText([team = GameModeUtils::GetLocalTeamID(), points = *m_scoreToWin] {
    return LocalizationDB::LocalizeFormat(ReachPoints, CustomizationUtilities::RetrieveTeamColor(team).ToText(),
                                          CustomizationUtilities::RetrieveTeamName(team), points);
  });
}

void UIGameModeDomination::OnTeamsWin(const std::vector<uint8_t>& winners) {
  if (!m_screenHud) return;
  const GameManager& match = *GetWorld().Get<GameManager>();
  const int32_t outcome = OutcomeLocalizationKey(winners, match.CompetingTeam(), match.GameMode()->Scoreboard());
  m_screenHud->DisplayCelebration([outcome, winners] { return CelebrationText(outcome, winners); });
}

void UIGameModeDomination::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  GameModeDataManager& data = GameModeDataManager::Get();
  switch (widget) {
    case WidgetType::GameTimer: return data.SetGameTimerVisibility(isVisible);
    case WidgetType::ScoreWidget: return data.SetScoreWidgetVisibility(isVisible);
    case WidgetType::ObjectiveLogWidget: return data.SetObjectiveLogVisibility(isVisible);
    case WidgetType::RecapWidget: return data.SetRecapWidgetVisibility(isVisible);
    case WidgetType::GameModeStory: return data.SetGameModeStoryVisibility(isVisible);
    default: return;
  }
}

void DominationScoreRecapWidget::Describe(Schema<DominationScoreRecapWidget>& schema) {
  schema.Fields<&DominationScoreRecapWidget::m_ControlZoneWidgetTemplate, &DominationScoreRecapWidget::m_RecapPanel>();
}

void DominationScoreRecapWidget::OnStart() {
  std::vector<Ref<ControlZone>> zones = AllControlZones();
  std::ranges::sort(zones, {}, [](const Ref<ControlZone>& zone) { return zone->DisplayName(); });
  for (const auto& zone : zones) {
    const auto card = GetWorld().Instantiate(m_ControlZoneWidgetTemplate, {.m_parent = m_RecapPanel.Get()});
    card->RegisterControlZone(zone);
    card->GetNode().SetName("RecapWidget_Zone" + zone->DisplayName());
  }
}

// Story banner

void GameModeStoryVisuals::Describe(Schema<GameModeStoryVisuals>& schema) {
  schema
      .Fields<&GameModeStoryVisuals::m_TextScale, &GameModeStoryVisuals::m_IsBold, &GameModeStoryVisuals::m_IsAllCap>();
}

void GameModeStoryVisualSettings::Describe(Schema<GameModeStoryVisualSettings>& schema) {
  using T = GameModeStoryVisualSettings;
  schema.Fields<&T::m_GameModeStoryVisualLevels, &T::m_NeutralColor, &T::m_BadNewsColor>();
}

void UIGameModeStoryHud::Describe(Schema<UIGameModeStoryHud>& schema) {
  schema.Fields<&UIGameModeStoryHud::m_VisualSettings, &UIGameModeStoryHud::m_GameModeStoryText>();
}

void UIGameModeStoryHud::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  OnVisibilityChanged(false);
  Listen<&UIGameModeStoryHud::OnStory>(UI::GameModeStoryTextEventRequested);
  Listen<&UIGameModeStoryHud::OnVisibilityChanged>(UI::GameModeStoryTextEventVisibilityChanged);
}

void UIGameModeStoryHud::OnDestroying() {
  UIHUDWidget::OnDestroying();
  OnVisibilityChanged(false);
}

void UIGameModeStoryHud::OnStory(const GameModeStoryTextEvent& story, int32_t teamId) {
  m_story.Compose(Bind(this, [=, this] { m_GameModeStoryText->SetText(ApplyVisualTheme(story, teamId)); }));
}

void UIGameModeStoryHud::OnVisibilityChanged(bool isVisible) {
  if (isVisible) return;
  m_story.Clear();
  m_GameModeStoryText->SetText("");
}

Colour UIGameModeStoryHud::ColourOf(TextColorScheme scheme, int32_t teamId) const {
  using enum TextColorScheme;
  if (scheme == LocalTeamColor) return CustomizationUtilities::RetrieveTeamColor(GameModeUtils::GetLocalTeamID());
  if (scheme == OtherTeamColor && teamId >= 0) return CustomizationUtilities::RetrieveTeamColor(uint8_t(teamId));
  return scheme == BadNewsColor ? m_VisualSettings->m_BadNewsColor : m_VisualSettings->m_NeutralColor;
}

std::string UIGameModeStoryHud::ApplyVisualTheme(const GameModeStoryTextEvent& story, int32_t teamId) const {
  std::string message = story.m_NeedToInsertTeamId
                            ? LocalizationDB::LocalizeFormat(story.m_TevraStringId,
                                                             CustomizationUtilities::RetrieveTeamName(uint8_t(teamId)))
                            : LocalizationDB::Localize(story.m_TevraStringId);
  const auto& levels = m_VisualSettings->m_GameModeStoryVisualLevels;
  if (levels.empty()) return message;
  const GameModeStoryVisuals& level = levels[std::min(size_t(story.m_VisualPriority), levels.size() - 1)];
  message = Format("<color={0}>{1}</color>", ColourOf(story.m_TextColorScheme, teamId).ToText().substr(0, 7), message);
  if (level.m_IsBold) message = "<b>" + message + "</b>";
  if (level.m_IsAllCap) message = "<uppercase>" + message + "</uppercase>";
  return Format("<size={0}%>{1}", RoundToInt(level.m_TextScale * 100), message);
}

}  // namespace Zanter
