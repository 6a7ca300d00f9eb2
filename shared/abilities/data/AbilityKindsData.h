#pragma once
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

class BaseProjectileData;

/// Base class of abilities with a single phase container.
class SingleContainerAbilityData : public BaseAbilityData {
public:
  PhaseDataContainer m_PhaseDataContainer;

  AbilityTags GetAllTags() const final { return m_PhaseDataContainer.GetAllPhasesTags(); }
  static void Describe(Schema<SingleContainerAbilityData>& schema);

private:
  void OnInitialize() final { m_PhaseDataContainers = {&m_PhaseDataContainer}; }
};

/// A general ability, such as a dodge or a respawn. If its container has no duration, it lasts until it is stopped.
class BasicAbilityData final : public SingleContainerAbilityData {
public:
  GameplayEffectList m_StartEffectData, m_StopEffectData;  // effects on the owner
  bool m_StopAbilityOnMoveInput = false, m_StopAbilityIfPositiveHealth = false;

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Basic; }
  static void Describe(Schema<BasicAbilityData>& schema);
};

/// An ability that runs in parallel to others until its next input, such as a block.
class ToggleAbilityData final : public SingleContainerAbilityData {
public:
  ToggleAbilityData() { m_PhaseDataContainer.m_HasInfiniteDuration = true; }
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Toggle; }
};

/// A hard reaction interrupts the pawn's current ability, a soft one runs in parallel.
enum class HitReactionType : int32_t { Hard, Soft };

class HitReactionAbilityData final : public SingleContainerAbilityData {
public:
  HitReactionType m_HitReactionType = HitReactionType::Hard;
  bool m_PulledByProjectile = false;   // the pawn is pulled along by a returning projectile (a boomerang)
  float m_PostProjectileLifetime = 0;  // seconds that the reaction lasts after that projectile has ended

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::HitReaction; }
  static void Describe(Schema<HitReactionAbilityData>& schema);
};

class DeathAbilityData final : public SingleContainerAbilityData {
public:
  std::vector<AbilityPoolID> m_IgnoredCancelledAbilities{AbilityPoolID::Death};

  DeathAbilityData() { m_PhaseDataContainer.m_HasInfiniteDuration = true; }
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Death; }
  static void Describe(Schema<DeathAbilityData>& schema);
};

// These two have neither a pool nor a state in network messages, so they can't be started in a match.
class JumpAbilityData final : public SingleContainerAbilityData {
public:
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Invalid; }
};
class EmoteAbilityData final : public SingleContainerAbilityData {
public:
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Invalid; }
};

/// Regenerates stamina or mana. It runs during the whole match, also while its owner is dead.
class ResourceAbilityData final : public BaseAbilityData {
public:
  RuntimeGameplayAttributeType m_AttributeType = RuntimeGameplayAttributeType::None;
  AbilityTags m_RegenBlockByTags = AbilityTags::None;
  float m_RegenDelay = 2;   // seconds after the resource was last reduced
  float m_TickRate = 0.2f;  // seconds between two regeneration steps
  GameplayEffectList m_RegenResource;
  FeedbackTableIdentifier m_EmptyFeedbackIdentifierStart = FeedbackTableIdentifier::None;
  FeedbackTableIdentifier m_EmptyFeedbackIdentifierStop = FeedbackTableIdentifier::None;

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Resource; }
  AbilityTags GetAllTags() const override { return AbilityTags::None; }
  static void Describe(Schema<ResourceAbilityData>& schema);

private:
  void OnInitialize() override {}
};

class SprintAbilityData final : public BaseAbilityData {
public:
  PhaseDataContainer m_SprintStartPhaseDataContainer;
  PhaseDataContainer m_SprintingPhaseDataContainer{.m_HasInfiniteDuration = true};
  PhaseDataContainer m_SprintEndPhaseDataContainer;
  /// Cost of sprinting. Only the server applies it. A client receives its new attributes only with a rollback, and may
  /// therefore start abilities that the pawn can no longer afford.
  GameplayEffectList m_Resource;
  float m_TickRate = 0.2f;  // seconds between two payments

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Sprint; }
  AbilityTags GetAllTags() const override { return m_SprintingPhaseDataContainer.GetAllPhasesTags(); }
  static void Describe(Schema<SprintAbilityData>& schema);

private:
  void OnInitialize() override;
};

class TeleportAbilityData final : public BaseAbilityData {
public:
  PhaseDataContainer m_AimingPhaseDataContainer{.m_HasInfiniteDuration = true};
  PhaseDataContainer m_ExecutePhaseDataContainer, m_RecoveryPhaseDataContainer;
  GameplayEffectList m_StartEffectData, m_StopEffectData;  // effects on the owner
  float m_MaximumDistance = 10;                            // metres
  Ref<BaseProjectileData> m_ProjectileData;                // created by the server at the destination
  NetworkedTemplatePoolID m_AimableObjectID = NetworkedTemplatePoolID::Invalid;  // marker that shows the destination
  bool m_UseCoolDownWhenNoValidPosition = false;

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Teleport; }
  AbilityTags GetAllTags() const override;
  static void Describe(Schema<TeleportAbilityData>& schema);

private:
  void OnInitialize() override;
};

}  // namespace Zanter
