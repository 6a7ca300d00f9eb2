// Elements of a scoreboard: a block for each team, a row for each player, a cell for each score.
#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/drawing/Image.h"
#include "shared/match/ending/EndMatchScoreboard.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

#include <map>

namespace Zanter {

/// Returns the scores of the running match, or for the screen after a match the scores at its end. Null if the match is
/// gone.
const GameModeScoreboard* ScoresShownOn(ScreenType screen);

class SingleScoreDisplay : public UIBehaviour {
public:
  void Initialize(uint8_t teamId, int32_t score, ScoreTypes type, Colour defaultColor, bool isLocalPlayer);
  void SetScore(std::string_view text) { m_Score->SetText(text); }
  /// Shows or hides the banner of the best player. Also sets the cell's background to the banner's colour, even if
  /// `isMvp` is false.
  void SetIsMVP(bool isMvp);
  void SetBackgroundColor(Colour colour) { m_Background->m_tint = colour; }
  void SetFontProperties(ScoreTypes type);
  static void Describe(Schema<SingleScoreDisplay>& schema);

private:
  Ref<Label> m_Score;
  Ref<Image> m_Background;
  Ref<Node> m_MVPBanner;
  Colour m_MVPBannerColor;
};

class PlayerScoreDisplay : public UIHUDWidget {
public:
  void Initialize(uint32_t playerId, uint8_t teamId, const GameModeScoreboard& scoreboard, ScreenType screenType);
  /// Highlights the player's total score.
  void SetIsMVP(bool isMvp);
  void SetClassIcon(WeaponClass weaponClass, bool isSkinUnlocked);
  void SetBackgroundColor();
  static void Describe(Schema<PlayerScoreDisplay>& schema);

private:
  struct Cell {
    Ref<SingleScoreDisplay> m_display;
    bool m_clampAtZero;

    int32_t Shown(int32_t score) const { return m_clampAtZero ? std::max(score, 0) : score; }
  };
  void ShowRecordedPlayer();
  void ShowLivePlayer();
  void OnScoreChanged(uint32_t playerId, ScoreTypes type, int32_t score);

  Ref<Label> m_PlayerName;
  Ref<Image> m_CurrentPlayer, m_ClassIcon, m_Background;
  Ref<Node> m_Container;
  Ref<SingleScoreDisplay> m_ScoreTemplate;
  Colour m_PlayerDefaultColor;  // background of the local player's row
  // Paths of sprites
  std::string m_SwordAndShield, m_SwordAndShieldSkin1, m_BowAndArrow, m_BowAndArrowSkin1, m_Longsword, m_LongswordSkin1,
      m_Alchemist, m_AlchemistSkin1;

  bool m_IsLocalPlayer = false;
  uint32_t m_PlayerId = 0;
  uint8_t m_TeamId = 0;
  std::map<ScoreTypes, Cell> m_Scores;
};

/// Shows a team's total score, and its players ordered from best to worst. The first child of its container isn't a
/// row.
class TeamScoreDisplay : public UIHUDWidget {
public:
  void Initialize(uint8_t teamId, const GameModeScoreboard& scoreboard, ScreenType screenType);
  void UpdateTeamScore(int32_t score) { m_Score->SetText(std::to_string(score)); }
  void SortPlayers();
  /// Returns a value below 0 if player `x` ranks before `y`. Compares total scores, then kills, then fewest deaths.
  int CompareScores(uint32_t x, uint32_t y) const;
  /// Does nothing if the template has no ranking text or no trophy.
  void SetRanking(int rank);

  uint8_t TeamId() const { return m_TeamId; }
  /// Returns the network id of the best player, or 0 if the team is empty.
  uint32_t BestPlayer() const { return m_OrderedPlayers.empty() ? 0 : m_OrderedPlayers.front(); }
  /// Returns 0 for players who have left.
  int32_t ScoreOf(uint32_t playerId, ScoreTypes type) const;
  /// Returns null if the player isn't in this team.
  Ref<PlayerScoreDisplay> GetPlayerScoreDisplay(uint32_t playerId) const;

  static void Describe(Schema<TeamScoreDisplay>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnScoreChanged(uint32_t playerId, ScoreTypes, int32_t);
  void ShowName();

  Vec3 m_TrophyFirstPlaceScale = Vec3::One, m_TrophySecondPlaceScale{0.8f, 0.8f, 0},
       m_TrophyThirdPlaceScale{0.6f, 0.6f, 0};
  Ref<Image> m_TeamIcon, m_Trophy, m_LeadingTeamStroke, m_CurrentTeamStroke;
  Ref<Label> m_TeamName, m_Score, m_Ranking;
  Ref<Node> m_Container;
  Ref<PlayerScoreDisplay> m_PlayerScoreDisplayTemplate;

  std::map<uint32_t, Ref<PlayerScoreDisplay>> m_PlayerScoreDisplays;
  std::vector<uint32_t> m_OrderedPlayers;
  ScreenType m_ScreenType = ScreenType::Scoreboard;
  uint8_t m_TeamId = 0;
  ComposedText m_name;
};

}  // namespace Zanter
