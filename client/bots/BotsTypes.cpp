/*
 * Registers the classes for computer players with the type table, in three groups: settings and
 * data, tactic scorings, and the parts of behaviour trees. All share one module name. A new class
 * goes into its group and needs its header included above.
 */
#include "client/ClientTypes.h"
#include "client/bots/data/AISettings.h"
#include "client/bots/data/BehaviorData.h"
#include "client/bots/data/BotAttributes.h"
#include "client/bots/data/BotDescriptor.h"
#include "client/bots/data/NameGenerator.h"
#include "client/bots/navigation/NavigationEstimationAnchor.h"
#include "client/bots/patrol/AIPatrolMapData.h"
#include "client/bots/tactics/AwarenessScorings.h"
#include "client/bots/tactics/MatchScorings.h"
#include "client/bots/tactics/TacticData.h"
#include "client/bots/tactics/TacticScoring.h"
#include "client/bots/tree/AIBehaviorTree.h"
#include "client/bots/tree/BotActions.h"
#include "client/bots/tree/BotConditions.h"
#include "client/bots/tree/MapTasks.h"
#include "client/bots/tree/WeightedRandomSelector.h"
#include "engine/type/Types.h"

namespace Zanter {

// Within a group the names follow character codes, where capitals come before small letters:
// AIBehaviorTree stands before AbilityFailureCondition, and LKPMonitorTask before
// LaunchAbilityTask.
void AddBotsTypes(Engine::Types& types) {
  types.Module("Bots");
  types.Add<AIAwarenessSettings>();
  types.Add<AINavigationSettings>();
  // The map data, its tasks and its way points share one call, but each is a type in its own
  // right.
  types.Add<AIPatrolMapData, PatrolTaskData, WayPoint>();
  types.Add<AISettings>();
  types.Add<BehaviorData>();
  types.Add<BotAttributes>();
  types.Add<BotCurvePath>();
  types.Add<BotDescriptor>();
  types.Add<NameGenerator>();
  types.Add<NavigationEstimationAnchor>();

  // Tactics
  types.Add<AbstractTacticScoringDictionaryEvaluation<Priority>>();
  // Each instance of the template is a separate type, so every key type needs its own line.
  // Registering the one for Priority does nothing for BotDifficulty.
  types.Add<AbstractTacticScoringDictionaryEvaluation<BotDifficulty>>();
  types.Add<AbstractTacticScoringDictionaryEvaluation<LKPStatus>>();
  types.Add<AbstractTacticScoringDictionaryEvaluation<TargetDetectionInfoActiveState>>();
  // This covers plain int32_t keys only. An enum with int32_t beneath it is still a different type
  // and needs its own instance, as the enums above have.
  types.Add<AbstractTacticScoringDictionaryEvaluation<int32_t>>();
  // The alphabet starts here for this group; the dictionary instances are kept together ahead of
  // it.
  types.Add<AbstractTacticScoringBase>();
  types.Add<AbstractTacticScoringCurveEvaluation>();
  types.Add<AbstractTeamScoreTacticScoring>();
  types.Add<ActivableStatusTacticScoring>();
  types.Add<AgentTeamScoreTacticScoring>();
  types.Add<AwarenessPriorityTacticScoring>();
  types.Add<CapturedControlZoneCountTacticScoring>();
  types.Add<CompositeTacticScoring>();
  types.Add<ControlZoneStatusTacticScoring>();
  types.Add<DifficultyTacticScoring>();
  types.Add<DistanceToClosestKnownEnemyTacticScoring>();
  types.Add<DistanceToTargetTacticScoring>();
  types.Add<EnemyInsideTargetCountDifferenceTacticScoring>();
  // Not a scoring itself, nor are TacticData and TacticScoringTable below; they are listed here
  // because they belong with the tactics.
  types.Add<GameModeTacticsData>();
  types.Add<GameStatusTacticScoring>();
  types.Add<HealthRatioTacticScoring>();
  types.Add<IsInsideControlZoneTacticScoring>();
  types.Add<IsTargetContestedTacticScoring>();
  types.Add<IsTargetPlayerDifficultyTacticScoring>();
  types.Add<IsTeamOwningTargetTacticScoring>();
  types.Add<LKPStateTacticScoring>();
  types.Add<TacticData>();
  types.Add<TacticScoringBinaryConverter>();
  types.Add<TacticScoringTable>();
  types.Add<TacticScoringWeightedModifier>();
  types.Add<TargetOwnerTeamScoreTacticScoring>();

  // Behaviour trees
  types.Add<AIActiveAbilityCondition>();
  // The tree is registered in the same list as the tasks, conditions and decorators, with no order
  // between them beyond their names.
  types.Add<AIBehaviorTree>();
  types.Add<AbilityFailureCondition>();
  types.Add<AbilityTagCondition>();
  types.Add<ApproachTask>();
  types.Add<AssignTargetOfOpportunityTask>();
  types.Add<AssignTargetTask>();
  types.Add<CaptureDetourCondition>();
  types.Add<ChainAbilityDecorator>();
  types.Add<CombatResolveCondition>();
  types.Add<CompareDirectionCondition>();
  types.Add<FollowTask>();
  types.Add<GameplayAttributeCondition>();
  types.Add<GenericCombatInitializerTask>();
  types.Add<GetAttackCountTask>();
  types.Add<GetBotAttributeTask>();
  types.Add<GetMapIngredientTask>();
  types.Add<GetPosNearTargetTask>();
  types.Add<GetVelocityTask>();
  types.Add<InputMoveTask>();
  types.Add<IsInsideTargetCondition>();
  types.Add<IsTargetDeadCondition>();
  types.Add<LKPMonitorTask>();
  types.Add<LaunchAbilityTask>();
  types.Add<LookAtTask>();
  types.Add<MeleeAttackRangeCondition>();
  types.Add<MoveTask>();
  types.Add<PatrolTask>();
  types.Add<ScanAreaTask>();
  // This and SetSharedAbilityRequest lack the Task ending of their neighbours, so a search for
  // that ending misses them.
  types.Add<SelectWayPoint>();
  types.Add<SetLookAtOffsetTask>();
  types.Add<SetSharedAbilityRequest>();
  types.Add<TargetCondition>();
  types.Add<WaitForTargetCaptureTask>();
  types.Add<WasAttackedByTargetCondition>();
  types.Add<WeightedRandomSelector>();
}

}  // namespace Zanter
