#pragma once
#include "shared/match/arena/NetworkedMapIngredient.h"
#include "shared/netcode/messages/match/TriggerZoneMessageData.h"

#include <limits>
#include <optional>

namespace Zanter {

class BaseAbilityData;

/// An area where something happens to who enters it. The server decides, and switches it on and off.
class TriggerZone : public NetworkedMapIngredient<TriggerZoneMessageData> {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::TriggerZone; }
  /// What the server starts on who enters. May be none.
  Ref<BaseAbilityData> ZoneAbility() const { return m_ZoneAbility; }
  static void Describe(Schema<TriggerZone>& schema);

  /// Whether it still is as the scene has it. The server hasn't switched it yet.
  bool IsAsBuilt() const { return m_isAsBuilt; }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnSwitched(bool isActivated) override;

  bool m_EnabledAtStart = true;
  // For the server: what happens to who enters, and whether it happens again
  Ref<BaseAbilityData> m_ZoneAbility;
  bool m_IsTriggeringRepeatable = true;
  bool m_isAsBuilt = true;
};

/// A thing to be taken, which comes back after a while.
class Pickable : public TriggerZone {
public:
  /// Seconds from being taken to coming back. Without a cooldown it never does.
  float Cooldown() const { return m_HasCoolDown ? m_CooldownTime : std::numeric_limits<float>::infinity(); }
  static void Describe(Schema<Pickable>& schema);

private:
  // For the server
  bool m_HasCoolDown = true;
  float m_CooldownTime = 10;  // seconds
};

class HealthPickup : public Pickable {
public:
  GameModeItemType TargetType() const override { return Pickable::TargetType() | GameModeItemType::HealthPickup; }
};

}  // namespace Zanter
