#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/HitColliderZoneParameters.h"
#include "shared/abilities/data/PawnInteractionFilters.h"
#include "shared/abilities/data/ProjectilePoolID.h"
#include "shared/abilities/data/TelegraphData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// Something that a skater throws, shoots or leaves in the arena. The server simulates it by these values; clients show
/// what it tells them. Metres, seconds and degrees throughout.
///
/// Each kind has an enumeration of the visuals that suit it, with the numbers of their pools.
class BaseProjectileData : public Asset {
public:
  PawnInteractionFilters m_PawnInteractionFilters = PawnInteractionFilters::Enemies;
  bool m_TriggerContactFeedback = true;  // who is touched sees and hears a hit

  virtual ProjectilePoolID GetPoolID() const = 0;
  virtual NetworkedTemplatePoolID GetNetworkTemplatePoolId() const = 0;

  static void Describe(Schema<BaseProjectileData>& schema);
};

/// Flies, falls and bounces until it hits somebody, and may leave another projectile where it ends.
class SimpleProjectileData final : public BaseProjectileData, public HitColliderZones {
public:
  enum class ProjectileTemplateType : int32_t {
    Arrow = 0,
    Flask = 7,
    TrapArrow = 13,
    ExplosiveArrow = 14,
    FlaskCharge1 = 16,
    FlaskCharge2 = 17,
    HealingFlask = 20,
  };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::Arrow;
  float m_Speed = 0;
  float m_CollisionWithPlayerRadius = 0.1f;  // against walls it is a point
  bool m_UsesGravity = true;
  float m_GravityMultiplier = 1;
  bool m_BouncesOffWalls = false, m_BouncesOffFloors = false;
  float m_BounceSpeedCoefficient = 0.5f;
  float m_InclineToleranceForFloor = 15;  // what is steeper is a wall
  float m_Lifetime = 5;
  float m_SpawnOffset = 1;  // ahead of the eyes

  // When and where it leaves `m_ProjectileData`
  bool m_SpawnProjectileOnHit = false;
  bool m_SpawnProjectileOnGroundOnPlayerHit = false;
  bool m_SpawnProjectileOnLifeTimeReached = false;
  bool m_SpawnProjectileOnDelayAfterFirstBounce = false;
  float m_SpawnProjectileAfterBounceDelay = 1;
  Ref<BaseProjectileData> m_ProjectileData;

  bool ProjectileBounces() const { return m_BouncesOffFloors || m_BouncesOffWalls; }
  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::Simple; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<SimpleProjectileData>& schema);
};

/// An area that harms or heals who is in it: a trap, an explosion, a puddle.
class AoEZoneProjectileData final : public BaseProjectileData, public HitColliderZones {
public:
  enum class ProjectileTemplateType : int32_t {
    ArcherTrap = 1,
    HeavyArrowExplosion = 2,
    AcidPuddle = 5,
    FlaskExplosion = 8,
    HealingCircle = 10,
    FlaskExplosionCharge1 = 18,
    FlaskExplosionCharge2 = 19,
  };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::ArcherTrap;
  float m_Radius = 1;
  float m_Lifetime = 3;  // once it is armed
  bool m_HasArmingTime = true;
  float m_ArmingTime = 1;
  bool m_HasOutroTime = false;
  float m_OutroTime = 1;
  bool m_SkipOutroOnHit = false;
  bool m_ColliderStayActive = false;  // touches who stays in it again and again; else everybody once
  bool m_DeactivateCollisionAfterFirstDetection = true;
  TelegraphData m_TelegraphData;

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::AoEZone; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<AoEZoneProjectileData>& schema);
};

/// Flies out, hangs, and returns to its owner.
class BoomerangProjectileData final : public BaseProjectileData, public HitColliderZones {
public:
  enum class ProjectileTemplateType : int32_t { SwordThrow = 3, FirePull = 6 };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::SwordThrow;
  float m_ThrowDistance = 7;
  float m_TimeToHangBeforeReturn = 0;
  float m_AttackSpeed = 5, m_RecallSpeed = 6;
  float m_SpawnOffset = 1.5f;                    // ahead of the eyes
  bool m_StopAbilityOnProjectileReturn = false;  // the one that has thrown it
  bool m_ChangeStateOnRecall = false;            // that ability goes into its recovery when it turns back

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::Boomerang; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<BoomerangProjectileData>& schema);
};

/// Stands where it was put. The collider of its server template stops skaters and shots.
class PlaceableObjectProjectileData final : public BaseProjectileData, public HitColliderZones {
public:
  enum class ProjectileTemplateType : int32_t { RockWall = 4, Warp = 9 };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::RockWall;
  float m_Lifetime = 3;
  float m_ActivateCollision = 1;    // after its beginning
  float m_DeactivateCollision = 1;  // before its end
  float m_StartOutroTime = 0;       // before that

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::PlaceableObject; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<PlaceableObjectProjectileData>& schema);
};

/// Marks where a hitscan shot has ended.
class CosmeticProjectileData final : public BaseProjectileData {
public:
  enum class ProjectileTemplateType : int32_t { WorldHitscanImpact = 12, PlayerHitscanImpact = 15 };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::WorldHitscanImpact;
  float m_Lifetime = 5;

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::Cosmetic; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<CosmeticProjectileData>& schema);
};

}  // namespace Zanter
