#include "shared/abilities/data/ProjectileData.h"

#include "engine/type/Schema.h"

namespace Zanter {

void BaseProjectileData::Describe(Schema<BaseProjectileData>& schema) {
  schema.Fields<&BaseProjectileData::m_PawnInteractionFilters, &BaseProjectileData::m_TriggerContactFeedback>();
}

void SimpleProjectileData::Describe(Schema<SimpleProjectileData>& schema) {
  using T = SimpleProjectileData;
  schema.Fields<&T::m_TemplateType, &T::m_Speed, &T::m_CollisionWithPlayerRadius, &T::m_UsesGravity,
                &T::m_GravityMultiplier, &T::m_BouncesOffWalls, &T::m_BouncesOffFloors, &T::m_BounceSpeedCoefficient,
                &T::m_InclineToleranceForFloor, &T::m_Lifetime, &T::m_SpawnOffset, &T::m_DefaultHitColliderParameters,
                &T::m_OverrideHitColliderParameters, &T::m_SpawnProjectileOnHit,
                &T::m_SpawnProjectileOnGroundOnPlayerHit, &T::m_SpawnProjectileOnLifeTimeReached,
                &T::m_SpawnProjectileOnDelayAfterFirstBounce, &T::m_SpawnProjectileAfterBounceDelay>();
  schema.Optional<&T::m_ProjectileData>();
}

void AoEZoneProjectileData::Describe(Schema<AoEZoneProjectileData>& schema) {
  using T = AoEZoneProjectileData;
  schema.Fields<&T::m_TemplateType, &T::m_Radius, &T::m_Lifetime, &T::m_HasArmingTime, &T::m_ArmingTime,
                &T::m_HasOutroTime, &T::m_OutroTime, &T::m_SkipOutroOnHit, &T::m_ColliderStayActive,
                &T::m_DeactivateCollisionAfterFirstDetection, &T::m_TelegraphData, &T::m_DefaultHitColliderParameters,
                &T::m_OverrideHitColliderParameters>();
}

void BoomerangProjectileData::Describe(Schema<BoomerangProjectileData>& schema) {
  using T = BoomerangProjectileData;
  schema.Fields<&T::m_TemplateType, &T::m_ThrowDistance, &T::m_TimeToHangBeforeReturn, &T::m_AttackSpeed,
                &T::m_RecallSpeed, &T::m_SpawnOffset, &T::m_StopAbilityOnProjectileReturn, &T::m_ChangeStateOnRecall,
                &T::m_DefaultHitColliderParameters, &T::m_OverrideHitColliderParameters>();
}

void PlaceableObjectProjectileData::Describe(Schema<PlaceableObjectProjectileData>& schema) {
  using T = PlaceableObjectProjectileData;
  schema.Fields<&T::m_TemplateType, &T::m_Lifetime, &T::m_ActivateCollision, &T::m_DeactivateCollision,
                &T::m_StartOutroTime, &T::m_DefaultHitColliderParameters, &T::m_OverrideHitColliderParameters>();
}

void CosmeticProjectileData::Describe(Schema<CosmeticProjectileData>& schema) {
  schema.Fields<&CosmeticProjectileData::m_TemplateType, &CosmeticProjectileData::m_Lifetime>();
}

}  // namespace Zanter
