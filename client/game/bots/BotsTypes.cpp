#include "client/game/GameTypes.h"

#include "client/game/bots/tactics/AwarenessScorings.h"
#include "client/game/bots/tactics/MatchScorings.h"
#include "client/game/bots/tactics/TacticData.h"
#include "client/game/bots/tactics/TacticScoring.h"
#include "client/game/bots/tree/AIBehaviorTree.h"
#include "client/game/bots/tree/BotActions.h"
#include "client/game/bots/tree/BotConditions.h"
#include "client/game/bots/tree/MapTasks.h"
#include "client/game/bots/tree/WeightedRandomSelector.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameBotsTypes(Engine::Types& types) {
  types.Module("Bots");
  types.Add<AbstractTacticScoringDictionaryEvaluation<Priority>>();
  types.Add<AbstractTacticScoringDictionaryEvaluation<BotDifficulty>>();
  types.Add<AbstractTacticScoringDictionaryEvaluation<LKPStatus>>();
  types.Add<AbstractTacticScoringDictionaryEvaluation<TargetDetectionInfoActiveState>>();
  types.Add<AbstractTacticScoringDictionaryEvaluation<int32_t>>();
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
  types.Add<AIActiveAbilityCondition>();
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
  types.Add<SelectWayPoint>();
  types.Add<SetLookAtOffsetTask>();
  types.Add<SetSharedAbilityRequest>();
  types.Add<TargetCondition>();
  types.Add<WaitForTargetCaptureTask>();
  types.Add<WasAttackedByTargetCondition>();
  types.Add<WeightedRandomSelector>();
}

}  // namespace Zanter
