#pragma once
#include "client/ui/hud/map/UIControlZoneStatusWidget.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/text/Label.h"
#include "engine/content/Asset.h"
#include "shared/hud/GameModeStoryTextEvent.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Zanter {

class ScreenHud;

/// Base class of the panel that a game mode adds to the HUD. The game mode's blueprint names the template.
class UiHudGameModeBase : public UIHUDWidget {
public:
  virtual void Initialize(ScreenHud& screenHud);

protected:
  Ref<ScreenHud> m_screenHud;
};

/// Panel of the domination mode. Shows the ranking, the timer, the objective, and a line that names the winner.
class UIGameModeDomination : public UiHudGameModeBase {
public:
  static void Describe(Schema<UIGameModeDomination>& schema);

private:
  struct UITeamScoreData {
    uint8_t m_TeamId;
    int32_t m_Score;
  };
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnGameManagerDestroyed() override;
  void UpdateRankings();
  void ShowMainObjective();

  void OnScoreChanged(uint8_t team, ScoreTypes type, int32_t score);
  void OnGameTimerChanged(float timer, float previousTimer);
  void OnOptionsChanged();
  void OnTeamsWin(const std::vector<uint8_t>& winners);
  void OnWidgetVisibility(WidgetType widget, bool isVisible);

  Ref<Node> m_rowTemplate, m_ranking;               // each row has a model view whose key is the row's position
  std::vector<UITeamScoreData> m_UITeamScoreDatas;  // leader first
  std::optional<uint32_t> m_scoreToWin;             // value that was last announced to the player
  ComposedText m_teamNames;
};

/// Shows a card for each zone, ordered by the zones' letters.
class DominationScoreRecapWidget : public UIHUDWidget {
public:
  static void Describe(Schema<DominationScoreRecapWidget>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  Ref<UIControlZoneStatusWidget> m_ControlZoneWidgetTemplate;
  Ref<Node> m_RecapPanel;
};

struct GameModeStoryVisuals {
  float m_TextScale = 1;
  bool m_IsBold = false, m_IsAllCap = false;
  static void Describe(Schema<GameModeStoryVisuals>& schema);
};

class GameModeStoryVisualSettings : public Asset {
public:
  std::vector<GameModeStoryVisuals> m_GameModeStoryVisualLevels;  // indexed by visual priority
  Colour m_NeutralColor{1, 1, 1}, m_BadNewsColor{1, 0, 0};
  static void Describe(Schema<GameModeStoryVisualSettings>& schema);
};

/// Banner that shows the announcer's short texts.
class UIGameModeStoryHud : public UIHUDWidget {
public:
  /// Returns the text with markup. `teamId` is -1 if the story isn't about a team.
  std::string ApplyVisualTheme(const GameModeStoryTextEvent& story, int32_t teamId) const;
  static std::string GetNoParseString(std::string_view text) { return Escape(text); }
  static void Describe(Schema<UIGameModeStoryHud>& schema);

private:
  void OnDestroying() override;
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  Colour ColourOf(TextColorScheme scheme, int32_t teamId) const;
  void OnStory(const GameModeStoryTextEvent& story, int32_t teamId);
  void OnVisibilityChanged(bool isVisible);

  Ref<GameModeStoryVisualSettings> m_VisualSettings;
  Ref<Label> m_GameModeStoryText;
  ComposedText m_story;
};

}  // namespace Zanter
