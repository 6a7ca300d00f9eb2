#pragma once
#include "base/binding/BaseDataManager.h"
#include "shared/ui_toolkit/data/FontStyles.h"

#include <map>

namespace Zanter {

/// Values that the HUD panel of a game mode displays. `row` is a team's position in the ranking, where 0 is the leader.
class IGameModeDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual std::string_view TeamName(int row) const = 0;
  virtual int TeamScore(int row) const = 0;
  virtual Colour TeamColor(int row) const = 0;
  virtual bool TeamOutline(int row) const = 0;
  virtual FontStyles TeamFontStyle(int row) const = 0;
  virtual std::string_view GameTimerText() const = 0;
  virtual std::string_view ObjectiveText() const = 0;
  virtual std::string_view GameModeStoryText() const = 0;
  virtual bool ObjectiveLogVisibility() const = 0;
  virtual bool GameTimerVisibility() const = 0;
  virtual bool ScoreWidgetVisibility() const = 0;
  virtual bool RecapWidgetVisibility() const = 0;
  virtual bool GameModeStoryVisibility() const = 0;
  static void Describe(Schema<IGameModeDataManager>&);
};

/// The UI manager creates it once. Its values are kept from one match to the next.
class GameModeDataManager : public Loomark::BaseDataManager, public IGameModeDataManager {
  using I = IGameModeDataManager;

public:
  static constexpr int MaxTimer = 900;  // seconds
  explicit GameModeDataManager(bool fillParameters) : BaseDataManager(fillParameters) {}
  static GameModeDataManager& Get();

  std::string_view TeamName(int row) const override { return TeamAt(row).m_name; }
  int TeamScore(int row) const override { return TeamAt(row).m_score; }
  Colour TeamColor(int row) const override { return TeamAt(row).m_color; }
  bool TeamOutline(int row) const override { return TeamAt(row).m_hasOutline; }
  FontStyles TeamFontStyle(int row) const override { return TeamAt(row).m_fontStyle; }
  std::string_view GameTimerText() const override { return m_GameTimerText; }
  std::string_view ObjectiveText() const override { return m_ObjectiveText; }
  std::string_view GameModeStoryText() const override { return m_GameModeStoryText; }
  bool ObjectiveLogVisibility() const override { return m_ObjectiveLogVisibility; }
  bool GameTimerVisibility() const override { return m_GameTimerVisibility; }
  bool ScoreWidgetVisibility() const override { return m_ScoreWidgetVisibility; }
  bool RecapWidgetVisibility() const override { return m_RecapWidgetVisibility; }
  bool GameModeStoryVisibility() const override { return m_GameModeStoryVisibility; }

  /// Formats the time as "1:05", or as an empty string if it is negative or longer than MaxTimer. Notifies the bindings
  /// only if the text changes.
  void SetGameTimerValue(float seconds);
  void SetTeamName(int row, std::string_view name) { Store<&I::TeamName>(m_teams[row].m_name, name); }
  void SetTeamScore(int row, int score) { Store<&I::TeamScore>(m_teams[row].m_score, score); }
  void SetTeamColor(int row, Colour colour) { Store<&I::TeamColor>(m_teams[row].m_color, colour); }
  void SetTeamOutline(int row, bool hasOutline) { Store<&I::TeamOutline>(m_teams[row].m_hasOutline, hasOutline); }
  void SetTeamFontStyles(int row, FontStyles style) { Store<&I::TeamFontStyle>(m_teams[row].m_fontStyle, style); }
  void SetObjectiveText(std::string_view text) { Store<&I::ObjectiveText>(m_ObjectiveText, text); }
  void SetGameModeStoryText(std::string_view text) { Store<&I::GameModeStoryText>(m_GameModeStoryText, text); }
  void SetObjectiveLogVisibility(bool isVisible) {
    Store<&I::ObjectiveLogVisibility>(m_ObjectiveLogVisibility, isVisible);
  }
  void SetGameTimerVisibility(bool isVisible) { Store<&I::GameTimerVisibility>(m_GameTimerVisibility, isVisible); }
  void SetScoreWidgetVisibility(bool isVisible) {
    Store<&I::ScoreWidgetVisibility>(m_ScoreWidgetVisibility, isVisible);
  }
  void SetRecapWidgetVisibility(bool isVisible) {
    Store<&I::RecapWidgetVisibility>(m_RecapWidgetVisibility, isVisible);
  }
  void SetGameModeStoryVisibility(bool isVisible) {
    Store<&I::GameModeStoryVisibility>(m_GameModeStoryVisibility, isVisible);
  }
  /// Makes the timer and the scores visible again, which a game mode may have hidden.
  void Reset();

private:
  struct Team {
    std::string m_name = "N/A";
    int m_score = 0;
    Colour m_color{1, 0, 1};
    bool m_hasOutline = false;
    FontStyles m_fontStyle = FontStyles::Normal;
  };
  const Team& TeamAt(int row) const;
  template <auto Member, class T, class V> void Store(T& field, const V& value) {
    field = value;
    CallOnChanged<Member>();
  }

  std::map<int, Team> m_teams;
  std::string m_GameTimerText, m_ObjectiveText, m_GameModeStoryText;
  bool m_ObjectiveLogVisibility = false, m_GameTimerVisibility = true, m_ScoreWidgetVisibility = true,
       m_RecapWidgetVisibility = true, m_GameModeStoryVisibility = true;
};

}  // namespace Zanter
