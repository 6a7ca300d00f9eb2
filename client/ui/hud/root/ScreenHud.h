#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/hud/map/UIOffScreenIndicator.h"
#include "client/ui/hud/root/UIHUDWidget.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Zanter {

class HudDataManager;
class TouchControlBehaviour;

/// The screen of a running match. Creates the HUD's widgets for the players and zones of the match, and converts events
/// of the hub into values of the HudDataManager. Widgets that need the local player's skater are set up once it has
/// spawned.
class ScreenHud : public BaseScreen {
public:
  static constexpr float CONNECTION_DETECTION_INTERVAL = 1;  // seconds

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  /// Does the same as the back input. For buttons.
  void OpenMenu() { Back(); }
  void DisplayHud(bool shouldDisplay);
  /// Shows a text for a limited time. A further call while a text is visible doesn't extend that time. `compose`
  /// returns the text, and is called again if the language changes.
  void DisplayFeedbackText(const Callback<std::string()>& compose) {
    ShowFor(m_FeedbackPanel, m_FeedbackText, m_feedback, compose, m_FeedbackDuration);
  }
  void DisplayCelebration(const Callback<std::string()>& compose) {
    ShowFor(m_CelebrationPanel, m_CelebrationText, m_celebration, compose, m_CelebrationDuration);
  }
  void AddOffscreenIndicator(Ref<Node> target, UIIndicatorType type, bool enableOnCreate);
  void RemoveOffscreenIndicator(Ref<Node> target);
  Ref<UIOffScreenIndicator> OffscreenIndicator() const { return m_OffscreenIndicator; }
  void UpdateHitVignette(float oldHealthValue, float newHealthValue);

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  static void Describe(Schema<ScreenHud>& schema);

private:
  /// One of the three bars (health, stamina, mana), with a second value that follows changes with a delay.
  struct Bar {
    void (HudDataManager::*m_setValue)(float);
    void (HudDataManager::*m_setTrail)(float);
    float m_trailSeconds;
    TrailingValue m_trail = {};
  };

  bool BackInternal() override;
  bool SelectFirstSelectable() override { return ClearSelection(); }
  void RegisterEvents() override;
  void UnregisterEvents() override { m_subscriptions.Clear(); }
  void OnUpdate(float deltatime) override;

  void InitializeGameMode(bool enableOnCreate);
  /// `localPawn` is null for a spectator.
  void AddPawnIndicators(const PawnProto* localPawn);
  void ShowPawnStatus(const PawnProto& pawn, bool isVisible);
  void CheckConnection();
  void SwitchScoreboard();
  void ShowFor(Ref<Node> panel, Ref<Label> label, ComposedText& text, const Callback<std::string()>& compose,
               float seconds);
  void Change(Bar& bar, uint32_t networkId, float from, float to, float max);
  Routine Fade(bool isIn, float seconds);

  void OnControlGiven(PawnProto* pawn);
  void OnHealthChanged(uint32_t networkId, float from, float to, float max);
  void OnStaminaChanged(uint32_t networkId, float from, float to, float max) {
    Change(m_stamina, networkId, from, to, max);
  }
  void OnManaChanged(uint32_t networkId, float from, float to, float max) { Change(m_mana, networkId, from, to, max); }
  void EndHitVignette();
  void OnHitPlayer(uint32_t networkId, bool isKillingBlow);
  void EndHitMarker();
  void OnPlayerKilled(PawnProto* killer, PawnProto* target, EventsContainer::Gameplay::KillEventScoring scoring);
  void OnWaitingToRespawn(bool isWaitingStarted, bool isWaitingInProgress, float respawnTimeLeft);
  void OnWarmupCountdown(float timeLeft);
  void OnStatusTextChanged(uint32_t networkId, const std::string& text);
  void OnTargetLocked(uint32_t networkId, bool isTeammate);
  void OnEnemiesDetected(const std::vector<PawnProto*>& pawns);
  void OnSuspendPawn(PawnProto* pawn, bool isSuspended);
  void OnTeamsWin(const std::vector<uint8_t>&) { OnWidgetVisibility(WidgetType::RespawnWidget, false); }
  void OnWidgetVisibility(WidgetType widget, bool isVisible);
  void OnScreenVisibility(ScreenType screen, bool isVisible, float fadeTime);
  void OnGameManagerDestroyed(GameManager*) { UnregisterEvents(); }

  Ref<Node> m_hudGameModeContainer, m_content;
  Ref<Node> m_FeedbackPanel, m_CelebrationPanel, m_StatusPanel, m_pnlConnectionIssue;
  Ref<Label> m_FeedbackText, m_CelebrationText, m_StatusText;
  float m_FeedbackDuration = 5, m_CelebrationDuration = 5;  // seconds
  Ref<UIOffScreenIndicator> m_OffscreenIndicator;
  Ref<Node> m_PnlHealthbar, m_PnlStaminaBar, m_PnlManaBar, m_PnlMinimap;
  Ref<TouchControlBehaviour> m_TouchControlBehaviour;
  Ref<Node> m_spectatorPanel, m_crosshair;
  Colour m_HitDoneColor{1, 1, 1}, m_KillingBlowColor{1, 0, 0};

  HubSubscriptions m_subscriptions;
  Bar m_health{}, m_stamina{}, m_mana{};
  RoutineHandle m_hitMarker, m_vignette, m_killPoints, m_fade;
  ComposedText m_feedback, m_celebration;
  bool m_ShowScoringEvents = true, m_ShowRespawnWidget = true, m_hasPawnIndicators = false;
  float m_Counter = 0;               // seconds since the connection was last checked
  double m_scoreboardPressedAt = 0;  // in real time
};

/// Shows a connection warning whose colour depends on the ping.
class UiPanelHudConnectionIssue : public UIHUDWidget {
private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, std::numeric_limits<int>::max()); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;

  Ref<Image> m_ConnectionIssueImage;
};

}  // namespace Zanter
