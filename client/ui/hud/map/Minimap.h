#pragma once
#include <optional>
#include <span>
#include <unordered_map>

#include "base/pools/ComponentObjectPool.h"
#include "client/ui/hud/map/MinimapMarkers.h"
#include "engine/canvas/core/RectTransform.h"

namespace Zanter {

/// Top view of the arena, centred on the local player and rotated so that their forward direction is up. Empty while
/// there is no local pawn. "Map units" are the units of the canvas.
class Minimap : public UIHUDWidget {
public:
  /// Marker of a zone that is outside the map and is therefore drawn at its edge.
  struct ClampedMarker {
    float m_angle;  // degrees from the map's x axis
    size_t m_index;
  };

  /// Returns the position on the map before the map's rotation is applied.
  Vec3 ComputeMarkerPosition(Vec3 worldPoint) const;
  bool ShouldLowerMarkerOpacity(const Node& marked) const;
  void ReturnAllOtherMarkersToPool();
  static bool ClampedMarkerTupleComparer(ClampedMarker a, ClampedMarker b) { return a.m_angle < b.m_angle; }
  /// Sorts the markers of one side of the map by their angle, starting at 0, and moves markers apart that are less than
  /// a step from their neighbour. The sign of `step` is the direction in which the angles grow.
  static void SpreadClampedMarkers(std::span<ClampedMarker> markers, float step);
  static void Describe(Schema<Minimap>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  void OnSuspendPawn(PawnProto* pawn, bool isSuspended);
  void OnDetectedPawnsChanged(const std::vector<PawnProto*>& detected);
  void OnGameManagerDestroyed() override { m_LocalPlayerTransform = nullptr; }
  void CreateMarkers();
  void InitializePawnMarker(PawnProto& pawn);
  void UpdatePawnMarker(const PawnProto& pawn, MinimapOtherPlayer& marker) const;
  void UpdateZoneMarkers();
  void PinZoneMarkers(std::vector<ClampedMarker>& side, float step);
  float MinimapWidth() const { return m_MaskedMinimapRotatingContainer->m_size.x; }

  Ref<MinimapLocalPlayer> m_LocalPlayerMarkerTemplate;
  Ref<MinimapOtherPlayer> m_OtherPlayerMarkerTemplate;
  Ref<MinimapControlZone> m_ControlZoneMarkerTemplate;
  Ref<MinimapBackground> m_MinimapBackgroundTemplate;
  Ref<RectTransform> m_MaskedMinimapRotatingContainer;  // its width is the distance from the map's centre to its edge
  Ref<Node> m_CompassRotatingContainer, m_MinimapStaticContainer, m_MinimapBackgroundContainer;
  Ref<Node> m_MaskedGameModeElementsContainer, m_EnemyContainer, m_TeammateContainer;
  Ref<Node> m_ClampableTeammateContainer, m_ClampableZoneContainer;
  bool m_IsTeammateClampingActive = true, m_IsControlZoneClampingActive = false;
  float m_ControlZoneClampingEdgeBuffer = 30, m_AlliesClampingEdgeBuffer = 30;  // map units beyond the edge
  float m_MinimumAngleBetweenClampedZone = 15;
  float m_Zoom = 28;   // map units per metre
  Vec3 MinimapOffset;  // the world position at the background's pivot
  bool m_IsElevationOpacityChangeActive = false;
  float m_DeltaElevationToChangeOpacity = 2;           // metres
  float m_DelayToHideMarkersWhenLeaveLineOfSight = 3;  // seconds

  std::unordered_map<PawnProto*, Ref<MinimapOtherPlayer>> m_OtherPlayerMarkers;
  std::vector<Ref<MinimapControlZone>> m_ControlZoneMarkers;
  Ref<MinimapBackground> m_MinimapBackground;
  Ref<MinimapLocalPlayer> m_LocalPlayerMarker;
  Ref<Node> m_LocalPlayerTransform;
  uint8_t m_LocalTeamId = 0;
  std::optional<ComponentObjectPool<MinimapOtherPlayer>> m_OtherPlayerPool;
  std::vector<ClampedMarker> m_RightSideClampedMarkers, m_LeftSideClampedMarkers;
};

}  // namespace Zanter
