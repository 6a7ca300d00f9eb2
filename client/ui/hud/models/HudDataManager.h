#pragma once
#include "base/binding/BaseDataManager.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/math/Colour.h"

#include <map>
#include <string>

namespace Zanter {

using namespace Engine;

/// Values that the HUD displays for the local player, and for each zone card by its index. Bars range from 0 to 1.
class IHudDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual float HealthValue() const = 0;
  // Follows HealthValue with a delay. The two "Changed" values follow stamina and mana in the same way.
  virtual float HealthDamageValue() const = 0;
  virtual float StaminaValue() const = 0;
  virtual float StaminaChangedValue() const = 0;
  virtual float ManaValue() const = 0;
  virtual float ManaChangedValue() const = 0;
  virtual float RespawnCountdownValue() const = 0;
  virtual bool IsRespawnActive() const = 0;
  virtual float WarmupCountdownValue() const = 0;
  virtual bool IsWarmupCountdownActive() const = 0;
  virtual float ControlZoneProgression(int zone) const = 0;
  virtual std::string_view ControlZoneName(int zone) const = 0;
  virtual Colour ControlZoneOwnerColor(int zone) const = 0;
  virtual Colour ControlZoneCapturingColor(int zone) const = 0;
  virtual Ref<Sprite> ControlZoneIcon(int zone) const = 0;
  virtual float ControlZoneDistance(int zone) const = 0;
  virtual std::string_view ControlZoneCallToAction(int zone) const = 0;
  virtual int ControlZonePoints(int zone) const = 0;
  virtual bool ControlZonePointsVisible(int zone) const = 0;
  virtual bool ControlZoneCaptureHaloVisible(int zone) const = 0;
  virtual Ref<Sprite> ControlZoneGroupCaptureStealOrClearSprite(int zone) const = 0;
  virtual bool ControlZoneInCaptureStealOrClearVisible(int zone) const = 0;
  virtual int PointsOnKill() const = 0;
  virtual bool PointsOnKillVisible() const = 0;
  virtual Colour CrosshairColor() const = 0;
  virtual bool LockedOnAnotherPlayer() const = 0;
  virtual bool HitPlayer() const = 0;
  virtual bool MeleeCharacter() const = 0;
  virtual bool IsHurt() const = 0;
  virtual bool IsOutOfStamina() const = 0;  // can be bound, but nothing sets it to true
  virtual void OpenScoreboard() = 0;
  static void Describe(Schema<IHudDataManager>&);
};

/// The UI manager creates it once. Its values are kept from one match to the next. Each setter notifies the bindings of
/// the members that it changes.
class HudDataManager : public Loomark::BaseDataManager, public IHudDataManager {
  using I = IHudDataManager;

public:
  explicit HudDataManager(bool fillParameters) : BaseDataManager(fillParameters) {}
  static HudDataManager& Get();

  float HealthValue() const override { return m_HealthValue; }
  float HealthDamageValue() const override { return m_HealthDamageValue; }
  float StaminaValue() const override { return m_StaminaValue; }
  float StaminaChangedValue() const override { return m_StaminaChangedValue; }
  float ManaValue() const override { return m_ManaValue; }
  float ManaChangedValue() const override { return m_ManaChangedValue; }
  float RespawnCountdownValue() const override { return m_RespawnCountdownValue; }
  bool IsRespawnActive() const override { return m_IsRespawnActive; }
  float WarmupCountdownValue() const override { return m_WarmupCountdownValue; }
  bool IsWarmupCountdownActive() const override { return m_IsWarmupCountdownActive; }
  float ControlZoneProgression(int zone) const override { return ZoneAt(zone).m_progress; }
  std::string_view ControlZoneName(int zone) const override { return ZoneAt(zone).m_name; }
  Colour ControlZoneOwnerColor(int zone) const override { return ZoneAt(zone).m_ownerColor; }
  Colour ControlZoneCapturingColor(int zone) const override { return ZoneAt(zone).m_capturingColor; }
  Ref<Sprite> ControlZoneIcon(int zone) const override { return ZoneAt(zone).m_icon; }
  float ControlZoneDistance(int zone) const override { return ZoneAt(zone).m_distance; }
  std::string_view ControlZoneCallToAction(int zone) const override { return ZoneAt(zone).m_callToAction; }
  int ControlZonePoints(int zone) const override { return ZoneAt(zone).m_points; }
  bool ControlZonePointsVisible(int zone) const override { return ZoneAt(zone).m_points != 0; }
  bool ControlZoneCaptureHaloVisible(int zone) const override { return ZoneAt(zone).m_isNewlyCaptured; }
  Ref<Sprite> ControlZoneGroupCaptureStealOrClearSprite(int zone) const override { return ZoneAt(zone).m_levelSprite; }
  bool ControlZoneInCaptureStealOrClearVisible(int zone) const override { return ZoneAt(zone).m_groupCaptureLevel > 1; }
  int PointsOnKill() const override { return m_PointsOnKill; }
  bool PointsOnKillVisible() const override { return m_PointsOnKill != 0; }
  Colour CrosshairColor() const override { return m_CrosshairColor; }
  bool LockedOnAnotherPlayer() const override { return m_LockedOnAnotherPlayer; }
  bool HitPlayer() const override { return m_HitPlayer; }
  bool MeleeCharacter() const override { return m_MeleeCharacter; }
  bool IsHurt() const override { return m_IsHurt; }
  bool IsOutOfStamina() const override { return m_IsOutOfStamina; }
  void OpenScoreboard() override;

  void SetHealthValue(float value) { Store<&I::HealthValue>(m_HealthValue, value); }
  void SetStaminaValue(float value) { Store<&I::StaminaValue>(m_StaminaValue, value); }
  void SetManaValue(float value) { Store<&I::ManaValue>(m_ManaValue, value); }
  void SetHealthDamageValue(float value) { Store<&I::HealthDamageValue>(m_HealthDamageValue, value); }
  void SetStaminaChangedValue(float value) { Store<&I::StaminaChangedValue>(m_StaminaChangedValue, value); }
  void SetManaChangedValue(float value) { Store<&I::ManaChangedValue>(m_ManaChangedValue, value); }
  void SetRespawnCountdownValue(float seconds) { Store<&I::RespawnCountdownValue>(m_RespawnCountdownValue, seconds); }
  void SetIsRespawnActive(bool value) { Store<&I::IsRespawnActive>(m_IsRespawnActive, value); }
  void SetWarmupCountdownValue(float seconds) { Store<&I::WarmupCountdownValue>(m_WarmupCountdownValue, seconds); }
  void SetIsWarmupCountdownActive(bool value) { Store<&I::IsWarmupCountdownActive>(m_IsWarmupCountdownActive, value); }
  void SetCrosshairColor(Colour colour) { Store<&I::CrosshairColor>(m_CrosshairColor, colour); }
  void SetLockedOnAnotherPlayer(bool value) { Store<&I::LockedOnAnotherPlayer>(m_LockedOnAnotherPlayer, value); }
  void SetMeleeCharacter(bool value) { Store<&I::MeleeCharacter>(m_MeleeCharacter, value); }
  void SetHitPlayer(bool value) { Store<&I::HitPlayer>(m_HitPlayer, value); }
  void SetIsHurt(bool value) { Store<&I::IsHurt>(m_IsHurt, value); }
  void SetIsOutOfStamina(bool value) { Store<&I::IsOutOfStamina>(m_IsOutOfStamina, value); }
  void SetPointOnKill(int points) { Store<&I::PointsOnKill, &I::PointsOnKillVisible>(m_PointsOnKill, points); }

  void SetControlZoneProgression(int zone, float progress) {
    Store<&I::ControlZoneProgression>(m_zones[zone].m_progress, progress);
  }
  void SetControlZoneName(int zone, std::string_view name) { Store<&I::ControlZoneName>(m_zones[zone].m_name, name); }
  void SetControlZoneOwnerColor(int zone, Colour colour) {
    Store<&I::ControlZoneOwnerColor>(m_zones[zone].m_ownerColor, colour);
  }
  void SetControlZoneCapturingColor(int zone, Colour colour) {
    Store<&I::ControlZoneCapturingColor>(m_zones[zone].m_capturingColor, colour);
  }
  void SetControlZoneIcon(int zone, Ref<Sprite> icon) { Store<&I::ControlZoneIcon>(m_zones[zone].m_icon, icon); }
  void SetControlZoneDistance(int zone, float metres) {
    Store<&I::ControlZoneDistance>(m_zones[zone].m_distance, metres);
  }
  void SetControlZoneCallToAction(int zone, std::string_view text) {
    Store<&I::ControlZoneCallToAction>(m_zones[zone].m_callToAction, text);
  }
  void SetControlZonePointsValue(int zone, int points) {
    Store<&I::ControlZonePoints, &I::ControlZonePointsVisible, &I::ControlZoneOwnerColor>(m_zones[zone].m_points,
                                                                                          points);
  }
  void SetControlZoneNewCapture(int zone, bool isNewCapture) {
    Store<&I::ControlZoneOwnerColor, &I::ControlZoneCaptureHaloVisible>(m_zones[zone].m_isNewlyCaptured, isNewCapture);
  }
  void SetControlZoneCaptureStealOrClear(int zone, int groupCaptureLevel) {
    Store<&I::ControlZoneInCaptureStealOrClearVisible>(m_zones[zone].m_groupCaptureLevel, groupCaptureLevel);
  }
  void SetControlZoneGroupCaptureLevelSprite(int zone, Ref<Sprite> sprite) {
    Store<&I::ControlZoneGroupCaptureStealOrClearSprite>(m_zones[zone].m_levelSprite, sprite);
  }
  /// Removes the values of a zone card without notifying the bindings.
  void CleanUp(int zone) { m_zones.erase(zone); }

private:
  struct Zone {
    std::string m_name = "N/A", m_callToAction;
    Colour m_ownerColor{1, 0, 0}, m_capturingColor{0, 0, 1};
    Ref<Sprite> m_icon, m_levelSprite;
    float m_progress = 0, m_distance = 0;
    int m_points = 0;
    int m_groupCaptureLevel = 0;  // increases with the number of teammates who capture the zone together
    bool m_isNewlyCaptured = false;
  };
  const Zone& ZoneAt(int zone) const;
  template <auto... Members, class T, class V> void Store(T& field, const V& value) {
    field = value;
    (CallOnChanged<Members>(), ...);
  }

  std::map<int, Zone> m_zones;
  float m_HealthValue = 1, m_StaminaValue = 1, m_ManaValue = 1;
  float m_HealthDamageValue = 1, m_StaminaChangedValue = 1, m_ManaChangedValue = 1;
  float m_RespawnCountdownValue = 5, m_WarmupCountdownValue = 10;
  bool m_IsRespawnActive = false, m_IsWarmupCountdownActive = false;
  Colour m_CrosshairColor{1, 1, 1};
  bool m_LockedOnAnotherPlayer = false, m_MeleeCharacter = true, m_HitPlayer = false, m_IsHurt = false,
       m_IsOutOfStamina = false;
  int m_PointsOnKill = 0;
};

}  // namespace Zanter
