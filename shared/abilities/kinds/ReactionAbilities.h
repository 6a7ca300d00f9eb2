#pragma once
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

class HitReactionAbilityParameters;

/// Plays its container, and tells the pawn's context where the hit came from. The server knows that from its
/// parameters; a client starts it from the server's state, which holds the direction.
class HitReactionAbility final
    : public SingleContainerAbility<HitReactionAbilityData, HitReactionAbilityStateMessageData> {
public:
  RunType GetAbilityRunType() const override;
  bool ShouldStopOnDeath() const override { return false; }
  /// None on a client.
  HitReactionAbilityParameters* HitReactionParameters() const;

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "HitReactionAbility"); }
  void OnStart() override;
  void OnStartRollback() override;
  void OnRollback() override { OnStartRollback(); }
  AbilityStatus OnUpdate(float) override { return DoneIf(IsTimeOver()); }
  void OnStop() override;
};

/// Holds its container until it is stopped: by the respawn's ability on the server, and by the server on a client.
class DeathAbility final : public SingleContainerAbility<DeathAbilityData, DeathAbilityStateMessageData> {
public:
  bool ShouldStopOnDeath() const override { return false; }
  /// For who subscribes it to its owner's respawn.
  void OnOwnerRespawned();

private:
  void OnInitialize(const BaseAbilityData& data) override { TakeData(data, "DeathAbility"); }
};

/// Plays its container until that ends or the player moves. No match has a pool for it.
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
