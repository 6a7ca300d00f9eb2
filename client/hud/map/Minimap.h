#pragma once
#include "client/hud/root/UIHUDWidget.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

class ProtoNetworkComponent;

/// A skater on the minimap.
class MinimapPawnMarker : public UIHUDWidget {
public:
  void Initialize(ProtoNetworkComponent& skater);
  /// None when it has left.
  Zanter::PawnProto* PawnProto() const;
  bool IsPlayerDead() const { return m_IsPlayerDead; }
  static void Describe(Schema<MinimapPawnMarker>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, HudPriority); }
  void OnUpdate(float) override { UpdateDeathMarker(); }
  virtual void SetMarkerColor() = 0;
  Ref<Image> m_Image;

private:
  void UpdateDeathMarker();
  Ref<Sprite> m_AliveMarker, m_DeadMarker;
  Ref<ProtoNetworkComponent> m_AttachedPawn;
  bool m_IsPlayerDead = false;
};

class MinimapLocalPlayer : public MinimapPawnMarker {
public:
  static void Describe(Schema<MinimapLocalPlayer>& schema) { schema.Fields<&MinimapLocalPlayer::m_LocalPawnColor>(); }

private:
  void SetMarkerColor() override { m_Image->m_tint = m_LocalPawnColor; }
  Colour m_LocalPawnColor{1, 1, 1};
};

/// It may blink while its skater is hurt, and glows while he is nearly out.
class MinimapOtherPlayer : public MinimapPawnMarker {
public:
  /// One that is no longer visible stays for so many seconds.
  void SetDelayToHideMarker(bool visible, float delay);
  void SetHeightOpacity(bool isLow) { m_IsLowOpacity = isLow; }
  /// Beyond the map's edge it isn't drawn.
  void SetOnMap(bool isOnMap) { m_isOnMap = isOnMap; }
  static void Describe(Schema<MinimapOtherPlayer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void SetMarkerColor() override;
  void OnHealthChanged(uint32_t networkId, float from, float to, float most);
  Colour UpdateBlinking(float deltatime);

  bool m_BlinkWhenTakeDamage = false, m_BlinkWhenHealthIsLow = false, m_GlowWhenHealthIsLow = true;
  float m_FightingBlinkDuration = 5, m_TimeForOneBlinkCycle = 0.8f, m_TimeForFullColorWhenBlinking = 0.5f;  // seconds
  float m_HealthPercentageLeftToActivateBlink = 0.2f, m_ElevationLowOpacityValue = 0.5f;
  Colour m_BlinkModifyer{0.5f, 0.5f, 0.5f};
  Ref<Image> m_HurtEffectImage;

  Colour m_MarkerOriginalColor;
  float m_RemainingBlinkTime = 0, m_blinkClock = 0, m_TimerToHideMarker = 0;
  bool m_isLowOnHealth = false, m_IsLowOpacity = false, m_PawnVisibleByPlayers = true, m_isOnMap = true;
};

/// A zone on the minimap: its letter, in its owner's colour.
class MinimapControlZone : public UIHUDWidget {
public:
  void Initialize(ControlZone& zone);
  Ref<ControlZone> Zone() const { return m_AttachedZone; }
  void SetClampedState(bool isClamped);
  void SetHeightOpacity(bool isLow);
  static void Describe(Schema<MinimapControlZone>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void Show();
  void OnChangedState(ControlZone*, ZoneStates, ZoneStates) { Show(); }
  void OnChangedOwner(ControlZone*, uint8_t, uint8_t) { Show(); }
  void OnBlink(ControlZone* zone, bool isFaded);
  void OnActivation(ControlZone* zone, bool isActive);

  Ref<Sprite> m_ZoneMarker, m_ZoneContestedMarker;
  Ref<Label> m_ZoneName;
  Colour m_ContestedColor{1, 1, 1};
  float m_ScaleWhenClamped = 0.7f, m_ElevationLowOpacityValue = 0.5f;
  Ref<ControlZone> m_AttachedZone;
  bool m_IsLowOpacity = false, m_isFaded = false;
};

/// The arena from above, around the player and turning with him. It wakes when he has his skater.
class Minimap : public UIHUDWidget {
public:
  /// Of a point that lies `offset` from a player who looks along `yaw`: what is ahead of him is up.
  static Vec2 ComputeMarkerPosition(Vec3 offset, float yaw, float zoom);
  /// Keeps angles, which go away from 0 in their order, a step apart.
  static void Spread(std::span<std::pair<float, size_t>> angles, float step);
  static void Describe(Schema<Minimap>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, HudPriority); }
  void OnStart() override;
  void OnUpdate(float deltatime) override;
  void UpdatePlayers(const Node& own, float yaw);
  void UpdateZones(const Node& own, float yaw);
  bool ShouldLowerMarkerOpacity(Vec3 offset) const;
  void OnEnemiesDetected(const std::vector<PawnProto*>& pawns);

  Ref<MinimapLocalPlayer> m_LocalPlayerMarkerTemplate;
  Ref<MinimapOtherPlayer> m_OtherPlayerMarkerTemplate;
  Ref<MinimapControlZone> m_ControlZoneMarkerTemplate;
  float m_MinimapWidth = 100;  // from the middle, up to where markers move freely
  bool m_IsTeammateClampingActive = true, m_IsControlZoneClampingActive = false,
       m_IsElevationOpacityChangeActive = false;
  float m_ControlZoneClampingEdgeBuffer = 30, m_AlliesClampingEdgeBuffer = 30;
  float m_MinimumAngleBetweenClampedZone = 15;  // degrees
  float m_Zoom = 28;                            // units for a metre
  float m_DeltaElevationToChangeOpacity = 2, m_DelayToHideMarkersWhenLeaveLineOfSight = 3;

  std::vector<Ref<MinimapOtherPlayer>> m_OtherPlayerMarkers;
  std::vector<Ref<MinimapControlZone>> m_ControlZoneMarkers;
  std::vector<std::pair<float, size_t>> m_LeftSideClampedMarkers, m_RightSideClampedMarkers;  // angle and zone
};

}  // namespace Zanter
