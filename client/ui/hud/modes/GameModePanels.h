#pragma once
#include "client/ui/hud/map/UIControlZoneStatusWidget.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/text/Label.h"
#include "engine/content/Asset.h"
#include "shared/hud/GameModeStoryTextEvent.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Zanter {

class ScreenHud;

/// What a game mode adds to the HUD. Its blueprint names the template.
class UiHudGameModeBase : public UIHUDWidget {
public:
  virtual void Initialize(ScreenHud& screenHud);

protected:
  Ref<ScreenHud> m_screenHud;
};

/// The ranking and the timer of a match for zones, its objective, and the line that tells who has won.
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

  Ref<Node> m_rowTemplate, m_ranking;               // a row has a model view, whose key is its place
  std::vector<UITeamScoreData> m_UITeamScoreDatas;  // the leader first
  std::optional<uint32_t> m_scoreToWin;             // as the player was last told
  ComposedText m_teamNames;
};

/// A card for each zone, in the order of their letters.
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
  std::vector<GameModeStoryVisuals> m_GameModeStoryVisualLevels;  // by visual priority
  Colour m_NeutralColor{1, 1, 1}, m_BadNewsColor{1, 0, 0};
  static void Describe(Schema<GameModeStoryVisualSettings>& schema);
};

/// The banner with the announcer's short texts.
class UIGameModeStoryHud : public UIHUDWidget {
public:
  /// With markup. The team is -1 when the story is about none.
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
