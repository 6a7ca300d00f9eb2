#pragma once
#include "client/game/bots/tactics/AwarenessScorings.h"
#include "client/game/bots/tree/AIBehaviorTree.h"
#include "engine/math/Vec2.h"
#include "shared/bots/data/BotAttributes.h"
#include "shared/match/scripting/PawnSelector.h"

namespace Zanter {

// Tasks for the behaviour trees of bots. A client only loads their fields and defaults; only servers execute them. The
// tasks therefore don't have the state of a run, such as the choke points that ScanAreaTask has found. Distances are in
// metres, times in seconds, angles in degrees. LKP means the last known position of a target.

// Targets

class AssignTargetOfOpportunityTask : public AIAction {
public:
  FightAttitude m_FightAttitude = FightAttitude::Hostile;
  float m_MaxDistance = 10;
  LKPStatus m_MinLKPStatus = LKPStatus::LineOfSight;

  static void Describe(Schema<AssignTargetOfOpportunityTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class AssignTargetTask : public AIAction {
public:
  TacticData::TargetType m_TargetType = TacticData::TargetType::Enemies;
  PawnSelector m_PawnSelector;
  std::string m_Identifier;

  static void Describe(Schema<AssignTargetTask>& schema);
};

class WaitForTargetCaptureTask : public AIAction {};

class GetVelocityTask : public AIAction {
public:
  enum class ReferenceSpace : int32_t { LocalSelf, LocalTarget, WorldSpace };
  enum class QueryTarget : int32_t { Self, Target };

  ReferenceSpace m_ReferenceSpace = ReferenceSpace::LocalSelf;
  QueryTarget m_QueryTarget = QueryTarget::Target;
  Shared<Vec3> m_OutputValue;

  static void Describe(Schema<GetVelocityTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

// Movement

class ApproachTask : public AIAction {
public:
  Shared<bool> m_UseAbilityApproximations = true;
  SharedAbilityLaunchEntryRequest m_Ability;
  Shared<float> m_Distance = 4;
  float m_RandomAngularDeg = 90;
  float m_MinRepositionDelay = 1, m_MaxRepositionDelay = 3;
  Shared<float> m_MinDistanceRatio = 0.75f, m_MaxDistanceRatio = 1.25f;

  static void Describe(Schema<ApproachTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class FollowTask : public AIAction {
public:
  enum class FollowType : int32_t { BestTarget };

  FollowType m_FollowTarget = FollowType::BestTarget;
  float m_RepathDistance = 2;
  Shared<float> m_MinFollowDistance = 3, m_MaxFollowDistance = 6;
  bool m_UseAngularOffset = false;
  float m_MinAngularOffSet = 0, m_MaxAngularOffset = 0;
  bool m_AllowSideSwapping = false, m_SucceedOnReach = false, m_AllowSprinting = true;

  static void Describe(Schema<FollowTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class GetPosNearTargetTask : public AIAction {
public:
  enum class PreferredDirection : int32_t { None, PrioritizeFlank, OnlyInFront, OnlyBehind, OnlyFlanks };
  enum class QueryTarget : int32_t { Self, Target };

  Shared<Vec3> m_OutPosition;
  float m_MaxDistance = 4, m_MinDistance = 2;
  SerializableAITargetTypeSelector m_TargetType;
  PreferredDirection m_PreferredDirection = PreferredDirection::PrioritizeFlank;
  QueryTarget m_QueryTarget = QueryTarget::Target;

  static void Describe(Schema<GetPosNearTargetTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this, m_QueryTarget); }
};

class InputMoveTask : public AIAction {
public:
  Shared<Vec2> m_RawInput;

  static void Describe(Schema<InputMoveTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class MoveTask : public AIAction {
public:
  enum class MoveDestination : int32_t {
    BestTargetLKP,
    RandomWaypoint,
    ControlZone,
    Target,
    Fallback,
    Waypoint,
    ControlZoneFallback
  };

  MoveDestination m_MoveDestination = MoveDestination::BestTargetLKP;
  Shared<std::string> m_MapIngredientId;
  bool m_AllowSprinting = true;
  SerializableAITargetTypeSelector m_TargetType;
  float m_ReachDistance = 1;

  static void Describe(Schema<MoveTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this, m_ReachDistance); }
};

class PatrolTask : public AIAction {
public:
  enum class From : int32_t { Start, ResumeOrClosest };
  enum class Mode : int32_t { Single, FullCycle, Forever };
  enum class TargetType : int32_t { Target, ControlZone };

  SharedAIPatrolIndex m_ResumeFrom, m_OutputOnReached;
  From m_From = From::Start;
  Mode m_Mode = Mode::FullCycle;
  bool m_AllowSprinting = true;
  TargetType m_TargetType = TargetType::Target;
  Shared<std::string> m_TargetIdentifier;

  static void Describe(Schema<PatrolTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this, m_TargetType, m_TargetIdentifier); }
};

/// Moves from one choke point of a zone to the next, and watches each for a while.
class ScanAreaTask : public AIAction {
public:
  float m_ReachDistance = 6;
  float m_MinWatchingTime = 0.5f, m_MaxWatchingtime = 1.5f;
  float m_MinMoveTime = 1.5f, m_MaxMoveTime = 2.5f;

  static void Describe(Schema<ScanAreaTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

// Aiming and fighting

class LookAtTask : public AIAction {
public:
  SerializableAITargetTypeSelector m_TargetType;

  static void Describe(Schema<LookAtTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class SetLookAtOffsetTask : public AIAction {
public:
  static constexpr float MissOffsetLength = 2;

  Shared<float> m_AimStartDelay;
  SharedAIMetaAbilityType m_Ability;
  Shared<Vec3> m_AbsolutePosition;
  bool m_UseAbsolutePosition = false, m_LeadTarget = true, m_ForceMiss = false;
  Shared<float> m_MissOffsetMagnitude = MissOffsetLength;

  static void Describe(Schema<SetLookAtOffsetTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class GenericCombatInitializerTask : public AIAction {
public:
  SharedAbilityLaunchEntryRequest m_DefaultRangedAttack, m_DefaultMeleeAttack, m_SelectedAttack;
  Shared<float> m_AbilityRange;

  static void Describe(Schema<GenericCombatInitializerTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class GetAttackCountTask : public AIAction {
public:
  enum class Mode : int32_t { AllOrNothing, Random };

  Shared<int32_t> m_OutAttackCount;
  SharedAIMetaAbilityType m_Ability;
  Mode m_Mode = Mode::AllOrNothing;

  static void Describe(Schema<GetAttackCountTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this, m_Mode); }
};

class GetBotAttributeTask : public AIAction {
public:
  Shared<float> m_StoreValue;
  BotAttribute m_Attribute = BotAttribute::Accuracy;

  static void Describe(Schema<GetBotAttributeTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class LaunchAbilityTask : public AIAction {
public:
  SharedAbilityLaunchEntryRequest m_StartRequest;
  Shared<int32_t> m_FailFlagsOutput;
  Shared<bool> m_EndOnChainWindow;

  static void Describe(Schema<LaunchAbilityTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class MeleeAttackRangeCondition : public AIAction {
public:
  float m_EvaluationRate = 0.5f;
  Shared<Curve> m_AttackProbabilityCurve;
  SharedAbilityLaunchEntryRequest m_Ability;
  bool m_ClampMinValue = true;

  static void Describe(Schema<MeleeAttackRangeCondition>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class SetSharedAbilityRequest : public AIAction {
public:
  SharedAbilityLaunchEntryRequest m_TargetVariable;
  std::vector<SharedAbilityLaunchEntryRequest> m_Values;
  Shared<int32_t> m_Index;
  Shared<bool> m_SelectRandomIndex;

  static void Describe(Schema<SetSharedAbilityRequest>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class ChainAbilityDecorator : public AIDecorator {
public:
  enum class Mode : int32_t { Random, AllOrNothing, ForceAll };

  SharedAbilityLaunchEntryRequest m_TargetVariable;
  Shared<bool> m_EndOnChainWindow;
  std::vector<SharedAbilityLaunchEntryRequest> m_AbilityList;
  Mode m_Mode = Mode::Random;

  static void Describe(Schema<ChainAbilityDecorator>& schema);

private:
  void OnReset() override { RestoreDefaults(*this, m_EndOnChainWindow); }
};

}  // namespace Zanter
