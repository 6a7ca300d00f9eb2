#pragma once
#include "client/ui/hud/modes/ScoreDisplays.h"
#include "engine/canvas/core/Canvas.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

/// Returns the localization key of the outcome: "Victory", "Second place", "Defeat", or "Match over" for spectators. A
/// tie for first place counts as a victory.
int32_t OutcomeLocalizationKey(const std::vector<uint8_t>& winners, uint8_t localTeam,
                               const GameModeScoreboard& scores);

/// Header of the scoreboard after a match. Shows the outcome, the game mode and the duration of the match.
class ScoreboardTitle : public UIBehaviour {
public:
  void Initialize() { m_texts.Compose(Bind<&ScoreboardTitle::UpdateTexts>(this)); }
  void UpdateTexts();
  static void Describe(Schema<ScoreboardTitle>& schema);

private:
  Ref<Label> m_OutcomeText, m_TimerText, m_MapName;  // m_MapName shows the game mode
  ComposedText m_texts;
};

/// Shows the scores of all teams and players. During a match the screen is open but hidden until the player asks for
/// it. After a match it shows the final scores with the outcome, the ranks and the best player.
class ScreenScoreboard : public BaseScreen {
public:
  /// Returns the scoreboard of the running match, or null while no HUD is open.
  static Ref<ScreenScoreboard> InMatch();

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void ShowScoreboard();
  void HideScoreboard() { SetScoreboardVisibility(false); }
  void SetScoreboardVisibility(bool isVisible) { m_Scoreboard->SetActive(isVisible); }
  bool IsShown() const { return m_Scoreboard->IsSwitchedOn(); }
  /// Hides the scoreboard during a match. After a match, continues to the next screen.
  void OnButtonClick();
  bool IsFocus() const override { return IsPostMatch(); }

  static void Describe(Schema<ScreenScoreboard>& schema);

private:
  bool BackInternal() override { return false; }
  void RegisterEvents() override;
  void UnregisterEvents() override;
  bool IsPostMatch() const { return Type() == ScreenType::PostMatchScoreboard; }
  void AddColumnTitles(ManagedScoreTypes types);
  void SortTeams();
  /// Marks the player with the highest total score as the most valuable player. In a tie, marks the one whose team has
  /// the lowest id. Marks nobody if no score is above 0.
  void AssignMVP() const;

  void OnTeamScoreChanged(uint8_t team, ScoreTypes type, int32_t score);
  void OnWidgetVisibility(WidgetType widget, bool isVisible);
  void OnScreenOpened(ScreenType type);

  Ref<Canvas> m_MainCanvas;
  Ref<ScoreboardTitle> m_Title;  // null during a match
  Ref<Node> m_Scoreboard, m_ScoreTitleContainer, m_ScoreTitleTemplate, m_TeamContainer;
  Ref<TeamScoreDisplay> m_TeamDisplayTemplate;

  std::vector<Ref<TeamScoreDisplay>> m_TeamDisplays;  // indexed by team
  std::vector<uint8_t> m_OrderedTeams;
  HubSubscriptions m_subscriptions;
};

}  // namespace Zanter
