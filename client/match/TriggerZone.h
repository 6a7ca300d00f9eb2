#pragma once
#include "client/match/NetworkedMapIngredient.h"
#include "client/netcode/messages/TriggerZoneMessageData.h"

namespace Zanter {

/// An area where something happens to who enters it. The server decides, and switches it on and off.
class TriggerZone : public NetworkedMapIngredient<TriggerZoneMessageData> {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::TriggerZone; }
  void Activate() override;
  void Deactivate() override;
  static void Describe(Schema<TriggerZone>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  bool m_EnabledAtStart = true;
  bool m_IsTriggeringRepeatable = true;  // for the server
};

/// A thing to be taken, which comes back after a while.
class Pickable : public TriggerZone {
public:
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
