#include "client/ui/hud/root/ScreenHud.h"

#include "base/events/NetworkEvents.h"
#include "base/settings/Settings.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/modes/GameModeView.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "client/ui/hud/modes/GameModePanels.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "client/ui/input/touch/TouchAreas.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/input/Input.h"
#include "shared/input/InputActionIds.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

namespace {

bool IsLocalPawn(uint32_t networkId) { return LocalPawn() && LocalPawn()->NetworkID() == networkId; }
bool IsTeammate(const PawnProto& pawn) { return pawn.GetTeamId() == GameModeUtils::GetLocalTeamID(); }
/// Opponents have a card only while the player sees them. A spectator has no opponents.
bool HasPermanentCard(const PawnProto& pawn) { return !LocalPawn() || IsTeammate(pawn); }
/// The average doesn't change while nothing arrives, so a longer time without messages replaces it.
float PingInMillis() {
  if (!Main::Instance) return 0;
  const ZanterNetworkManager& network = Main::Instance->NetworkManager();
  return Max(network.GetAverageNetworkPingInMillis(), network.GetMillisSinceLastMessage());
}

}  // namespace

void ScreenHud::Describe(Schema<ScreenHud>& schema) {
  using T = ScreenHud;
  schema
      .Fields<&T::m_hudGameModeContainer, &T::m_content, &T::m_FeedbackPanel, &T::m_FeedbackText,
              &T::m_FeedbackDuration, &T::m_CelebrationPanel, &T::m_CelebrationText, &T::m_CelebrationDuration,
              &T::m_StatusPanel, &T::m_StatusText, &T::m_pnlConnectionIssue, &T::m_OffscreenIndicator,
              &T::m_PnlHealthbar, &T::m_PnlStaminaBar, &T::m_PnlManaBar, &T::m_PnlMinimap, &T::m_TouchControlBehaviour,
              &T::m_spectatorPanel, &T::m_crosshair, &T::m_HitDoneColor, &T::m_KillingBlowColor>();
  schema.Calls<&T::OpenMenu>();
}

// Setting up

void ScreenHud::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_health = {&HudDataManager::SetHealthValue, &HudDataManager::SetHealthDamageValue, 1};
  m_stamina = {&HudDataManager::SetStaminaValue, &HudDataManager::SetStaminaChangedValue, 1.5f};
  m_mana = {&HudDataManager::SetManaValue, &HudDataManager::SetManaChangedValue, 1};
  m_pnlConnectionIssue->SetActive(false);
  if (!Main::Instance) {  // the UI test scene shows this screen with mock data
    for (const Ref<Node>& bar : {m_PnlHealthbar, m_PnlStaminaBar, m_PnlManaBar}) bar->SetActive(true);
    return;
  }
  if (!GetWorld().Get<GameManager>()) return;

  InitializeGameMode(!GameManager::IsSinglePlayerGameMode());
  m_TouchControlBehaviour->DisplayTouchControls(!GameManager::IsSinglePlayerGameMode());
  ScreenManager::Get()->OpenScreen(ScreenType::Scoreboard);
  if (const auto board = ScreenScoreboard::InMatch()) {
    board->HideScoreboard();
  } else {
    Logs::LogWarning(Logs::Cat::UI, "Scoreboard screen can't be found.");
  }
  OnControlGiven(LocalPawn());
}

void ScreenHud::RegisterEvents() {
  using Gameplay = EventsContainer::Gameplay;
  using T = ScreenHud;
  HubSubscriptions& hub = m_subscriptions;
  hub.Add<&T::OnControlGiven>(EventsContainer::Network::ControlGivenToPlayer, this);
  hub.Add<&T::OnEnemiesDetected>(Gameplay::UpdateEnemyDetectedPawnsVisibility, this);
  hub.Add<&T::OnHealthChanged>(Gameplay::HealthChanged, this);
  hub.Add<&T::OnStaminaChanged>(Gameplay::StaminaChanged, this);
  hub.Add<&T::OnManaChanged>(Gameplay::ManaChanged, this);
  hub.Add<&T::OnStatusTextChanged>(Gameplay::StatusTextChanged, this);
  hub.Add<&T::OnWaitingToRespawn>(Gameplay::LocalPlayerWaitingToRespawn, this);
  hub.Add<&T::OnWarmupCountdown>(Gameplay::WarmupCountdownUpdated, this);
  hub.Add<&T::OnTargetLocked>(Gameplay::TargetLocked, this);
  hub.Add<&T::OnHitPlayer>(Gameplay::HitPlayer, this);
  hub.Add<&T::OnPlayerKilled>(Gameplay::EventPlayerKilled, this);
  hub.Add<&T::OnSuspendPawn>(Gameplay::SuspendPawn, this);
  hub.Add<&T::OnTeamsWin>(Gameplay::TeamListWinsGame, this);
  hub.Add<&T::OnGameManagerDestroyed>(Gameplay::GameManagerDestroyed, this);
  hub.Add<&T::OnWidgetVisibility>(EventsContainer::UI::UpdateUIWidgetVisibility, this);
  hub.Add<&T::OnScreenVisibility>(EventsContainer::UI::UpdateUIScreenVisibility, this);
}

void ScreenHud::InitializeGameMode(bool enableOnCreate) {
  HudDataManager& hud = HudDataManager::Get();
  hud.SetIsRespawnActive(false);
  hud.SetIsWarmupCountdownActive(false);
  hud.SetPointOnKill(0);
  const Ref<GameModeView> view = GameModeView::Of(GetWorld().Get<GameManager>()->GameModeBlueprint());
  if (!view || !view->GameModeHudPrefab()) return;
  const Ref<Node> panel = GetWorld().Instantiate(view->GameModeHudPrefab(), {.m_parent = m_hudGameModeContainer.Get()});
  if (const auto mode = panel->Find<UiHudGameModeBase>()) mode->Initialize(*this);
  for (const auto& zone : AllControlZones())
    AddOffscreenIndicator(&zone->GetNode(), UIIndicatorType::ControlZone, enableOnCreate);
}

void ScreenHud::OnControlGiven(PawnProto* pawn) {
  const bool isSpectator = !pawn && GetWorld().Get<GameManager>()->m_IsLocalPlayerDrone;
  m_spectatorPanel->SetActive(isSpectator);
  m_crosshair->SetActive(!isSpectator);
  if (isSpectator && !std::exchange(m_hasPawnIndicators, true)) AddPawnIndicators(nullptr);
  HudDataManager& hud = HudDataManager::Get();
  hud.SetIsHurt(false);
  if (!pawn) return;
  using enum GameplayAttributeType;
  const auto fill = [&](Bar& bar, GameplayAttributeType value, GameplayAttributeType max) {
    const float fraction = FractionOf(pawn->GetAttributeValue(value), pawn->GetAttributeValue(max));
    bar.m_trail.Stop();
    (hud.*bar.m_setValue)(fraction);
    (hud.*bar.m_setTrail)(fraction);
  };
  fill(m_health, Health, MaxHealth);
  fill(m_stamina, Stamina, MaxStamina);
  fill(m_mana, Mana, MaxMana);
  hud.SetMeleeCharacter((int32_t(pawn->Settings().m_ControlsSettings) & int32_t(ControlSettings::UseSwipePad)) != 0);
  hud.SetHitPlayer(false);
  hud.SetLockedOnAnotherPlayer(false);

  m_PnlHealthbar->SetActive(true);
  m_PnlStaminaBar->SetActive(pawn->Settings().m_UseStaminaResource);
  m_PnlManaBar->SetActive(pawn->Settings().m_UseManaResource);
  m_TouchControlBehaviour->SetVisible(true);
  m_PnlMinimap->SetActive(!GameManager::IsSinglePlayerGameMode());
  if (!std::exchange(m_hasPawnIndicators, true)) AddPawnIndicators(pawn);
}

void ScreenHud::AddPawnIndicators(const PawnProto* localPawn) {
  for (const auto& skater : GetWorld().Get<GameManager>()->AllPlayersList()) {
    const PawnProto& pawn = *skater->PawnProto();
    if (&pawn != localPawn)
      AddOffscreenIndicator(&pawn.GetNode(), UIIndicatorType::PawnStatus,
                            !pawn.IsDeadOrSuspended() && HasPermanentCard(pawn));
    if (GameManager::IsSinglePlayerGameMode())
      AddOffscreenIndicator(&pawn.GetNode(), UIIndicatorType::Objective, false);
  }
}

void ScreenHud::AddOffscreenIndicator(Ref<Node> target, UIIndicatorType type, bool enableOnCreate) {
  if (target) m_OffscreenIndicator->AddIndicator(*target, type, enableOnCreate);
}

void ScreenHud::RemoveOffscreenIndicator(Ref<Node> target) {
  if (target) m_OffscreenIndicator->RemoveIndicator(*target);
}

// The player

void ScreenHud::Change(Bar& bar, uint32_t networkId, float from, float to, float max) {
  if (!IsLocalPawn(networkId)) return;
  HudDataManager& hud = HudDataManager::Get();
  (hud.*bar.m_setValue)(FractionOf(to, max));
  bar.m_trail.Start(FractionOf(from, max), FractionOf(to, max), bar.m_trailSeconds);
}

void ScreenHud::OnHealthChanged(uint32_t networkId, float from, float to, float max) {
  Change(m_health, networkId, from, to, max);
  if (IsLocalPawn(networkId)) return UpdateHitVignette(from, to);
  if ((from > 0) == (to > 0)) return;
  const PawnProto* pawn = GetWorld().Get<GameManager>()->GetPawnProtoFromNetworkID(networkId);
  const bool isAlive = to > 0;
  if (pawn && (!isAlive || HasPermanentCard(*pawn))) ShowPawnStatus(*pawn, isAlive && !pawn->IsSuspended());
}

void ScreenHud::UpdateHitVignette(float oldHealthValue, float newHealthValue) {
  if (oldHealthValue <= newHealthValue) return;
  HudDataManager::Get().SetIsHurt(true);
  m_vignette.Stop();
  m_vignette = GetWorld().After(0.75, Bind<&ScreenHud::EndHitVignette>(this));
}

void ScreenHud::EndHitVignette() { HudDataManager::Get().SetIsHurt(false); }

void ScreenHud::OnHitPlayer(uint32_t networkId, bool isKillingBlow) {
  if (!IsLocalPawn(networkId)) return;
  HudDataManager::Get().SetHitPlayer(true);
  HudDataManager::Get().SetCrosshairColor(isKillingBlow ? m_KillingBlowColor : m_HitDoneColor);
  m_hitMarker.Stop();
  m_hitMarker = GetWorld().After(1, Bind<&ScreenHud::EndHitMarker>(this));
}

void ScreenHud::EndHitMarker() { HudDataManager::Get().SetHitPlayer(false); }

void ScreenHud::OnPlayerKilled(PawnProto* killer, PawnProto*, EventsContainer::Gameplay::KillEventScoring scoring) {
  if (!killer || killer != LocalPawn()) return;
  OnHitPlayer(killer->NetworkID(), true);
  if (!m_ShowScoringEvents) return;
  HudDataManager::Get().SetPointOnKill(scoring.Score);
  m_killPoints.Stop();
  m_killPoints = GetWorld().After(1, Bind(this, [] { HudDataManager::Get().SetPointOnKill(0); }));
}

void ScreenHud::OnWaitingToRespawn(bool, bool isWaitingInProgress, float respawnTimeLeft) {
  HudDataManager::Get().SetIsRespawnActive(isWaitingInProgress && m_ShowRespawnWidget);
  if (isWaitingInProgress) HudDataManager::Get().SetRespawnCountdownValue(std::ceil(respawnTimeLeft));
}

void ScreenHud::OnWarmupCountdown(float timeLeft) {
  HudDataManager::Get().SetIsWarmupCountdownActive(timeLeft > 0);
  if (timeLeft > 0) HudDataManager::Get().SetWarmupCountdownValue(timeLeft);
}

void ScreenHud::OnStatusTextChanged(uint32_t networkId, const std::string& text) {
  if (!IsLocalPawn(networkId)) return;
  m_StatusText->SetText(text);
  m_StatusPanel->SetActive(!text.empty());
}

void ScreenHud::OnTargetLocked(uint32_t networkId, bool) {
  HudDataManager::Get().SetLockedOnAnotherPlayer(networkId != 0xFFFFFFFF);
}

// Other players

void ScreenHud::OnEnemiesDetected(const std::vector<PawnProto*>& pawns) {
  for (const auto& skater : GetWorld().Get<GameManager>()->PlayerList()) {
    const PawnProto& pawn = *skater->PawnProto();
    if (IsTeammate(pawn)) continue;
    // The dead stay detected for a moment.
    ShowPawnStatus(pawn, !pawn.IsDeadOrSuspended() && std::ranges::count(pawns, &pawn) > 0);
  }
}

void ScreenHud::OnSuspendPawn(PawnProto* pawn, bool isSuspended) {
  // The card of an opponent appears again when the opponent is seen.
  if (isSuspended || HasPermanentCard(*pawn)) ShowPawnStatus(*pawn, !isSuspended);
}

void ScreenHud::ShowPawnStatus(const PawnProto& pawn, bool isVisible) {
  m_OffscreenIndicator->UpdateIndicatorVisibility(pawn.GetNode(), UIIndicatorType::PawnStatus, isVisible);
}

// The screen

void ScreenHud::OnUpdate(float deltatime) {
  for (Bar* bar : {&m_health, &m_stamina, &m_mana}) {
    if (const auto value = bar->m_trail.Advance(deltatime)) (HudDataManager::Get().*bar->m_setTrail)(*value);
  }
  m_Counter += deltatime;
  const bool isUnresponsive = Main::Instance && Main::Instance->NetworkManager().IsServerUnresponsive();
  if (m_Counter >= CONNECTION_DETECTION_INTERVAL || isUnresponsive) CheckConnection();
  SwitchScoreboard();
}

/// A tap opens or closes the scoreboard. A longer press shows it until the button is released.
void ScreenHud::SwitchScoreboard() {
  constexpr double MaxTapDuration = 0.2;  // seconds
  const Ref<ScreenScoreboard> board = ScreenScoreboard::InMatch();
  if (!board) return;
  const double now = GetWorld().GetTime().RealTotal();
  if (GetInput().WentDown(InputActionIds::Select) && ScreenManager::Get()->IsLayerInteractable(ScreenLayer::Main)) {
    board->IsShown() ? board->HideScoreboard() : board->ShowScoreboard();
    m_scoreboardPressedAt = now;
  }
  if (GetInput().WentUp(InputActionIds::Select) && now - m_scoreboardPressedAt > MaxTapDuration)
    board->HideScoreboard();
}

void ScreenHud::CheckConnection() {
  m_Counter = 0;
  m_pnlConnectionIssue->SetActive(PingInMillis() > Settings::Online::LowPingDisplayThresholdInMillis.Value());
}

/// Opens the menu, but not behind the loading screen, where it would hide the start of the match.
bool ScreenHud::BackInternal() {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::Loading)) ScreenManager::Get()->OpenScreen(ScreenType::Options);
  return true;
}

void ScreenHud::ShowFor(Ref<Node> panel, Ref<Label> label, ComposedText& text, const Callback<std::string()>& compose,
                        float seconds) {
  text.Compose(Bind(this, [=] { label->SetText(compose()); }));
  panel->SetActive(true);
  GetWorld().After(double(seconds), Bind(this, [panel, &text] {
                     panel->SetActive(false);
                     text.Clear();
                   }));
}

void ScreenHud::DisplayHud(bool shouldDisplay) { m_content->SetActive(shouldDisplay); }

void ScreenHud::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  if (widget == WidgetType::ScoreWidget) m_ShowScoringEvents = isVisible;
  if (widget != WidgetType::RespawnWidget) return;
  m_ShowRespawnWidget = isVisible;
  if (!isVisible) HudDataManager::Get().SetIsRespawnActive(false);
}

void ScreenHud::OnScreenVisibility(ScreenType screen, bool isVisible, float fadeTime) {
  if (screen != Type()) return;
  m_fade.Stop();
  m_fade = Run(Fade(isVisible, fadeTime));
}

/// Invisible elements stay active, so that they continue to follow the match.
Routine ScreenHud::Fade(bool isIn, float seconds) {
  float& opacity = m_content->Find<Group>()->m_opacity;
  const Ref<Canvas> indicators = m_OffscreenIndicator->OffScreenCanvas();
  if (indicators && isIn) indicators->SetEnabled(true);
  for (float elapsed = 0; elapsed < seconds; elapsed += GetWorld().GetTime().Delta()) {
    opacity = isIn ? elapsed / seconds : 1 - elapsed / seconds;
    co_await NextFrame();
  }
  opacity = isIn ? 1 : 0;
  if (indicators) indicators->SetEnabled(isIn);
}

void UiPanelHudConnectionIssue::OnStart() { m_ConnectionIssueImage = GetNode().Find<Image>(); }

void UiPanelHudConnectionIssue::OnUpdate(float) {
  const float ping = PingInMillis();
  m_ConnectionIssueImage->m_tint = ping > Settings::Online::HighPingDisplayThresholdInMillis.Value() ? Colour{1, 0, 0}
                                   : ping > Settings::Online::MedPingDisplayThresholdInMillis.Value()
                                       ? Colour{1, 0.9215686f, 0.0156863f}
                                       : Colour{1, 1, 1};
}

}  // namespace Zanter
