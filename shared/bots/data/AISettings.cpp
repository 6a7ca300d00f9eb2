#include "shared/bots/data/AISettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void AIAwarenessSettings::AwarenessTimers::Describe(Schema<AwarenessTimers>& schema) {
  using T = AwarenessTimers;
  schema.Fields<&T::m_LineOfSightDecayTime, &T::m_ReliableDecayTime, &T::m_StaleDecayTime, &T::m_WaitingForLOSTime>();
}

void AIAwarenessSettings::Describe(Schema<AIAwarenessSettings>& schema) {
  using T = AIAwarenessSettings;
  schema.Fields<&T::m_SquareDetectionRadius, &T::m_AwarenessUpdateDelay, &T::m_MinimumCommitmentTime,
                &T::m_PawnDetectionTimers, &T::m_HealthPickupsDetectionTimers, &T::m_LOSRaycastCollisionMask,
                &T::m_FOVAngle, &T::m_EyeLevel, &T::m_ChestLevel>();
}

void AINavigationSettings::Describe(Schema<AINavigationSettings>& schema) {
  using T = AINavigationSettings;
  schema.Fields<&T::m_NavCornerReachSqrDistance, &T::m_NavRestartPathSqrDistance,
                &T::m_NavMeshQueryPrecisionSquareDistance, &T::m_HighPrecisionDistance, &T::m_HighPrecisionFactor,
                &T::m_MinSprintDistance, &T::m_MinSprintAngleRad, &T::m_MinSprintStaminaRatio,
                &T::m_MinFallbackDestinationDistance, &T::m_SprintAbilityRequest>();
}

void AISettings::Describe(Schema<AISettings>& schema) {
  using T = AISettings;
  schema
      .Fields<&T::m_EnableBotMode, &T::m_BotsRequestedCount, &T::m_BotsDefaultTeam, &T::m_ResumeBotWarmupRemainingTime,
              &T::m_WalkInput, &T::m_RunInput, &T::m_SprintInput, &T::m_AwarenessSettings, &T::m_NavMeshQueryDelay,
              &T::m_NavigationSettings, &T::m_AvgCapsuleHeight, &T::m_AvgCapsuleRadius, &T::m_CapsuleDistanceToHit,
              &T::m_AvgAttackRange, &T::m_NoCombatTargetFakeDistance, &T::m_OfficialBehaviorDatas,
              &T::m_PriorityRoleAssignment, &T::m_Outfits>();
  schema.Optional<&T::m_NameGenerator>();
}

}  // namespace Zanter
