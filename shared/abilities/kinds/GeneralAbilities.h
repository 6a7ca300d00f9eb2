#pragma once
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

/// Plays its phase container, and applies effects when it starts and when it stops.
class BasicAbility final : public SingleContainerAbility<BasicAbilityData, BasicAbilityStateMessageData> {
public:
  bool ShouldStopOnDeath() const override { return false; }

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "BasicAbility"); }
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;
  void OnStop() override;
};

/// Plays its phase container until the player gives an input, the container ends, or the owner can no longer pay the
/// start cost.
class ToggleAbility final : public SingleContainerAbility<ToggleAbilityData, ToggleAbilityStateMessageData> {
public:
  enum class State : int32_t { Init, Active, Done, Error, Count };

  RunType GetAbilityRunType() const override { return RunType::Parallel; }
  std::string GetDebugDescription() const override;

private:
  void OnInitialize(const BaseAbilityData& data) override;
  void OnStartRollback() override;
  AbilityStatus OnUpdate(float deltaTime) override;
  State UpdateState();
  bool IsFinished();

  State m_CurrentState = State::Init;  // always Active in state records, from the first tick to the last
};

/// Regenerates stamina or mana. Its state is Standby while the resource is full, Delay after the resource has dropped,
/// then Running.
class ResourceAbility final : public Ability<ResourceAbilityData, ResourceAbilityStateMessageData> {
public:
  using State = ResourceState;

  RunType GetAbilityRunType() const override { return RunType::Parallel; }
  bool ShouldStopOnDeath() const override { return false; }
  std::string GetDebugDescription() const override;

private:
  void OnInitialize(const BaseAbilityData& data) override;
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;

  /// The regenerated attribute. Empty unless the data names stamina or mana.
  GameplayAttribute Resource() const;
  void SignalEmptiness() const;
  State UpdateState(float deltaTime);
  void Regenerate(float deltaTime);
  void LeaveState(State state);

  float m_CurrentValueMax = 0;
};

}  // namespace Zanter
