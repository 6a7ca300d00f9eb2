#pragma once
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

/// Plays its container, with effects at its start and its stop.
class BasicAbility final : public SingleContainerAbility<BasicAbilityData, BasicAbilityStateMessageData> {
public:
  bool ShouldStopOnDeath() const override { return false; }

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "BasicAbility"); }
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;
  void OnStop() override;
};

/// Plays its container until an input, the container's end, or until its owner can no longer pay its start cost.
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

  State m_CurrentState = State::Init;  // Active in every record, as it is that from its first tick to its last
};

/// Regenerates stamina or mana: Standby while it is full, Delay after it has dropped, then Running.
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

  /// An empty one unless the data names stamina or mana.
  GameplayAttribute Resource() const;
  void SignalEmptiness() const;
  State UpdateState(float deltaTime);
  void Regenerate(float deltaTime);
  void LeaveState(State state);

  float m_CurrentValueMax = 0;
};

}  // namespace Zanter
