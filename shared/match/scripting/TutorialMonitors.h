#pragma once
#include "shared/match/scripting/Monitors.h"

// Conditions for the script of the tutorial. Those with an objective also update its count in the running workshop.
namespace Zanter {

class TutorialObjective;
struct ObjectiveMessageData;

/// Common part of the monitors that update an objective.
class ObjectiveMonitor {
public:
  Ref<TutorialObjective> m_ObjectiveData;

protected:
  /// Finds the objective in the running workshop. Returns false if it isn't part of it.
  bool ResolveObjective(const GameModeTutorialWorkshopHandler& workshops);
  /// Null outside the tutorial.
  ObjectiveMessageData* ObjectiveRecord(IScriptHost* host) const;

  int32_t m_ObjectiveID = -1;
};

/// Base class of monitors that count actions of one pawn against another. The marker above the other pawn is switched
/// by an effect of the script, so `m_UseObjectiveWidget` has no function of its own.
class ObjectiveCountMonitor : public BaseMonitor, public ObjectiveMonitor {
public:
  bool m_UseObjectiveWidget = false;
  int32_t m_MaxCount = 1;

  void Reset() override;

  static void Describe(Schema<ObjectiveCountMonitor>& schema);

protected:
  /// Finds both pawns and the objective. Logs an error and returns false if one of them is missing.
  bool Validate(const PawnSelector& source, const PawnSelector& target);
  void Count();
  bool IsComplete() const { return m_ExecutionCount >= m_MaxCount; }

  PawnHandle m_SourcePawn, m_TargetPawn;
  bool m_IsValid = false;

private:
  int32_t m_ExecutionCount = 0;
};

/// Counts the uses of an ability that reduced the health of another pawn.
class TUT_ObjectiveAbilityMonitor : public ObjectiveCountMonitor {
public:
  TUT_ObjectiveAbilityMonitor() { m_UseObjectiveWidget = true; }

  PawnSelector m_AbilityPawnSelector, m_AttributePawnSelector;
  Ref<BaseAbilityData> m_Ability;
  GameplayAttributeType m_Attribute = GameplayAttributeType::Health;  // ignored, as the monitor always compares health

  void InitializeAndValidate() override;
  bool IsConditionTrue() override;
  void Reset() override;

  static void Describe(Schema<TUT_ObjectiveAbilityMonitor>& schema);

private:
  void OnStatus(AbilityStatus status);
  bool HasLostHealth();

  AbilityStatus m_CurrentStatus = AbilityStatus::Pending;
  float m_PreviousHealthAttribute = 0;
  AbilityStatusSubscription m_subscription;
};

/// Counts how often one pawn locks on to another.
class TUT_ObjectiveLockOnMonitor : public ObjectiveCountMonitor {
public:
  PawnSelector m_SourcePawnSelector, m_LockOnTargetPawnSelector;

  void InitializeAndValidate() override { m_IsValid = Validate(m_SourcePawnSelector, m_LockOnTargetPawnSelector); }
  bool IsConditionTrue() override;
  void Reset() override;

  static void Describe(Schema<TUT_ObjectiveLockOnMonitor>& schema);

private:
  bool m_TargetLockedFlag = false;  // the current lock has already been counted
};

/// Completes its objective when the control zone reaches the given state.
class TUT_ObjectiveControlZoneMonitor : public ControlZoneMonitor, public ObjectiveMonitor {
public:
  void InitializeAndValidate() override;
  bool IsConditionTrue() override;

  static void Describe(Schema<TUT_ObjectiveControlZoneMonitor>& schema);

private:
  bool Validate();
  bool IsInTutorial() const;

  bool m_IsMonitorValid = false;
};

/// True if the player of team 0 has closed a modal popup. Each closing flips a bit in their commands.
class TUT_PlayerInputMonitor : public BaseMonitor {
public:
  void InitializeAndValidate() override;
  bool IsConditionTrue() override;

private:
  PawnHandle m_TargetPlayer;
  bool m_LastFlipSwitchValue = false;
};

}  // namespace Zanter
