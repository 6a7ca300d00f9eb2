#include "client/hud/map/Minimap.h"

#include "client/customization/dressing/CustomizationUtilities.h"
#include "client/match/arena/ControlZone.h"
#include "client/match/root/GameManager.h"
#include "client/pawn/core/PawnProto.h"
#include "client/pawn/view/ProtoNetworkComponent.h"
#include "client/startup/boot/Main.h"
#include "engine/canvas/core/Rect.h"

#include <cmath>

namespace Zanter {

namespace {

Vec2 Turned(Vec2 v, float degrees) {
  const float sine = std::sin(degrees * RadiansPerDegree), cosine = std::cos(degrees * RadiansPerDegree);
  return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine};
}

float YawOf(const Node& node) { return std::atan2(node.Forward().x, node.Forward().z) * DegreesPerRadian; }
void Place(const Component& marker, Vec2 place) { Rect::Of(marker.GetNode())->m_offset = place; }

}  // namespace

// Skaters ------------------------------------------------------------------------------------------------------------

void MinimapPawnMarker::Describe(Schema<MinimapPawnMarker>& schema) {
  schema.Fields<&MinimapPawnMarker::m_AliveMarker, &MinimapPawnMarker::m_DeadMarker, &MinimapPawnMarker::m_Image>();
}

void MinimapPawnMarker::Initialize(ProtoNetworkComponent& skater) {
  m_AttachedPawn = &skater;
  UpdateDeathMarker();
  SetMarkerColor();
}

PawnProto* MinimapPawnMarker::PawnProto() const { return m_AttachedPawn ? m_AttachedPawn->PawnProto() : nullptr; }

void MinimapPawnMarker::UpdateDeathMarker() {
  m_IsPlayerDead = PawnProto() && PawnProto()->IsDead();
  m_Image->m_sprite = m_IsPlayerDead ? m_DeadMarker : m_AliveMarker;
}

void MinimapOtherPlayer::Describe(Schema<MinimapOtherPlayer>& schema) {
  using T = MinimapOtherPlayer;
  schema.Fields<&T::m_BlinkWhenTakeDamage, &T::m_FightingBlinkDuration, &T::m_BlinkWhenHealthIsLow,
                &T::m_GlowWhenHealthIsLow, &T::m_HealthPercentageLeftToActivateBlink, &T::m_TimeForOneBlinkCycle,
                &T::m_TimeForFullColorWhenBlinking, &T::m_BlinkModifyer, &T::m_HurtEffectImage,
                &T::m_ElevationLowOpacityValue>();
}

void MinimapOtherPlayer::OnAwake(ZanterBehaviourRegister& rbr) {
  MinimapPawnMarker::OnAwake(rbr);
  Listen<&MinimapOtherPlayer::OnHealthChanged>(Gameplay::HealthChanged);
}

void MinimapOtherPlayer::SetMarkerColor() {
  m_Image->m_tint = m_MarkerOriginalColor = CustomizationUtilities::RetrieveTeamColor(PawnProto()->GetTeamId());
}

void MinimapOtherPlayer::SetDelayToHideMarker(bool visible, float delay) {
  if (std::exchange(m_PawnVisibleByPlayers, visible) != visible) m_TimerToHideMarker = delay;
}

void MinimapOtherPlayer::OnHealthChanged(uint32_t networkId, float from, float to, float most) {
  if (!PawnProto() || PawnProto()->NetworkID() != networkId) return;
  if (to < from && m_BlinkWhenTakeDamage) m_RemainingBlinkTime = m_FightingBlinkDuration;
  m_isLowOnHealth = to > 0 && FractionOf(to, most) <= m_HealthPercentageLeftToActivateBlink;
}

Colour MinimapOtherPlayer::UpdateBlinking(float deltatime) {
  m_RemainingBlinkTime = IsPlayerDead() ? 0 : Max(m_RemainingBlinkTime - deltatime, 0);
  const bool blinks = m_RemainingBlinkTime > 0 || (m_BlinkWhenHealthIsLow && m_isLowOnHealth);
  m_blinkClock = blinks ? std::fmod(m_blinkClock + deltatime, m_TimeForOneBlinkCycle) : 0;
  const Colour usual = m_MarkerOriginalColor, more = m_BlinkModifyer;
  if (!blinks || m_blinkClock >= m_TimeForOneBlinkCycle - m_TimeForFullColorWhenBlinking) return usual;
  return {Min(usual.r + more.r, 1), Min(usual.g + more.g, 1), Min(usual.b + more.b, 1)};
}

void MinimapOtherPlayer::OnUpdate(float deltatime) {
  MinimapPawnMarker::OnUpdate(deltatime);
  if (!m_PawnVisibleByPlayers) m_TimerToHideMarker -= deltatime;
  const bool isShown =
      m_isOnMap && PawnProto() && !PawnProto()->IsSuspended() && (m_PawnVisibleByPlayers || m_TimerToHideMarker > 0);
  m_Image->GetNode().SetActive(isShown);
  m_HurtEffectImage->GetNode().SetActive(isShown && m_GlowWhenHealthIsLow && m_isLowOnHealth);
  m_Image->m_tint = UpdateBlinking(deltatime);
  m_Image->m_tint.a = m_IsLowOpacity ? m_ElevationLowOpacityValue : 1;
}

// Zones --------------------------------------------------------------------------------------------------------------

void MinimapControlZone::Describe(Schema<MinimapControlZone>& schema) {
  using T = MinimapControlZone;
  schema.Optional<&T::m_ZoneMarker, &T::m_ZoneContestedMarker>();
  schema.Fields<&T::m_ZoneName, &T::m_ContestedColor, &T::m_ScaleWhenClamped, &T::m_ElevationLowOpacityValue>();
}

void MinimapControlZone::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&MinimapControlZone::OnActivation>(Gameplay::ZoneActivationStatus);
  Listen<&MinimapControlZone::OnBlink>(Gameplay::ZoneBlinkColor);
  Listen<&MinimapControlZone::OnChangedState>(Gameplay::ControlZoneChangedState);
  Listen<&MinimapControlZone::OnChangedOwner>(Gameplay::ControlZoneChangedOwner);
}

void MinimapControlZone::Initialize(ControlZone& zone) {
  m_AttachedZone = &zone;
  m_ZoneName->SetText(zone.DisplayName());
  GetNode().SetName("Minimap_ControlZone_" + zone.DisplayName());
  Show();
}

void MinimapControlZone::Show() {
  using enum ZoneStates;
  if (!m_AttachedZone) return;
  const ControlZone& zone = *m_AttachedZone;
  const ZoneStates state = zone.CurrentZoneState();
  const bool isFoughtOver = state == Stealing || state == Contested || state == CaptureConflict;
  Image& image = *GetNode().Find<Image>();
  image.m_sprite = isFoughtOver ? m_ZoneContestedMarker : m_ZoneMarker;
  image.m_tint = isFoughtOver && m_isFaded ? m_ContestedColor
                 : zone.ZoneIsCaptured()   ? CustomizationUtilities::RetrieveTeamColor(zone.CurrentTeamOwner())
                                           : zone.FreeColor();
  image.m_tint.a = m_IsLowOpacity ? m_ElevationLowOpacityValue : 1;
}

void MinimapControlZone::SetClampedState(bool isClamped) {
  GetNode().SetLocalScale(Vec3::One * (isClamped ? m_ScaleWhenClamped : 1));
}

void MinimapControlZone::SetHeightOpacity(bool isLow) {
  if (std::exchange(m_IsLowOpacity, isLow) != isLow) Show();
}

void MinimapControlZone::OnBlink(ControlZone* zone, bool isFaded) {
  if (zone != m_AttachedZone.Get()) return;
  m_isFaded = isFaded;
  Show();
}

void MinimapControlZone::OnActivation(ControlZone* zone, bool isActive) {
  if (zone == m_AttachedZone.Get()) SetVisible(isActive);
}

// The map ------------------------------------------------------------------------------------------------------------

void Minimap::Describe(Schema<Minimap>& schema) {
  using T = Minimap;
  schema.Fields<&T::m_LocalPlayerMarkerTemplate, &T::m_OtherPlayerMarkerTemplate, &T::m_ControlZoneMarkerTemplate,
                &T::m_MinimapWidth, &T::m_IsTeammateClampingActive, &T::m_IsControlZoneClampingActive,
                &T::m_ControlZoneClampingEdgeBuffer, &T::m_AlliesClampingEdgeBuffer,
                &T::m_MinimumAngleBetweenClampedZone, &T::m_Zoom, &T::m_IsElevationOpacityChangeActive,
                &T::m_DeltaElevationToChangeOpacity, &T::m_DelayToHideMarkersWhenLeaveLineOfSight>();
}

void Minimap::OnStart() {
  const PawnProto* own = OwnPawn();
  if (!own) return;
  const Placement here = {.m_parent = &GetNode()};
  for (const auto& zone : AllControlZones())
    m_ControlZoneMarkers.emplace_back(GetWorld().Instantiate(m_ControlZoneMarkerTemplate, here))->Initialize(*zone);
  for (const auto& skater : Main::Instance->GameManager()->AllPlayersList()) {
    if (skater->PawnProto() == own) continue;
    const auto marker = m_OtherPlayerMarkers.emplace_back(GetWorld().Instantiate(m_OtherPlayerMarkerTemplate, here));
    marker->Initialize(*skater);
    marker->SetDelayToHideMarker(skater->PawnProto()->GetTeamId() == own->GetTeamId(),
                                 0);  // opponents have to be seen first
  }
  GetWorld().Instantiate(m_LocalPlayerMarkerTemplate, here)->Initialize(*own->ProtoBB().m_ProtoNetwork);
  Listen<&Minimap::OnEnemiesDetected>(Gameplay::UpdateEnemyDetectedPawnsVisibility);
}

void Minimap::OnEnemiesDetected(const std::vector<PawnProto*>& pawns) {
  for (const auto& marker : m_OtherPlayerMarkers) {
    PawnProto* pawn = marker->PawnProto();
    if (!pawn || !OwnPawn() || pawn->GetTeamId() == OwnPawn()->GetTeamId()) continue;
    marker->SetDelayToHideMarker(std::ranges::count(pawns, pawn) > 0, m_DelayToHideMarkersWhenLeaveLineOfSight);
  }
}

Vec2 Minimap::ComputeMarkerPosition(Vec3 offset, float yaw, float zoom) {
  return Turned({offset.x * zoom, offset.z * zoom}, yaw);
}

bool Minimap::ShouldLowerMarkerOpacity(Vec3 offset) const {
  return m_IsElevationOpacityChangeActive && Abs(offset.y) > m_DeltaElevationToChangeOpacity;
}

void Minimap::OnUpdate(float) {
  const PawnProto* own = OwnPawn();
  if (!own) return;
  const float yaw = YawOf(own->GetNode());
  UpdatePlayers(own->GetNode(), yaw);
  UpdateZones(own->GetNode(), yaw);
}

void Minimap::UpdatePlayers(const Node& own, float yaw) {
  const float edge = m_MinimapWidth + m_AlliesClampingEdgeBuffer;
  for (const auto& marker : m_OtherPlayerMarkers) {
    const PawnProto* pawn = marker->PawnProto();
    if (!pawn) continue;
    const Vec3 offset = pawn->GetNode().Position() - own.Position();
    const Vec2 place = ComputeMarkerPosition(offset, yaw, m_Zoom);
    const bool isBeyond = place.Length() >= edge;
    const bool isPinned = isBeyond && m_IsTeammateClampingActive && pawn->GetTeamId() == OwnPawn()->GetTeamId();
    Place(*marker, isPinned ? place.Normalized() * edge : place);
    marker->SetOnMap(!isBeyond || isPinned);
    marker->GetNode().SetLocalRotation(
        Quat::AngleAxis(marker->IsPlayerDead() ? 0 : yaw - YawOf(pawn->GetNode()), Vec3::Forward));
    marker->SetHeightOpacity(ShouldLowerMarkerOpacity(offset));
  }
}

void Minimap::UpdateZones(const Node& own, float yaw) {
  m_LeftSideClampedMarkers.clear();
  m_RightSideClampedMarkers.clear();
  for (size_t i = 0; i < m_ControlZoneMarkers.size(); ++i) {
    MinimapControlZone& marker = *m_ControlZoneMarkers[i];
    if (!marker.Zone()) continue;
    const Vec3 offset = marker.Zone()->GetNode().Position() - own.Position();
    const Vec2 northUp = ComputeMarkerPosition(offset, 0, m_Zoom);
    const bool isClamped = m_IsControlZoneClampingActive && northUp.Length() > m_MinimapWidth;
    marker.SetHeightOpacity(ShouldLowerMarkerOpacity(offset));
    marker.SetClampedState(isClamped);
    Place(marker, Turned(northUp, yaw));
    const float angle = std::atan2(northUp.y, northUp.x) * DegreesPerRadian;
    if (isClamped) (angle > 0 ? m_LeftSideClampedMarkers : m_RightSideClampedMarkers).emplace_back(angle, i);
  }
  std::ranges::sort(m_LeftSideClampedMarkers);
  std::ranges::sort(m_RightSideClampedMarkers, std::greater());
  Spread(m_LeftSideClampedMarkers, m_MinimumAngleBetweenClampedZone);
  Spread(m_RightSideClampedMarkers, -m_MinimumAngleBetweenClampedZone);
  for (const auto* side : {&m_LeftSideClampedMarkers, &m_RightSideClampedMarkers}) {
    for (const auto& [angle, i] : *side)
      Place(*m_ControlZoneMarkers[i], Turned({m_MinimapWidth + m_ControlZoneClampingEdgeBuffer, 0}, angle + yaw));
  }
}

void Minimap::Spread(std::span<std::pair<float, size_t>> angles, float step) {
  float last = 0;
  for (auto& [angle, zone] : angles) last = angle = Abs(angle - last) < Abs(step) ? last + step : angle;
}

}  // namespace Zanter
