#include "client/ui/hud/map/Minimap.h"

#include "client/game/input/targeting/BrainServiceLocalAwareness.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

Quat MapRotation(float degrees) { return Quat::AngleAxis(degrees, Vec3::Forward); }

/// Returns whether the local player is aware of the rival.
bool IsDetected(const PawnProto& rival) {
  const PawnProto* local = LocalPawn();
  const auto* awareness = dynamic_cast<const BrainServiceLocalAwareness*>(
      local ? local->GetBrainService(BrainServiceID::LocalAwareness) : nullptr);
  return awareness && std::ranges::count(awareness->DetectedEnemyPawns(), &rival) > 0;
}

}  // namespace

void Minimap::OnAwake(ZanterBehaviourRegister& rbr) { rbr.Set(this, false, 1000); }

void Minimap::OnDestroying() {
  UIHUDWidget::OnDestroying();
  m_OtherPlayerMarkers.clear();
  m_OtherPlayerPool.reset();
}

void Minimap::CreateMarkers() {
  const Ref<GameManager> match = GetWorld().Get<GameManager>();
  PawnProto* local = match && match->GameMode() ? match->LocalPawnProto() : nullptr;
  if (!local) return;
  World& world = GetWorld();
  m_OtherPlayerPool.emplace(world, "Minimap", match->GameMode()->GetMaxPlayersCount(), m_OtherPlayerMarkerTemplate);
  Listen<&Minimap::OnSuspendPawn>(Gameplay::SuspendPawn);
  Listen<&Minimap::OnDetectedPawnsChanged>(Gameplay::UpdateEnemyDetectedPawnsVisibility);
  m_MinimapBackground = world.Instantiate(m_MinimapBackgroundTemplate, {.m_parent = m_MinimapBackgroundContainer});
  m_MinimapBackground->ShowArena(GetWorld().Get<DataManager>()->m_lastServerArenaStartConfig.m_arenaSceneName);

  m_LocalTeamId = local->GetTeamId();
  m_LocalPlayerMarker = world.Instantiate(m_LocalPlayerMarkerTemplate, {.m_parent = m_MinimapStaticContainer});
  m_LocalPlayerMarker->Initialize(*local);
  m_LocalPlayerTransform = m_LocalPlayerMarker->ProtoTransform();
  for (const auto& skater : match->PlayerList()) InitializePawnMarker(*skater->PawnProto());

  const Ref<Node> parent = m_IsControlZoneClampingActive ? m_ClampableZoneContainer : m_MaskedGameModeElementsContainer;
  for (const auto& zone : AllControlZones()) {
    m_ControlZoneMarkers.push_back(world.Instantiate(m_ControlZoneMarkerTemplate, {.m_parent = parent}));
    m_ControlZoneMarkers.back()->Initialize(*zone);
  }
  m_LeftSideClampedMarkers.reserve(m_ControlZoneMarkers.size());
  m_RightSideClampedMarkers.reserve(m_ControlZoneMarkers.size());
}

void Minimap::InitializePawnMarker(PawnProto& pawn) {
  if (&pawn.GetNode() == m_LocalPlayerTransform.Get() || m_OtherPlayerMarkers.contains(&pawn)) return;
  const Ref<Node> allies = m_IsTeammateClampingActive ? m_ClampableTeammateContainer : m_TeammateContainer;
  const bool isAlly = pawn.GetTeamId() == m_LocalTeamId;
  const auto marker = m_OtherPlayerPool->GetFromPool(isAlly ? *allies : *m_EnemyContainer);
  marker->GetNode().SetLocalScale(Vec3::One);  // the pool has kept its size in pixels
  m_OtherPlayerMarkers[&pawn] = marker;
  marker->Initialize(pawn);
  marker->SetDelayToHideMarker(isAlly || IsDetected(pawn), 0);
}

void Minimap::OnSuspendPawn(PawnProto* pawn, bool isSuspended) {
  if (!isSuspended) return InitializePawnMarker(*pawn);
  if (const auto entry = m_OtherPlayerMarkers.extract(pawn)) m_OtherPlayerPool->ReturnToPool(entry.mapped());
}

void Minimap::ReturnAllOtherMarkersToPool() {
  for (const auto& [pawn, marker] : m_OtherPlayerMarkers) {
    if (marker) m_OtherPlayerPool->ReturnToPool(marker);
  }
}

void Minimap::OnDetectedPawnsChanged(const std::vector<PawnProto*>& detected) {
  for (const auto& [pawn, marker] : m_OtherPlayerMarkers) {
    if (!marker->ProtoTransform() || pawn->GetTeamId() == m_LocalTeamId) continue;
    marker->SetDelayToHideMarker(std::ranges::count(detected, pawn) > 0, m_DelayToHideMarkersWhenLeaveLineOfSight);
  }
}

Vec3 Minimap::ComputeMarkerPosition(Vec3 worldPoint) const {
  const Vec3 offset = worldPoint - m_LocalPlayerTransform->Position();
  return {offset.x * m_Zoom, offset.z * m_Zoom, 0};
}

bool Minimap::ShouldLowerMarkerOpacity(const Node& marked) const {
  return m_IsElevationOpacityChangeActive &&
         Abs(marked.Position().y - m_LocalPlayerTransform->Position().y) > m_DeltaElevationToChangeOpacity;
}

void Minimap::OnUpdate(float) {
  if (!m_LocalPlayerMarker) CreateMarkers();
  if (!m_LocalPlayerTransform) return;
  const Quat heading = MapRotation(m_LocalPlayerTransform->Rotation().ToEuler().y);
  for (Node* container :
       {m_CompassRotatingContainer.Get(), &m_MaskedMinimapRotatingContainer->GetNode(),
        m_ClampableTeammateContainer.Get(), m_MinimapBackgroundContainer.Get(), m_ClampableZoneContainer.Get()}) {
    container->SetRotation(heading);
  }
  // An N on its side would look like a Z.
  for (const auto& letter : m_CompassRotatingContainer->Children()) letter->SetRotation({});
  m_MinimapBackground->GetNode().SetLocalPosition(ComputeMarkerPosition(MinimapOffset));
  m_MinimapBackground->SetScale(m_Zoom);
  for (const auto& [pawn, marker] : m_OtherPlayerMarkers) {
    if (marker->ProtoTransform()) UpdatePawnMarker(*pawn, *marker);
  }
  UpdateZoneMarkers();
}

void Minimap::UpdatePawnMarker(const PawnProto& pawn, MinimapOtherPlayer& marker) const {
  const Node& body = *marker.ProtoTransform();
  Vec3 position = ComputeMarkerPosition(body.Position());
  if (m_IsTeammateClampingActive && pawn.GetTeamId() == m_LocalTeamId) {
    position = ClampLength(position, MinimapWidth() + m_AlliesClampingEdgeBuffer);
  }
  const float angle = SignedAngle(body.Forward(), m_LocalPlayerTransform->Forward(), Vec3::Up);
  marker.GetNode().SetLocalPosition(position);
  marker.GetNode().SetRotation(MapRotation(marker.IsPlayerDead() ? 0 : angle));
  marker.SetHeightOpacity(ShouldLowerMarkerOpacity(body));
}

void Minimap::UpdateZoneMarkers() {
  for (size_t i = 0; i < m_ControlZoneMarkers.size(); ++i) {
    MinimapControlZone& marker = *m_ControlZoneMarkers[i];
    const Node* zone = marker.ZoneTransform();
    if (!zone) continue;
    const Vec3 position = ComputeMarkerPosition(zone->Position());
    if (m_IsControlZoneClampingActive && position.Length() > MinimapWidth()) {
      const float angle = SignedAngle(Vec2{1, 0}, Vec2{position.x, position.y});
      (angle > 0 ? m_LeftSideClampedMarkers : m_RightSideClampedMarkers).push_back({angle, i});
    } else {
      marker.SetClampedState(false);
      marker.GetNode().SetLocalPosition(position);
    }
    marker.GetNode().SetRotation({});
    marker.SetHeightOpacity(ShouldLowerMarkerOpacity(*zone));
  }
  PinZoneMarkers(m_LeftSideClampedMarkers, m_MinimumAngleBetweenClampedZone);
  PinZoneMarkers(m_RightSideClampedMarkers, -m_MinimumAngleBetweenClampedZone);
}

void Minimap::PinZoneMarkers(std::vector<ClampedMarker>& side, float step) {
  const Vec3 north{MinimapWidth() + m_ControlZoneClampingEdgeBuffer, 0, 0};
  SpreadClampedMarkers(side, step);
  for (const auto [angle, index] : side) {
    m_ControlZoneMarkers[index]->GetNode().SetLocalPosition(MapRotation(angle) * north);
    m_ControlZoneMarkers[index]->SetClampedState(true);
  }
  side.clear();
}

void Minimap::SpreadClampedMarkers(std::span<ClampedMarker> markers, float step) {
  std::ranges::sort(markers, ClampedMarkerTupleComparer);
  if (step < 0) std::ranges::reverse(markers);
  float last = 0;
  for (ClampedMarker& marker : markers) {
    last = marker.m_angle = Abs(marker.m_angle - last) < Abs(step) ? last + step : marker.m_angle;
  }
}

void Minimap::Describe(Schema<Minimap>& schema) {
  using T = Minimap;
  schema.Fields<&T::m_LocalPlayerMarkerTemplate, &T::m_OtherPlayerMarkerTemplate, &T::m_ControlZoneMarkerTemplate,
                &T::m_MinimapBackgroundTemplate, &T::m_CompassRotatingContainer, &T::m_MaskedMinimapRotatingContainer,
                &T::m_MinimapStaticContainer, &T::m_MinimapBackgroundContainer, &T::m_MaskedGameModeElementsContainer,
                &T::m_EnemyContainer, &T::m_TeammateContainer, &T::m_ClampableTeammateContainer,
                &T::m_ClampableZoneContainer>();
  schema.Fields<&T::m_IsTeammateClampingActive, &T::m_IsControlZoneClampingActive, &T::m_ControlZoneClampingEdgeBuffer,
                &T::m_AlliesClampingEdgeBuffer, &T::m_MinimumAngleBetweenClampedZone, &T::m_Zoom, &T::MinimapOffset,
                &T::m_IsElevationOpacityChangeActive, &T::m_DeltaElevationToChangeOpacity,
                &T::m_DelayToHideMarkersWhenLeaveLineOfSight>();
}

}  // namespace Zanter
