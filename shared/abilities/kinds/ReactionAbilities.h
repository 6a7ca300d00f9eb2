#pragma once
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

class HitReactionAbilityParameters;

/// Plays its phase container, and writes the direction of the hit into the pawn's context. The server computes the
/// direction from the ability's parameters; a client reads it from the server's state.
class HitReactionAbility final
    : public SingleContainerAbility<HitReactionAbilityData, HitReactionAbilityStateMessageData> {
public:
  RunType GetAbilityRunType() const override;
  bool ShouldStopOnDeath() const override { return false; }
  /// Null on a client.
  HitReactionAbilityParameters* HitReactionParameters() const;

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "HitReactionAbility"); }
  void OnStart() override;
  void OnStartRollback() override;
  void OnRollback() override { OnStartRollback(); }
  AbilityStatus OnUpdate(float deltaTime) override;
  void OnStop() override;
};

/// Keeps its phase container active until the ability is stopped: on the server by the respawn ability, on a client by
/// the server.
class DeathAbility final : public SingleContainerAbility<DeathAbilityData, DeathAbilityStateMessageData> {
public:
  bool ShouldStopOnDeath() const override { return false; }
  /// Ends the ability. To be subscribed to the owner's respawn event.
  void OnOwnerRespawned();

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "DeathAbility"); }
};

/// Plays its phase container until the container ends or the player moves. No match creates a pool for this ability, so
/// it can't be started.
class EmoteAbility final : public SingleContainerAbility<EmoteAbilityData, EmoteAbilityStateMesageData> {
public:
  void SetAbilityDone() { m_Status = AbilityStatus::Done; }

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "EmoteAbility"); }
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;
  void OnStop() override;

  AbilityStatus m_Status = AbilityStatus::Running;
};

}  // namespace Zanter
