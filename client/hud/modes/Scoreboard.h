#pragma once
#include "client/flow/screens/BaseScreen.h"
#include "client/hud/root/UIHUDWidget.h"
#include "client/match/ending/EndMatchScoreboard.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

/// "Victory", "Second place" or "Defeat".
std::string OutcomeText(const std::vector<uint8_t>& winners, uint8_t ownTeam, const GameModeScoreboard& scores);

/// One player's row.
class PlayerScoreDisplay : public UIBehaviour {
public:
  /// Anew at each call.
  void Initialize(const PlayerScoreboard& scores, ManagedScoreTypes types, const CachedPlayer& player, Colour teamColor,
                  bool isLocalPlayer);
  void SetIsMVP(bool isMvp) { m_MVPBanner->SetActive(isMvp); }
  static void Describe(Schema<PlayerScoreDisplay>& schema);

private:
  Ref<Label> m_PlayerName, m_ScoreTemplate;
  Ref<Image> m_ClassIcon, m_Background;
  Ref<Node> m_CurrentPlayer, m_MVPBanner, m_Container;
  std::vector<Ref<Sprite>> m_classIcons;  // by weapon class
  std::vector<Ref<Label>> m_Scores;
};

/// One team's block: its total, and below it its players, the best first.
class TeamScoreDisplay : public UIBehaviour {
public:
  /// Anew at each call. `mvp` is a network id, as is `ownPawn`.
  void Initialize(const TeamScoreboard& team, const EndMatchScoreboard& match, uint32_t ownPawn,
                  std::optional<uint32_t> mvp);
  void SetRanking(int rank) { m_Ranking->SetText(std::to_string(rank)); }
  /// By total, then by kills, then by fewest deaths.
  static std::vector<const PlayerScoreboard*> SortPlayers(const TeamScoreboard& team);
  static void Describe(Schema<TeamScoreDisplay>& schema);

private:
  Ref<Image> m_TeamIcon;
  Ref<Label> m_TeamName, m_Score, m_Ranking;
  Ref<Node> m_Container, m_CurrentTeamStroke;
  Ref<PlayerScoreDisplay> m_PlayerScoreDisplayTemplate;
  std::vector<Ref<PlayerScoreDisplay>> m_PlayerScoreDisplays;
};

/// All teams and players with their scores. During a match it is open but hidden until the player asks for it; after
/// one it shows the record of the end, with the outcome, the ranks and the best player.
class ScreenScoreboard : public BaseScreen {
public:
  /// None while no HUD is open.
  static Ref<ScreenScoreboard> InMatch();

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void ShowScoreboard();
  void HideScoreboard() { SetScoreboardVisibility(false); }
  void SetScoreboardVisibility(bool isVisible) { m_Scoreboard->SetActive(isVisible); }
  bool IsShown() const { return m_Scoreboard->IsSwitchedOn(); }
  void OnButtonClick();
  bool IsFocus() const override { return IsPostMatch(); }

  /// The best player of the best total above 0; of equals, the one in the first team.
  static std::optional<uint32_t> FindMvp(const GameModeScoreboard& scores);
  static void Describe(Schema<ScreenScoreboard>& schema);

private:
  bool BackInternal() override { return false; }
  void RegisterEvents() override;
  void UnregisterEvents() override { m_subscriptions.Clear(); }
  bool IsPostMatch() const { return Type() == ScreenType::PostMatchScoreboard; }
  void Show(const EndMatchScoreboard& match, uint32_t ownPawn);
  void AddColumnTitles(ManagedScoreTypes types);

  void OnTeamScoreChanged(uint8_t, ScoreTypes, int32_t) { OnPlayerScoreChanged(0, {}, 0); }
  void OnPlayerScoreChanged(uint32_t, ScoreTypes, int32_t);
  void OnWidgetVisibility(WidgetType widget, bool isVisible);

  Ref<Node> m_Scoreboard, m_ScoreTitleContainer, m_ScoreTitleTemplate, m_TeamContainer;
  Ref<TeamScoreDisplay> m_TeamDisplayTemplate;
  Ref<Label> m_OutcomeText, m_MapName, m_TimerText;   // only after a match
  std::vector<Ref<TeamScoreDisplay>> m_TeamDisplays;  // by rank
  HubSubscriptions m_subscriptions;
};

}  // namespace Zanter
