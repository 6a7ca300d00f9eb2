#pragma once
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

class BaseProjectileData;

/// Base of the kinds that play one container from start to stop.
class SingleContainerAbilityData : public BaseAbilityData {
public:
  PhaseDataContainer m_PhaseDataContainer;

  AbilityTags GetAllTags() const final { return m_PhaseDataContainer.GetAllPhasesTags(); }
  static void Describe(Schema<SingleContainerAbilityData>& schema);

private:
  void OnInitialize() final { m_PhaseDataContainers = {&m_PhaseDataContainer}; }
};

/// A dodge or a respawn. A container without duration lasts until something else ends it.
class BasicAbilityData final : public SingleContainerAbilityData {
public:
  GameplayEffectList m_StartEffectData, m_StopEffectData;  // on the owner
  bool m_StopAbilityOnMoveInput = false, m_StopAbilityIfPositiveHealth = false;

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Basic; }
  static void Describe(Schema<BasicAbilityData>& schema);
};

/// Runs beside other abilities until its next input, such as a block.
class ToggleAbilityData final : public SingleContainerAbilityData {
public:
  ToggleAbilityData() { m_PhaseDataContainer.m_HasInfiniteDuration = true; }
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Toggle; }
};

/// A hard reaction interrupts what the pawn is doing, a soft one runs beside it.
enum class HitReactionType : int32_t { Hard, Soft };

class HitReactionAbilityData final : public SingleContainerAbilityData {
public:
  HitReactionType m_HitReactionType = HitReactionType::Hard;
  bool m_PulledByProjectile = false;
  float m_PostProjectileLifetime = 0;  // seconds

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

// These two have no pool and no state on the wire, so no match can start them.
class JumpAbilityData final : public SingleContainerAbilityData {
public:
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Invalid; }
};
class EmoteAbilityData final : public SingleContainerAbilityData {
public:
  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Invalid; }
};

/// Regenerates stamina or mana, for as long as its owner lives.
class ResourceAbilityData final : public BaseAbilityData {
public:
  RuntimeGameplayAttributeType m_AttributeType = RuntimeGameplayAttributeType::None;
  AbilityTags m_RegenBlockByTags = AbilityTags::None;
  float m_RegenDelay = 2;   // seconds after the resource last dropped
  float m_TickRate = 0.2f;  // seconds between two regenerations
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
  /// Only the server pays it, and a client learns its attributes in rollbacks: so it mispredicts what it can afford.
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
  GameplayEffectList m_StartEffectData, m_StopEffectData;  // on the owner
  float m_MaximumDistance = 10;                            // metres
  Ref<BaseProjectileData> m_ProjectileData;                // what the server leaves at the destination
  NetworkedTemplatePoolID m_AimableObjectID = NetworkedTemplatePoolID::Invalid;  // marks the destination
  bool m_UseCoolDownWhenNoValidPosition = false;

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::Teleport; }
  AbilityTags GetAllTags() const override;
  static void Describe(Schema<TeleportAbilityData>& schema);

private:
  void OnInitialize() override;
};

}  // namespace Zanter
