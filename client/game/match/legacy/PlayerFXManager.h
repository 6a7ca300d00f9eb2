#pragma once
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "base/events/PlayerEventContainer.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"

namespace Zanter {

class PlayerBlackboard;
class PlayerVelocityAndDraftFX;

/// The effects of a PlayerBHV (a player of the ball mode): the sound of the ground, the speed lines, and the impact of
/// a dash.
class PlayerFXManager : public HubSubscriber {
public:
  /// `blackboard` must outlive this object.
  void Initialize(PlayerBlackboard* blackboard);
  void OnDestroy();
  void OnUpdate(float deltaTime);
  void UpdateGroundCollisionSurfaceType();
  void UpdateVelocityAndDraftFx(float deltaTime);
  void OnPlayerDashed(const PlayerBHV& source, const PlayerBHV& target) const;
  /// Whether the player stands still or nearly so.
  bool IsIdle() const;

  CollisionSurfaceType CurrentGroundCollisionSurfaceType() const { return m_ground.Type(); }
  Ref<PlayerVelocityAndDraftFX> VelocityAndDraftFX() const { return m_velocityAndDraftFX; }

  // Called for moments that have no effect or sound yet
  void OnAllPlayersReadyEvent() {}
  void OnLocalPlayerChanged() {}
  void OnWheelEvent(PlayerEventContainer&, const PlayerWheelsEventArgs&) {}
  void OnPlayerGrab(PlayerEventContainer&, const PlayerGrabEventArgs&) {}
  void OnMultipleBraceNotificationEvent() {}
  void OnMultipleDashNotificationEvent() {}
  void UpdateRtpcParameters() {}
  void UpdateSoundSpatializationType() {}

  bool m_isReplayPlayer = false;  // the effects are then on the replay's layer

private:
  void SetEffectLayer(Node& effect) const;

  HubSubscriptions m_hub;
  PlayerBlackboard* m_playerBB = nullptr;
  Ref<Node> m_hipTransform;
  GroundSurface m_ground;
  Ref<PlayerVelocityAndDraftFX> m_velocityAndDraftFX;
  bool m_showsSpeedLines = false;
};

}  // namespace Zanter
