// Reflection data and containers of all kinds of abilities.
#include "engine/canvas/drawing/Sprite.h"
#include "engine/type/Schema.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/data/ProjectileData.h"

#include <algorithm>

namespace Zanter {

int32_t BaseAbilityData::IndexOf(const PhaseDataContainer& container) const {
  const auto found = std::ranges::find(m_PhaseDataContainers, &container);
  return found == m_PhaseDataContainers.end() ? -1 : int32_t(found - m_PhaseDataContainers.begin());
}

void BaseAbilityData::Describe(Schema<BaseAbilityData>& schema) {
  using T = BaseAbilityData;
  schema.Fields<&T::m_ActivationRequiredTags, &T::m_ActivationBlockedTags, &T::m_LockedAbilityTags, &T::m_AIMetaData,
                &T::m_CostAtStart, &T::m_HasCooldown, &T::m_CoolDownDuration, &T::m_HasCooldownOnStart,
                &T::m_StartCooldownOnStop, &T::m_IsAimable>();
  schema.Optional<&T::m_AbilityUp, &T::m_AbilityPressed, &T::m_AbilityCooldown, &T::m_AbilityUnavailable>();
}

// Abilities with a single container

void SingleContainerAbilityData::Describe(Schema<SingleContainerAbilityData>& schema) {
  schema.Fields<&SingleContainerAbilityData::m_PhaseDataContainer>();
}

void BasicAbilityData::Describe(Schema<BasicAbilityData>& schema) {
  using T = BasicAbilityData;
  schema.Fields<&T::m_StartEffectData, &T::m_StopEffectData, &T::m_StopAbilityOnMoveInput,
                &T::m_StopAbilityIfPositiveHealth>();
}

void HitReactionAbilityData::Describe(Schema<HitReactionAbilityData>& schema) {
  using T = HitReactionAbilityData;
  schema.Fields<&T::m_HitReactionType, &T::m_PulledByProjectile, &T::m_PostProjectileLifetime>();
}

void DeathAbilityData::Describe(Schema<DeathAbilityData>& schema) {
  schema.Fields<&DeathAbilityData::m_IgnoredCancelledAbilities>();
}

// Resources and movement

void ResourceAbilityData::Describe(Schema<ResourceAbilityData>& schema) {
  using T = ResourceAbilityData;
  schema.Fields<&T::m_AttributeType, &T::m_RegenBlockByTags, &T::m_RegenDelay, &T::m_TickRate, &T::m_RegenResource,
                &T::m_EmptyFeedbackIdentifierStart, &T::m_EmptyFeedbackIdentifierStop>();
}

void SprintAbilityData::OnInitialize() {
  m_PhaseDataContainers = {&m_SprintStartPhaseDataContainer, &m_SprintingPhaseDataContainer,
                           &m_SprintEndPhaseDataContainer};
}

void SprintAbilityData::Describe(Schema<SprintAbilityData>& schema) {
  using T = SprintAbilityData;
  schema.Fields<&T::m_SprintStartPhaseDataContainer, &T::m_SprintingPhaseDataContainer,
                &T::m_SprintEndPhaseDataContainer, &T::m_Resource, &T::m_TickRate>();
}

void TeleportAbilityData::OnInitialize() {
  m_PhaseDataContainers = {&m_AimingPhaseDataContainer, &m_ExecutePhaseDataContainer, &m_RecoveryPhaseDataContainer};
}

AbilityTags TeleportAbilityData::GetAllTags() const {
  return m_AimingPhaseDataContainer.GetAllPhasesTags() | m_ExecutePhaseDataContainer.GetAllPhasesTags() |
         m_RecoveryPhaseDataContainer.GetAllPhasesTags();
}

void TeleportAbilityData::Describe(Schema<TeleportAbilityData>& schema) {
  using T = TeleportAbilityData;
  schema.Fields<&T::m_AimingPhaseDataContainer, &T::m_ExecutePhaseDataContainer, &T::m_RecoveryPhaseDataContainer,
                &T::m_StartEffectData, &T::m_StopEffectData, &T::m_MaximumDistance, &T::m_AimableObjectID,
                &T::m_UseCoolDownWhenNoValidPosition>();
  schema.Optional<&T::m_ProjectileData>();
}

// Attacks

void AttackAbilityData::Describe(Schema<AttackAbilityData>& schema) {
  using T = AttackAbilityData;
  schema
      .Fields<&T::m_PawnInteractionFilters, &T::m_DefaultHitColliderParameters, &T::m_OverrideHitColliderParameters>();
}

void SimpleAttackAbilityData::OnInitialize() {
  m_PhaseDataContainers = {&m_StartupPhaseDataContainer, &m_LoopPhaseDataContainer, &m_PhaseDataContainer};
}

AbilityTags SimpleAttackAbilityData::GetAllTags() const {
  const AbilityTags swing = m_PhaseDataContainer.GetAllPhasesTags();
  if (!m_UseLoopContainer) return swing;
  return swing | m_LoopPhaseDataContainer.GetAllPhasesTags() | m_StartupPhaseDataContainer.GetAllPhasesTags();
}

void SimpleAttackAbilityData::Describe(Schema<SimpleAttackAbilityData>& schema) {
  using T = SimpleAttackAbilityData;
  schema.Fields<&T::m_StartPoint, &T::m_EndPoint, &T::m_UseLoopContainer, &T::m_StartupPhaseDataContainer,
                &T::m_LoopPhaseDataContainer, &T::m_PhaseDataContainer>();
}

void RangedAttackChargeLevelData::Describe(Schema<RangedAttackChargeLevelData>& schema) {
  using T = RangedAttackChargeLevelData;
  schema.Fields<&T::m_ChargeTimeToNextLevel, &T::m_ChargeLevelCost, &T::m_OnFireEffects,
                &T::m_OverridePhaseDataContainer, &T::m_PhaseDataContainerOverride>();
  schema.Optional<&T::m_ProjectileData>();
}

void RangedAttackAbilityData::OnInitialize() {
  m_PhaseDataContainers = {&m_StartupPhaseDataContainer, &m_AimingPhaseDataContainer, &m_ShootPhaseDataContainer,
                           &m_LoopingShootPhaseDataContainer, &m_RecoveryPhaseDataContainer};
  if (!m_UseChargeLevels) return;
  for (const RangedAttackChargeLevelData& level : m_ChargeLevels) {
    if (level.m_OverridePhaseDataContainer) m_PhaseDataContainers.push_back(&level.m_PhaseDataContainerOverride);
  }
}

AbilityTags RangedAttackAbilityData::GetAllTags() const {
  AbilityTags tags = m_ShootPhaseDataContainer.GetAllPhasesTags() | m_RecoveryPhaseDataContainer.GetAllPhasesTags();
  if (m_HasStartup) tags |= m_StartupPhaseDataContainer.GetAllPhasesTags();
  if (m_RangedAttackType == RangedAttackType::AutoFire) tags |= m_LoopingShootPhaseDataContainer.GetAllPhasesTags();
  if (m_RangedAttackType == RangedAttackType::HoldAndRelease) tags |= m_AimingPhaseDataContainer.GetAllPhasesTags();
  return tags;
}

void RangedAttackAbilityData::Describe(Schema<RangedAttackAbilityData>& schema) {
  using T = RangedAttackAbilityData;
  schema.Fields<&T::m_RangedAttackType, &T::m_DistanceBetweenSpawn, &T::m_CostOnFire, &T::m_HasStartup,
                &T::m_StartupPhaseDataContainer, &T::m_AimingPhaseDataContainer, &T::m_ShootPhaseDataContainer,
                &T::m_LoopingShootPhaseDataContainer, &T::m_RecoveryPhaseDataContainer, &T::m_RecoveryExtensionTime,
                &T::m_ProjectileType, &T::m_HitscanRange, &T::m_OverrideHitscanColliderScalingMultiplier,
                &T::m_HitscanColliderScalingMultiplier, &T::m_HitscanVisualTemplatePoolId,
                &T::m_HitscanVisualTemplateSpeed, &T::m_UseChargeLevels, &T::m_ChargeLevels, &T::m_SpawningFrom,
                &T::m_SpawnOffset, &T::m_PrevizObjectID, &T::m_PrevizMaxDistance>();
  schema.Optional<&T::m_ProjectileData, &T::m_HitscanWorldImpactProjectileData,
                  &T::m_HitscanPlayerImpactProjectileData>();
}

}  // namespace Zanter
