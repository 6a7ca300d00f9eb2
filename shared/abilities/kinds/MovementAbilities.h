#pragma once
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/kinds/AbilityVisual.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

/// Makes the pawn sprint. States: Init, SprintStart, Sprinting (until an input), SprintEnd, Done. The ability enters
/// its first phase container in its first update, so its tags are set one tick later than those of other abilities.
class SprintAbility final : public Ability<SprintAbilityData, SprintAbilityStateMessageData> {
public:
  using State = SprintState;
  std::string GetDebugDescription() const override;

private:
  void OnInitialize(const BaseAbilityData& data) override;
  AbilityStatus OnUpdate(float deltaTime) override;

  State NextState();
  void EnterState(State state);
  void Drain(float deltaTime);

  float m_CurrentTickRate = 0;  // seconds until the server drains the resource again
};

/// Teleports the pawn to an aimed position. States: None, Aiming (until an input), Execute, Recovery, Done. A client
/// only places the marker. The server moves the pawn, and the client's pawn follows by a rollback.
class TeleportAbility final : public Ability<TeleportAbilityData, TeleportAbilityStateMessageData> {
public:
  using State = TeleportState;

private:
  const PhaseDataContainer& GetDefaultPhaseDataContainer() const override;
  void OnInitialize(const BaseAbilityData& data) override;
  void OnReset() override;
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;
  void OnStop() override;

  State NextState();
  void EnterState(State state);
  void Aim();
  void Execute();

  AbilityVisual m_Marker;
  std::optional<Vec3> m_TeleportPosition;  // null until ground was found, and while there is no room in front of a door
};

/// Plays its phase container. No match creates a pool for this ability, so it can't be started.
class JumpAbility final : public SingleContainerAbility<JumpAbilityData, JumpAbilityStateMessageData> {
private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "JumpAbility"); }
  void OnStart() override;
  AbilityStatus OnUpdate(float) override { return DoneIf(IsTimeOver()); }
  void OnStop() override;
};

}  // namespace Zanter
