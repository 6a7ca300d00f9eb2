#pragma once
#include "engine/content/Asset.h"
#include "engine/object/LayerMask.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/customization/PlayerCustom.h"
#include "shared/pawn/data/PawnDescriptor.h"

#include <span>
#include <vector>

namespace Zanter {

class BehaviorData;
class NameGenerator;

/// What bots perceive, and how long they remember it. Times are in seconds.
class AIAwarenessSettings : public Asset {
public:
  struct AwarenessTimers {
    float m_LineOfSightDecayTime = 3, m_ReliableDecayTime = 8, m_StaleDecayTime = 10, m_WaitingForLOSTime = 15;
    static void Describe(Schema<AwarenessTimers>& schema);
  };

  float m_SquareDetectionRadius = 900;
  float m_AwarenessUpdateDelay = 1;
  float m_MinimumCommitmentTime = 5;  // minimum time for which a bot stays with one target
  AwarenessTimers m_PawnDetectionTimers, m_HealthPickupsDetectionTimers;
  LayerMask m_LOSRaycastCollisionMask{};          // layers that block the view
  float m_FOVAngle = 180;                         // degrees
  float m_EyeLevel = 0.9f, m_ChestLevel = 0.75f;  // fractions of a pawn's height

  static void Describe(Schema<AIAwarenessSettings>& schema);
};

/// How bots follow a path. Distances are in metres, or square metres for names with "Sqr" or "Square".
class AINavigationSettings : public Asset {
public:
  float m_NavCornerReachSqrDistance = 1, m_NavRestartPathSqrDistance = 4, m_NavMeshQueryPrecisionSquareDistance = 1;
  float m_HighPrecisionDistance = 7, m_HighPrecisionFactor = 0.4f;
  // A bot sprints only if the path ahead is long and straight enough, and if it has this share of its stamina.
  float m_MinSprintDistance = 7, m_MinSprintAngleRad = 0.34906584f, m_MinSprintStaminaRatio = 0.3f;
  float m_MinFallbackDestinationDistance = 10;
  AbilityLaunchEntryRequest m_SprintAbilityRequest;

  static void Describe(Schema<AINavigationSettings>& schema);
};

/// Settings common to all bots.
class AISettings : public Asset {
public:
  bool m_EnableBotMode = false;
  int32_t m_BotsRequestedCount = 0;
  uint8_t m_BotsDefaultTeam = 0;
  float m_ResumeBotWarmupRemainingTime = 3;                        // seconds
  float m_WalkInput = 0.4f, m_RunInput = 0.7f, m_SprintInput = 1;  // how far the stick is pushed
  Ref<AIAwarenessSettings> m_AwarenessSettings;
  float m_NavMeshQueryDelay = 1;  // seconds
  Ref<AINavigationSettings> m_NavigationSettings;
  float m_AvgCapsuleHeight = 3, m_AvgCapsuleRadius = 1.2f, m_CapsuleDistanceToHit = 1.5f, m_AvgAttackRange = 1.1f;
  float m_NoCombatTargetFakeDistance = 10000;
  std::vector<Ref<BehaviorData>> m_OfficialBehaviorDatas;  // the first suitable one is used
  Ref<NameGenerator> m_NameGenerator;
  std::vector<PlayerCustom> m_Outfits;  // outfits of bots on the screens after a match, assigned in rotation

  /// Roles that a team's bots fill first, in this order.
  std::span<const TeamRole> PriorityRoleAssignment() const { return m_PriorityRoleAssignment; }
  void SetPriorityRoleAssignment(std::vector<TeamRole> roles) { m_PriorityRoleAssignment = std::move(roles); }

  static void Describe(Schema<AISettings>& schema);

private:
  std::vector<TeamRole> m_PriorityRoleAssignment;
};

}  // namespace Zanter
