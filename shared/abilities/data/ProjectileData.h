#pragma once
#include "engine/content/Asset.h"
#include "shared/abilities/data/HitColliderZoneParameters.h"
#include "shared/abilities/data/PawnInteractionFilters.h"
#include "shared/abilities/data/ProjectilePoolID.h"
#include "shared/abilities/data/TelegraphData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

/// An object that a skater throws, shoots or places in the arena. The server simulates it with these parameters, and
/// clients display the replicated state. Units are metres, seconds and degrees.
///
/// Each kind has an enumeration of suitable visuals. Its values are those of NetworkedTemplatePoolID.
class BaseProjectileData : public Asset {
public:
  PawnInteractionFilters m_PawnInteractionFilters = PawnInteractionFilters::Enemies;
  bool m_TriggerContactFeedback = true;  // a pawn that is hit gives feedback

  virtual ProjectilePoolID GetPoolID() const = 0;
  virtual NetworkedTemplatePoolID GetNetworkTemplatePoolId() const = 0;

  static void Describe(Schema<BaseProjectileData>& schema);
};

/// A projectile that flies, falls and bounces until it hits a pawn. It can create another projectile where it ends.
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
  float m_CollisionWithPlayerRadius = 0.1f;  // radius for hits on pawns; the radius for walls is 0
  bool m_UsesGravity = true;
  float m_GravityMultiplier = 1;
  bool m_BouncesOffWalls = false, m_BouncesOffFloors = false;
  float m_BounceSpeedCoefficient = 0.5f;
  float m_InclineToleranceForFloor = 15;  // steeper surfaces count as walls
  float m_Lifetime = 5;
  float m_SpawnOffset = 1;  // in front of the eyes

  // Conditions for creating `m_ProjectileData`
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

/// An area that damages or heals the pawns in it, such as a trap, an explosion or a puddle.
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
  float m_Lifetime = 3;  // seconds after it is armed
  bool m_HasArmingTime = true;
  float m_ArmingTime = 1;
  bool m_HasOutroTime = false;
  float m_OutroTime = 1;
  bool m_SkipOutroOnHit = false;
  bool m_ColliderStayActive = false;  // affects pawns repeatedly while they stay inside, instead of once
  bool m_DeactivateCollisionAfterFirstDetection = true;
  TelegraphData m_TelegraphData;

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::AoEZone; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<AoEZoneProjectileData>& schema);
};

/// A projectile that flies forwards, stops, and returns to its owner.
class BoomerangProjectileData final : public BaseProjectileData, public HitColliderZones {
public:
  enum class ProjectileTemplateType : int32_t { SwordThrow = 3, FirePull = 6 };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::SwordThrow;
  float m_ThrowDistance = 7;
  float m_TimeToHangBeforeReturn = 0;
  float m_AttackSpeed = 5, m_RecallSpeed = 6;
  float m_SpawnOffset = 1.5f;                    // in front of the eyes
  bool m_StopAbilityOnProjectileReturn = false;  // the ability that threw it
  bool m_ChangeStateOnRecall = false;            // turning back puts that ability into its recovery state

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::Boomerang; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<BoomerangProjectileData>& schema);
};

/// An object that stays where it was placed. The collider of its server template blocks skaters and projectiles.
class PlaceableObjectProjectileData final : public BaseProjectileData, public HitColliderZones {
public:
  enum class ProjectileTemplateType : int32_t { RockWall = 4, Warp = 9 };

  ProjectileTemplateType m_TemplateType = ProjectileTemplateType::RockWall;
  float m_Lifetime = 3;
  float m_ActivateCollision = 1;    // time after creation at which its state becomes active; it is solid before
  float m_DeactivateCollision = 1;  // time before the end of its lifetime
  float m_StartOutroTime = 0;       // time before the collision is deactivated

  ProjectilePoolID GetPoolID() const override { return ProjectilePoolID::PlaceableObject; }
  NetworkedTemplatePoolID GetNetworkTemplatePoolId() const override { return NetworkedTemplatePoolID(m_TemplateType); }

  static void Describe(Schema<PlaceableObjectProjectileData>& schema);
};

/// A visual effect at the point that a hitscan attack has hit.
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
