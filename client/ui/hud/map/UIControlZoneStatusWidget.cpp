#include "client/ui/hud/map/UIControlZoneStatusWidget.h"

#include "base/binding/BaseModelView.h"
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void UIControlZoneStatusWidget::Describe(Schema<UIControlZoneStatusWidget>& schema) {
  using T = UIControlZoneStatusWidget;
  schema.Optional<&T::m_Animator, &T::m_CapturedSprite, &T::m_CapturingSprite, &T::m_FastCaptureLevelOneIcon,
                  &T::m_FastCaptureLevelTwoIcon>();
  schema.Fields<&T::m_ContestedColor, &T::m_NeutralColor, &T::m_IsRecapWidgetElement>();
}

void UIControlZoneStatusWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  using T = UIControlZoneStatusWidget;
  rbr.Set(this);
  m_CurrentId = ++s_GlobalId;  // stays unique, because all cards of a match are destroyed together
  GetNode().Find<Loomark::KeyBoundModelView>()->SetKey(m_CurrentId);
  Listen<&T::Reset>(Gameplay::MatchStarted);
  Listen<&T::OnCaptureStarted>(Gameplay::ZoneCaptureStarted);
  Listen<&T::OnCaptureStarted>(Gameplay::ZoneStealingOrClearingStarted);
  Listen<&T::OnCaptureStarted>(Gameplay::ZoneGroupCaptureLevelUpdate);
  Listen<&T::OnPaused>(Gameplay::ZoneStealingOrClearingPaused);
  Listen<&T::OnProgress>(Gameplay::ZoneCaptureProgress);
  Listen<&T::OnContested>(Gameplay::ZoneContested);
  Listen<&T::OnBlink>(Gameplay::ZoneBlinkColor);
  Listen<&T::OnCaptured>(Gameplay::ZoneCaptured);
  Listen<&T::OnNewCaptureOrLoss>(Gameplay::ZoneNewCaptureOrLoss);
  Listen<&T::OnFreed>(Gameplay::ZoneFreed);
  Listen<&T::OnActivation>(Gameplay::ZoneActivationStatus);
  Listen<&T::OnPointsTick>(Gameplay::ZonePointsTick);
  Listen<&T::OnWidgetVisibility>(UI::UpdateUIWidgetVisibility);
}

void UIControlZoneStatusWidget::OnDestroying() {
  UIHUDWidget::OnDestroying();
  if (Main::Instance && Main::Instance->IsInitialized()) HudDataManager::Get().CleanUp(m_CurrentId);
  --s_GlobalId;
}

void UIControlZoneStatusWidget::RegisterControlZone(Ref<ControlZone> zone) {
  if (!zone) return;
  m_ControlZone = zone;
  HudDataManager::Get().SetControlZoneName(m_CurrentId, zone->DisplayName());
  Reset();
}

void UIControlZoneStatusWidget::Reset() {
  if (!m_ControlZone) return;
  HudDataManager::Get().SetControlZoneCapturingColor(m_CurrentId, GetOwnerColor());
  HudDataManager::Get().SetControlZoneNewCapture(m_CurrentId, false);
  Show(GetOwnerColor(), m_CapturedSprite, 0, m_ControlZone->CurrentTeamOwner());
}

void UIControlZoneStatusWidget::UpdateDistance(float distance) {
  HudDataManager::Get().SetControlZoneDistance(m_CurrentId, distance);
}

bool UIControlZoneStatusWidget::IsBlinkingState() const {
  return m_ControlZone->CurrentZoneState() == ZoneStates::Contested ||
         m_ControlZone->CurrentZoneState() == ZoneStates::CaptureConflict;
}

Colour UIControlZoneStatusWidget::GetOwnerColor() const {
  return m_ControlZone->ZoneIsCaptured() ? CustomizationUtilities::RetrieveTeamColor(m_ControlZone->CurrentTeamOwner())
                                         : m_NeutralColor;
}

/// Displays a new state of the zone and resets the progress to 0.
void UIControlZoneStatusWidget::Show(Colour ownerColor, Ref<Sprite> icon, int level, uint8_t owner) {
  HudDataManager& hud = HudDataManager::Get();
  hud.SetControlZoneOwnerColor(m_CurrentId, ownerColor);
  hud.SetControlZoneIcon(m_CurrentId, icon);
  hud.SetControlZoneProgression(m_CurrentId, 0);
  hud.SetControlZoneCaptureStealOrClear(m_CurrentId, level);
  hud.SetControlZoneGroupCaptureLevelSprite(m_CurrentId, level > 2    ? m_FastCaptureLevelTwoIcon
                                                         : level == 2 ? m_FastCaptureLevelOneIcon
                                                                      : nullptr);
  ShowCallToAction(owner);
}

void UIControlZoneStatusWidget::ShowCallToAction(uint8_t owner) {
  using enum ZoneStates;
  constexpr int32_t CaptureLine = 93, DefendLine = 94, CapturingLine = 156, ContestedLine = 157, FreeLine = 2008;
  const ControlZone& zone = *m_ControlZone;
  const ZoneStates state = zone.CurrentZoneState();
  const uint8_t localTeam = GameModeUtils::GetLocalTeamID();
  const bool isSpectator = GameModeUtils::IsSpectator();
  int32_t line = state != Free && owner == localTeam ? DefendLine : CaptureLine;
  if (state == Capturing || state == CapturePaused || state == Stealing) {
    line = isSpectator || IsLocalPawnIn(zone)                              ? CapturingLine
           : zone.ZoneIsCaptured() && zone.CurrentTeamOwner() == localTeam ? DefendLine
                                                                           : CaptureLine;
  } else if (isSpectator) {
    line = state == Free ? FreeLine : OwnerNameLine;  // there is nothing for them to do
  }
  if (IsBlinkingState()) line = ContestedLine;
  if (std::exchange(m_callToActionLine, line) != line) {
    m_callToAction.Compose(Bind<&UIControlZoneStatusWidget::ComposeCallToAction>(this));
  }
}

void UIControlZoneStatusWidget::ComposeCallToAction() {
  HudDataManager::Get().SetControlZoneCallToAction(
      m_CurrentId, m_callToActionLine == OwnerNameLine
                       ? CustomizationUtilities::RetrieveTeamName(m_ControlZone->CurrentTeamOwner())
                       : LocalizationDB::Localize(m_callToActionLine));
}

void UIControlZoneStatusWidget::ShowPoints(int points) {
  if (!m_ShowScoringEvents || !GetNode().IsActive()) return;
  HudDataManager::Get().SetControlZonePointsValue(m_CurrentId, points);
  GetWorld().After(PointsAnimationDuration, Bind<&UIControlZoneStatusWidget::HidePoints>(this));
}

void UIControlZoneStatusWidget::HidePoints() { HudDataManager::Get().SetControlZonePointsValue(m_CurrentId, 0); }

// Zone events

void UIControlZoneStatusWidget::OnCaptureStarted(ControlZone* zone, uint8_t team, int32_t level) {
  if (!IsMine(zone)) return;
  HudDataManager::Get().SetControlZoneCapturingColor(m_CurrentId, CustomizationUtilities::RetrieveTeamColor(team));
  Show(GetOwnerColor(), m_CapturingSprite, level, zone->CurrentTeamOwner());
}

void UIControlZoneStatusWidget::OnProgress(ControlZone* zone, uint8_t, float progress, int32_t) {
  if (!IsMine(zone)) return;
  HudDataManager::Get().SetControlZoneIcon(m_CurrentId, m_CapturingSprite);
  HudDataManager::Get().SetControlZoneProgression(m_CurrentId, progress);
  ShowCallToAction(zone->CurrentTeamOwner());  // may differ from the team that makes progress
}

void UIControlZoneStatusWidget::OnContested(ControlZone* zone, uint8_t owner, uint8_t) {
  if (IsMine(zone)) Show(m_ContestedColor, m_CapturingSprite, 0, owner);
}

void UIControlZoneStatusWidget::OnBlink(ControlZone* zone, bool isFaded) {
  if (IsMine(zone) && IsBlinkingState())
    HudDataManager::Get().SetControlZoneOwnerColor(m_CurrentId, isFaded ? m_ContestedColor : GetOwnerColor());
}

void UIControlZoneStatusWidget::OnCaptured(ControlZone* zone, uint8_t, uint8_t owner) {
  if (IsMine(zone)) Show(GetOwnerColor(), m_CapturedSprite, 0, owner);
}

void UIControlZoneStatusWidget::OnFreed(ControlZone* zone) {
  if (IsMine(zone)) Show(m_NeutralColor, m_CapturedSprite, 0, 0);
}

void UIControlZoneStatusWidget::OnNewCaptureOrLoss(ControlZone* zone, uint8_t team, int32_t points) {
  if (!IsMine(zone) || !GetNode().IsActive()) return;
  HudDataManager::Get().SetControlZoneNewCapture(m_CurrentId, true);
  m_HaloCoroutine.Stop();
  m_HaloCoroutine = GetWorld().After(
      CaptureHaloDuration, Bind(this, [this] { HudDataManager::Get().SetControlZoneNewCapture(m_CurrentId, false); }));
  if (IsLocalPawnIn(*zone) && LocalPawn()->GetTeamId() == team) ShowPoints(points);
}

void UIControlZoneStatusWidget::OnPointsTick(ControlZone* zone, int32_t points) {
  if (IsMine(zone)) ShowPoints(points);
}

void UIControlZoneStatusWidget::OnActivation(ControlZone* zone, bool isActive) {
  if (IsMine(zone)) SetVisible(isActive);
}

void UIControlZoneStatusWidget::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  if (widget == WidgetType::ScoreWidget) m_ShowScoringEvents = isVisible;
  if (widget == WidgetType::ControlZones) SetVisible(isVisible);
}

}  // namespace Zanter
