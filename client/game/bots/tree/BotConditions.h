#pragma once
#include "client/game/bots/tactics/AwarenessScorings.h"
#include "client/game/bots/tree/AIBehaviorTree.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/data/GameplayAttribute.h"

namespace Zanter {

// Conditions for the behaviour trees of bots. A client only loads their fields and defaults; only servers evaluate
// them.

class AbilityFailureCondition : public AIConditional {
public:
  enum class Operation : int32_t { Any, All };

  Shared<int32_t> m_FailFlagInput;
  AbilityLaunchEntry::FailFlags m_Flags = AbilityLaunchEntry::FailFlags::None;
  Operation m_Operation = Operation::Any;

  static void Describe(Schema<AbilityFailureCondition>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class AbilityTagCondition : public AIConditional {
public:
  enum class Target : int32_t { Self, AssignedTarget };
  enum class CheckMode : int32_t { AtLeastOne, All, None };

  Target m_Target = Target::Self;
  AbilityTags m_Tags = AbilityTags::None;
  CheckMode m_CheckMode = CheckMode::AtLeastOne;

  static void Describe(Schema<AbilityTagCondition>& schema);
};

class AIActiveAbilityCondition : public AIConditional {
public:
  Ref<BaseAbilityData> m_Ability;

  static void Describe(Schema<AIActiveAbilityCondition>& schema);
};

class CaptureDetourCondition : public AIConditional {
public:
  std::string m_LinkedZone1, m_LinkedZone2;  // identifiers of the zones

  static void Describe(Schema<CaptureDetourCondition>& schema);
};

class CombatResolveCondition : public AIConditional {
public:
  enum class Resolve : int32_t { Worst, VeryLow, Low, Standard, High, VeryHigh, Optimal };
  enum class Comparator : int32_t { AtMost, Exactly, AtLeast };
  enum class TargetType : int32_t { BestTarget };

  Resolve m_Resolve = Resolve::Standard;
  Comparator m_Comparator = Comparator::Exactly;
  TargetType m_TargetType = TargetType::BestTarget;

  static void Describe(Schema<CombatResolveCondition>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class GameplayAttributeCondition : public AIConditional {
public:
  enum class Operation : int32_t { LessThanOrEqual, GreaterThanOrEqual };
  enum class ComparandType : int32_t { Absolute, Ratio };

  GameplayAttributeType m_Attribute = GameplayAttributeType::None;
  Operation m_Operation = Operation::LessThanOrEqual;
  float m_CompareWith = 0;
  ComparandType m_ComparandType = ComparandType::Absolute;

  static void Describe(Schema<GameplayAttributeCondition>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class IsInsideTargetCondition : public AIConditional {};
class IsTargetDeadCondition : public AIConditional {};

/// Checks how recent the target's last known position is.
class LKPMonitorTask : public AIConditional {
public:
  enum class ExecutionMode : int32_t { RunUntilFalse, RunUntilTrue, CheckCondition };
  enum class LKPValueCompare : int32_t { AtLeast, Exactly, AtMost };

  ExecutionMode m_ExecutionMode = ExecutionMode::RunUntilFalse;
  LKPValueCompare m_LKPValueCompare = LKPValueCompare::AtLeast;
  LKPStatus m_LKPValue = LKPStatus::Reliable;
  SerializableAITargetTypeSelector m_TargetType;

  static void Describe(Schema<LKPMonitorTask>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class TargetCondition : public AIConditional {
public:
  enum class ConditionType : int32_t { Distance };
  enum class SelectionCriteria : int32_t { Greater, Lower, Equal };

  ConditionType m_ConditionType = ConditionType::Distance;
  float m_Distance = 5;  // metres
  SelectionCriteria m_SelectionCriteria = SelectionCriteria::Lower;
  SerializableAITargetTypeSelector m_TargetType;

  static void Describe(Schema<TargetCondition>& schema);

private:
  void OnReset() override { RestoreDefaults(*this); }
};

class WasAttackedByTargetCondition : public AIConditional {
public:
  float m_TimeWindow = 4;  // seconds

  static void Describe(Schema<WasAttackedByTargetCondition>& schema);
};

}  // namespace Zanter
