#pragma once
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/data/HitColliderZoneParameters.h"
#include "shared/abilities/data/PawnInteractionFilters.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

class BaseProjectileData;

/// Base class of attacks. Defines which pawns can be hit, and the results of a hit.
class AttackAbilityData : public BaseAbilityData, public HitColliderZones {
public:
  PawnInteractionFilters m_PawnInteractionFilters = PawnInteractionFilters::Enemies;

  static void Describe(Schema<AttackAbilityData>& schema);
};

/// A melee attack, defined by a line on the swipe pad.
class SimpleAttackAbilityData final : public AttackAbilityData {
public:
  Vec2 m_StartPoint, m_EndPoint;    // from -1 to 1, with y pointing up
  bool m_UseLoopContainer = false;  // the weapon is held up until the next input
  PhaseDataContainer m_StartupPhaseDataContainer;
  PhaseDataContainer m_LoopPhaseDataContainer{.m_HasInfiniteDuration = true};
  PhaseDataContainer m_PhaseDataContainer;  // the actual attack

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::SimpleAttack; }
  AbilityTags GetAllTags() const override;
  static void Describe(Schema<SimpleAttackAbilityData>& schema);

private:
  void OnInitialize() override;
};

enum class RangedAttackType : int32_t { Tap, HoldAndRelease, AutoFire, ShootTrail };

struct RangedAttackChargeLevelData {
  Ref<BaseProjectileData> m_ProjectileData;  // null to use that of the attack
  float m_ChargeTimeToNextLevel = 0;         // seconds
  GameplayEffectList m_ChargeLevelCost;      // paid on reaching this level
  GameplayEffectList m_OnFireEffects;        // effects on the owner, applied by the server
  bool m_OverridePhaseDataContainer = false;
  PhaseDataContainer m_PhaseDataContainerOverride{.m_HasInfiniteDuration = true};  // used while aiming at this level

  static void Describe(Schema<RangedAttackChargeLevelData>& schema);
};

/// A ranged attack. Clients only play its phase containers; the server creates and moves the projectiles.
class RangedAttackAbilityData final : public AttackAbilityData {
public:
  enum class ShotType : int32_t { ProjectileTemplate, Hitscan };
  enum class SpawningPositionFrom : int32_t { Root, GroundOffset, PrevizObject };

  RangedAttackType m_RangedAttackType = RangedAttackType::Tap;
  float m_DistanceBetweenSpawn = 1;  // metres between two projectiles of a trail
  GameplayEffectList m_CostOnFire;   // checked by client and server, but paid only on the server

  bool m_HasStartup = true;
  PhaseDataContainer m_StartupPhaseDataContainer;
  PhaseDataContainer m_AimingPhaseDataContainer{.m_HasInfiniteDuration = true};
  PhaseDataContainer m_ShootPhaseDataContainer;
  PhaseDataContainer m_LoopingShootPhaseDataContainer;  // one cycle of automatic fire
  PhaseDataContainer m_RecoveryPhaseDataContainer;
  float m_RecoveryExtensionTime = 0;  // seconds

  ShotType m_ProjectileType = ShotType::ProjectileTemplate;
  Ref<BaseProjectileData> m_ProjectileData;

  float m_HitscanRange = 200;  // metres
  bool m_OverrideHitscanColliderScalingMultiplier = false;
  float m_HitscanColliderScalingMultiplier = 1;  // scales the hit volumes of the targets
  Ref<BaseProjectileData> m_HitscanWorldImpactProjectileData, m_HitscanPlayerImpactProjectileData;
  NetworkedTemplatePoolID m_HitscanVisualTemplatePoolId = NetworkedTemplatePoolID::Invalid;
  float m_HitscanVisualTemplateSpeed = 15;  // m/s

  bool m_UseChargeLevels = false;
  std::vector<RangedAttackChargeLevelData> m_ChargeLevels;

  SpawningPositionFrom m_SpawningFrom = SpawningPositionFrom::Root;
  float m_SpawnOffset = 0;                                                      // metres in front of the pawn
  NetworkedTemplatePoolID m_PrevizObjectID = NetworkedTemplatePoolID::Invalid;  // marker that shows the target position
  float m_PrevizMaxDistance = 10;

  bool IsHitscan() const { return m_ProjectileType == ShotType::Hitscan; }
  bool HasAimMarker() const { return m_SpawningFrom == SpawningPositionFrom::PrevizObject; }
  /// Returns null if there is no such level.
  const RangedAttackChargeLevelData* GetChargeLevel(uint32_t level) const {
    return level < m_ChargeLevels.size() ? &m_ChargeLevels[level] : nullptr;
  }

  AbilityPoolID GetPoolID() const override { return AbilityPoolID::RangedAttack; }
  AbilityTags GetAllTags() const override;
  static void Describe(Schema<RangedAttackAbilityData>& schema);

private:
  void OnInitialize() override;
};

}  // namespace Zanter
