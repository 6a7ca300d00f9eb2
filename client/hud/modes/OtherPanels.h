#pragma once
#include "client/hud/modes/GameModePanels.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/Widget.h"

// The panels of the modes beside domination and the tutorial.

namespace Zanter {

/// The ball mode's.
class UiHudGameModeClassic : public UiHudGameModeBase {
public:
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
  Ref<Image> m_lapArrow;
  std::vector<Ref<Image>> m_lapSegments;
  Ref<Node> m_countdown;
};

/// The clock on a board in the arena.
class UiScoreboard : public UIHUDWidget {
public:
  static void Describe(Schema<UiScoreboard>& schema) { schema.Fields<&UiScoreboard::m_txtTimer>(); }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnGameTimerChanged(float timer, float previousTimer);

  Ref<Label> m_txtTimer;
};

class UiHudPlayerTime : public UIBehaviour {
public:
  void Initialize(std::string_view playerName, std::string_view time);
  static void Describe(Schema<UiHudPlayerTime>& schema);

private:
  Ref<Label> m_txtPlayerName, m_txtPlayerTime;
};

/// The running lap, and the best one.
class UiHudGameModeTimeAttack : public UiHudGameModeBase {
public:
  void Initialize(ScreenHud& screenHud) override;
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
  std::optional<float> m_lastLapBeginTime;  // seconds ago; none before the first lap
};

/// For watching a replay. Its template calls the handlers, or somebody calls RegisterEvents.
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

/// Nothing but what the console command "DebugSpawnerUI" shows and hides.
class UiHudGameModeEmpty : public UiHudGameModeBase {
public:
  void Initialize(ScreenHud& screenHud) override;
  void DebugSpawnerUI() { m_debugSpawnersContainer->SetActive(!m_debugSpawnersContainer->IsSwitchedOn()); }
  static void Describe(Schema<UiHudGameModeEmpty>& schema);

private:
  Ref<Node> m_debugSpawnersContainer;
};

}  // namespace Zanter
