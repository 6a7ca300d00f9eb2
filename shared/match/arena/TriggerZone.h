#pragma once
#include "shared/match/arena/NetworkedMapIngredient.h"
#include "shared/netcode/messages/match/TriggerZoneMessageData.h"

#include <limits>
#include <optional>

namespace Zanter {

class BaseAbilityData;

/// An area that affects pawns that enter it. The server applies the effect, and activates and deactivates the zone.
class TriggerZone : public NetworkedMapIngredient<TriggerZoneMessageData> {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::TriggerZone; }
  /// Ability that the server starts on a pawn that enters. May be null.
  Ref<BaseAbilityData> ZoneAbility() const { return m_ZoneAbility; }
  static void Describe(Schema<TriggerZone>& schema);

  /// Returns true until the first state from the server has been applied.
  bool IsInInitialState() const { return m_isInInitialState; }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnSwitched(bool isActivated) override;

  bool m_EnabledAtStart = true;
  // Used by the server only: the ability for pawns that enter, and whether it can be triggered more than once.
  Ref<BaseAbilityData> m_ZoneAbility;
  bool m_IsTriggeringRepeatable = true;
  bool m_isInInitialState = true;
};

/// An item that a pawn picks up, and that reappears after some time.
class Pickable : public TriggerZone {
public:
  /// Seconds until the item reappears after it was picked up. Infinite if it has no cooldown, as it never reappears
  /// then.
  float Cooldown() const { return m_HasCoolDown ? m_CooldownTime : std::numeric_limits<float>::infinity(); }
  static void Describe(Schema<Pickable>& schema);

private:
  // Used by the server only.
  bool m_HasCoolDown = true;
  float m_CooldownTime = 10;  // seconds
};

class HealthPickup : public Pickable {
public:
  GameModeItemType TargetType() const override { return Pickable::TargetType() | GameModeItemType::HealthPickup; }
};

}  // namespace Zanter
