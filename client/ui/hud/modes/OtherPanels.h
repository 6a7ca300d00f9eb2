#pragma once
#include "client/ui/hud/modes/GameModePanels.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/Widget.h"

// The panels of all game modes except domination and the tutorial.

namespace Zanter {

/// Panel of the ball mode.
class UiHudGameModeClassic : public UiHudGameModeBase {
public:
  // Animator parameters for scripts that animate the score bar
  static constexpr const char *ANIM_PARAM_PLAY_ANIMATION = "PlayAnimation", *ANIM_PARAM_TEAM = "Team";
  static void SetAnimatorInteger(const Ref<Animator>& animator, NameId name, int value) {
    if (animator) animator->Set(name, float(value));
  }

  static void Describe(Schema<UiHudGameModeClassic>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnEntranceEnd() { m_scoreBarAnimator->Set("showScorebar", 1); }
  void OnBallActivated();
  void OnGameTimerChanged(float timer, float previousTimer);
  void OnCountdownChanged(int32_t counter);
  void OnAdditionalTime(int32_t, int32_t) { m_txtTimer->m_tint = {1, 0.09f, 0.33f}; }
  void ShowPlay();

  Ref<Animator> m_scoreBarAnimator;
  Ref<Label> m_txtTimer, m_txtBallOwnerPlayerName, m_txtCountdown;
  Ref<Label> m_txtScoreBlue, m_txtScoreRed;  // never changed: they show the template's text
  Ref<Image> m_lapArrow;
  std::vector<Ref<Image>> m_lapSegments;
  Ref<Node> m_countdown;
};

/// Clock on a scoreboard in the arena.
class UiScoreboard : public UIHUDWidget {
public:
  /// Does nothing: this board doesn't count goals.
  void OnGoalScored(PlayerBHV* /*scorer*/, int32_t /*points*/) {}
  static void Describe(Schema<UiScoreboard>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnGameTimerChanged(float timer, float previousTimer);

  Ref<Label> m_txtTimer, m_txtScoreBlue, m_txtScoreRed;
};

class UiHudPlayerTime : public UIBehaviour {
public:
  void Initialize(std::string_view playerName, std::string_view time);
  static void Describe(Schema<UiHudPlayerTime>& schema);

private:
  Ref<Label> m_txtPlayerName, m_txtPlayerTime;
};

/// Shows the time of the current lap and the best lap time.
class UiHudGameModeTimeAttack : public UiHudGameModeBase {
public:
  void Initialize(ScreenHud& screenHud) override;
  /// Does nothing: a new record is shown only by its new row.
  void DisplayBestTimeLapFeedback() {}
  static void Describe(Schema<UiHudGameModeTimeAttack>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnNewLap(float lapTime);
  void OnNewBestLapTime(float lapTime);
  void ShowLapTime(float seconds);

  Ref<Label> m_txtTimer, m_txtLastLapTime;
  Ref<Node> m_playerTimeContainer;
  Ref<UiHudPlayerTime> m_pnlPlayerTimePrefab;
  std::optional<float> m_lastLapBeginTime;  // seconds since the lap began; nullopt before the first lap
  float m_bestLapTime = std::numeric_limits<float>::infinity();
};

/// Panel for watching a replay. Either its template calls the handlers, or the code that creates it calls
/// RegisterEvents.
class UiHudGameModeDrone : public UiHudGameModeBase {
public:
  void RegisterEvents();
  void UnregisterEvents();
  void BtnRewind_OnClick();
  void BtnPlay_OnClick();
  void BtnPause_OnClick();
  static void Describe(Schema<UiHudGameModeDrone>& schema);

private:
  Ref<Button> m_btnRewind, m_btnPlay, m_btnPause;
};

/// An empty panel. It contains only the UI that the console command "DebugSpawnerUI" shows and hides.
class UiHudGameModeEmpty : public UiHudGameModeBase {
public:
  void Initialize(ScreenHud& screenHud) override;
  void DebugSpawnerUI() { m_debugSpawnersContainer->SetActive(!m_debugSpawnersContainer->IsSwitchedOn()); }
  /// Does nothing: only the server could move a skater, and the protocol has no such request.
  void GoToDebugSpawner(int32_t /*index*/) {}
  void RegisterEvents();
  void UnregisterEvents() { m_btnDebugSpawn0->m_clicked.Clear(); }
  static void Describe(Schema<UiHudGameModeEmpty>& schema);

private:
  Ref<Node> m_debugSpawnersContainer;
  Ref<Button> m_btnDebugSpawn0;
};

}  // namespace Zanter
