#include "client/ui/hud/map/MinimapMarkers.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/arena/ControlZoneView.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void MinimapBackground::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_OriginalScale = GetNode().LocalPose().m_scale;
}

void MinimapBackground::ShowArena(std::string_view sceneName) {
  for (const auto& plan : GetNode().Children()) plan->SetActive(plan->Name() == sceneName);
}

void MinimapBackground::SetScale(float scale) {
  if (std::exchange(m_CurrentScale, scale) != scale) GetNode().SetLocalScale(Scale(m_OriginalScale, {scale, scale, 1}));
}

// MinimapControlZone

bool MinimapControlZone::IsFoughtOver(ZoneStates state) {
  return std::ranges::count(m_BlinkingAndDiamondShapedStates, state) > 0;
}

void MinimapControlZone::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_Image = GetNode().Find<Image>();
  m_OriginalAlphaValue = m_CurrentAlphaValue = m_Image->m_tint.a;
  Listen<&MinimapControlZone::OnChangedState>(Gameplay::ControlZoneChangedState);
  Listen<&MinimapControlZone::OnChangedOwner>(Gameplay::ControlZoneChangedOwner);
  Listen<&MinimapControlZone::OnBlinkColor>(Gameplay::ZoneBlinkColor);
  Listen<&MinimapControlZone::OnActivationStatus>(Gameplay::ZoneActivationStatus);
}

void MinimapControlZone::Initialize(ControlZone& zone) {
  m_AttachedZone = &zone;
  m_ZoneName->SetText(zone.DisplayName());
  GetNode().SetName("Minimap_ControlZone_" + zone.DisplayName());
  ShowShape(zone.CurrentZoneState());
  m_Image->m_tint = m_CurrentMarkerColor = zone.ZoneIsCaptured()
                                               ? CustomizationUtilities::RetrieveTeamColor(zone.CurrentTeamOwner())
                                               : ControlZoneView::FreeColorOf(zone);
  m_OriginalScale = GetNode().LocalPose().m_scale;
}

Node* MinimapControlZone::ZoneTransform() const { return m_AttachedZone ? &m_AttachedZone->GetNode() : nullptr; }

void MinimapControlZone::SetClampedState(bool isClamped) {
  GetNode().SetLocalScale(isClamped ? Vec3{m_ScaleWhenClamped, m_ScaleWhenClamped, m_OriginalScale.z}
                                    : m_OriginalScale);
}

void MinimapControlZone::SetHeightOpacity(bool isLow) {
  const float alpha = isLow ? m_ElevationLowOpacityValue : m_OriginalAlphaValue;
  if (std::exchange(m_CurrentAlphaValue, alpha) != alpha) Show(m_Image->m_tint);
}

void MinimapControlZone::ShowShape(ZoneStates state) {
  m_Image->m_sprite = IsFoughtOver(state) ? m_ZoneContestedMarker : m_ZoneMarker;
}

void MinimapControlZone::OnChangedState(ControlZone* zone, ZoneStates, ZoneStates newState) {
  if (zone != m_AttachedZone.Get()) return;
  ShowShape(newState);
  if (newState == ZoneStates::Free) m_CurrentMarkerColor = ControlZoneView::FreeColorOf(*zone);
  if (newState == ZoneStates::Captured) {
    m_CurrentMarkerColor = CustomizationUtilities::RetrieveTeamColor(zone->CurrentTeamOwner());
  }
  if (!IsFoughtOver(newState)) Show(m_CurrentMarkerColor);
}

void MinimapControlZone::OnChangedOwner(ControlZone* zone, uint8_t, uint8_t currentOwner) {
  if (zone != m_AttachedZone.Get()) return;
  m_Image->m_tint = m_CurrentMarkerColor = CustomizationUtilities::RetrieveTeamColor(currentOwner);
}

void MinimapControlZone::OnBlinkColor(ControlZone* zone, bool isFaded) {
  if (zone != m_AttachedZone.Get()) return;
  Show(isFaded && IsFoughtOver(zone->CurrentZoneState()) ? m_ContestedColor : m_CurrentMarkerColor);
}

void MinimapControlZone::OnActivationStatus(ControlZone* zone, bool isActive) {
  if (zone == m_AttachedZone.Get()) GetNode().SetActive(isActive);
}

void MinimapControlZone::Describe(Schema<MinimapControlZone>& schema) {
  using T = MinimapControlZone;
  schema.Fields<&T::m_ZoneMarker, &T::m_ZoneContestedMarker, &T::m_ZoneName, &T::m_ContestedColor,
                &T::m_ScaleWhenClamped, &T::m_ElevationLowOpacityValue>();
}

// MinimapPawnMarker

void MinimapPawnMarker::Initialize(PawnProto& pawn) {
  SetMarkerPawn(pawn);
  SetMarkerColor();
}

void MinimapPawnMarker::SetMarkerPawn(PawnProto& pawn) {
  m_AttachedPawn = &pawn;
  m_ProtoTransform = &pawn.GetNode();
  UpdateDeathMarker();
}

void MinimapPawnMarker::OnUpdate(float) {
  if (m_ProtoTransform) UpdateDeathMarker();
}

void MinimapPawnMarker::UpdateDeathMarker() {
  m_isPlayerDead = m_AttachedPawn->IsDead();
  m_Image->m_sprite = m_isPlayerDead ? m_DeadMarker : m_AliveMarker;
}

void MinimapPawnMarker::Describe(Schema<MinimapPawnMarker>& schema) {
  using T = MinimapPawnMarker;
  schema.Fields<&T::m_AliveMarker, &T::m_DeadMarker, &T::m_Image>();
}

void MinimapLocalPlayer::UpdateDeathMarker() {
  MinimapPawnMarker::UpdateDeathMarker();
  if (m_ConeOfVision) m_ConeOfVision->SetActive(!IsPlayerDead() && !m_ConeOfVisionDisabled);
}

void MinimapLocalPlayer::Describe(Schema<MinimapLocalPlayer>& schema) {
  using T = MinimapLocalPlayer;
  schema.Fields<&T::m_LocalPawnColor, &T::m_ConeOfVisionDisabled>().Optional<&T::m_ConeOfVision>();
}

// MinimapOtherPlayer

void MinimapOtherPlayer::OnAwake(ZanterBehaviourRegister& rbr) {
  MinimapPawnMarker::OnAwake(rbr);
  Listen<&MinimapOtherPlayer::OnHealthChanged>(Gameplay::HealthChanged);
}

void MinimapOtherPlayer::SetMarkerPawn(PawnProto& pawn) {
  MinimapPawnMarker::SetMarkerPawn(pawn);
  m_state = {};
  SetMarkerVisibility(true);
}

void MinimapOtherPlayer::SetMarkerColor() {
  const Colour team = CustomizationUtilities::RetrieveTeamColor(m_AttachedPawn->GetTeamId());
  m_state.m_MarkerOriginalColor = team;
  m_state.m_BlinkColor = {team.r + m_BlinkModifyer.r, team.g + m_BlinkModifyer.g, team.b + m_BlinkModifyer.b};
  m_state.m_OriginalOpacity = m_state.m_CurrentAlphaValue = team.a;
  ShowColor();
}

void MinimapOtherPlayer::ShowColor() {
  const Colour colour = m_state.m_IsBlinkColor ? m_state.m_BlinkColor : m_state.m_MarkerOriginalColor;
  m_Image->m_tint = colour.WithAlpha(m_state.m_CurrentAlphaValue);
}

void MinimapOtherPlayer::SetHeightOpacity(bool isLow) {
  m_state.m_CurrentAlphaValue = isLow ? m_ElevationLowOpacityValue : m_state.m_OriginalOpacity;
  ShowColor();
}

void MinimapOtherPlayer::SetMarkerVisibility(bool isVisible) {
  m_Image->SetEnabled(isVisible);
  SetGlow(m_state.m_ShouldGlow);
}

void MinimapOtherPlayer::SetGlow(bool shouldGlow) {
  m_state.m_ShouldGlow = shouldGlow;
  m_HurtEffectImage->SetEnabled(shouldGlow && m_Image->IsEnabled());
}

void MinimapOtherPlayer::SetDelayToHideMarker(bool isVisible, float delay) {
  if (std::exchange(m_state.m_PawnVisibleByPlayers, isVisible) == isVisible) return;
  if (isVisible) SetMarkerVisibility(true);
  m_state.m_TimerToHideMarker = delay;
}

void MinimapOtherPlayer::OnHealthChanged(uint32_t networkId, float oldHealth, float newHealth, float maxHealth) {
  if (!ProtoTransform() || m_AttachedPawn->NetworkID() != networkId) return;
  if (newHealth < oldHealth && m_BlinkWhenTakeDamage) m_state.m_RemainingBlinkTime = m_FightingBlinkDuration;
  const bool isLow = newHealth > 0 && newHealth / maxHealth <= m_HealthPercentageLeftToActivateBlink;
  if (m_BlinkWhenHealthIsLow) {
    if (m_state.m_LowHealthBlinkActive && !isLow && m_state.m_RemainingBlinkTime <= 0) ResetBlinking();
    m_state.m_LowHealthBlinkActive = isLow;
  }
  if (m_GlowWhenHealthIsLow) SetGlow(isLow);
}

void MinimapOtherPlayer::OnUpdate(float deltatime) {
  MinimapPawnMarker::OnUpdate(deltatime);
  if (!m_state.m_PawnVisibleByPlayers) {
    if (m_state.m_TimerToHideMarker > 0)
      m_state.m_TimerToHideMarker -= deltatime;
    else
      SetMarkerVisibility(false);
  }
  if (m_state.m_RemainingBlinkTime > 0 || m_state.m_LowHealthBlinkActive) UpdateBlinking(deltatime);
}

void MinimapOtherPlayer::UpdateBlinking(float deltatime) {
  if (m_state.m_RemainingBlinkTime > 0) m_state.m_RemainingBlinkTime -= deltatime;
  m_state.m_RemainingColorBlinkTime -= deltatime;
  if (IsPlayerDead()) SetGlow(false);
  if (IsPlayerDead() || (m_state.m_RemainingBlinkTime <= 0 && !m_state.m_LowHealthBlinkActive)) return ResetBlinking();
  if (m_state.m_RemainingColorBlinkTime > 0) return;
  m_state.m_IsBlinkColor = !m_state.m_IsBlinkColor;
  m_state.m_RemainingColorBlinkTime =
      m_state.m_IsBlinkColor ? m_TimeForOneBlinkCycle - m_TimeForFullColorWhenBlinking : m_TimeForFullColorWhenBlinking;
  ShowColor();
}

void MinimapOtherPlayer::ResetBlinking() {
  m_state.m_RemainingBlinkTime = m_state.m_RemainingColorBlinkTime = 0;
  m_state.m_IsBlinkColor = false;
  ShowColor();
}

void MinimapOtherPlayer::Describe(Schema<MinimapOtherPlayer>& schema) {
  using T = MinimapOtherPlayer;
  schema.Fields<&T::m_BlinkWhenTakeDamage, &T::m_FightingBlinkDuration, &T::m_BlinkWhenHealthIsLow,
                &T::m_GlowWhenHealthIsLow, &T::m_HealthPercentageLeftToActivateBlink, &T::m_TimeForOneBlinkCycle,
                &T::m_TimeForFullColorWhenBlinking, &T::m_BlinkModifyer, &T::m_HurtEffectImage,
                &T::m_ElevationLowOpacityValue>();
}

}  // namespace Zanter
