#pragma once
#include "shared/match/scripting/Monitors.h"

// The conditions of the tutorial's script. Those that name an objective count it in the record of the running workshop.
namespace Zanter {

class TutorialObjective;
struct ObjectiveMessageData;

/// What monitors have that count an objective.
class ObjectiveMonitor {
public:
  Ref<TutorialObjective> m_ObjectiveData;

protected:
  /// False when the running workshop doesn't have it.
  bool ResolveObjective(const GameModeTutorialWorkshopHandler& workshops);
  /// None outside the tutorial.
  ObjectiveMessageData* ObjectiveRecord(IScriptHost* host) const;

  int32_t m_ObjectiveID = -1;
};

/// Base of those that count what one pawn does to another. The server marks that other one by an effect, so
/// `m_UseObjectiveWidget` only tells the script's author's wish.
class ObjectiveCountMonitor : public BaseMonitor, public ObjectiveMonitor {
public:
  bool m_UseObjectiveWidget = false;
  int32_t m_MaxCount = 1;

  void Reset() override;

  static void Describe(Schema<ObjectiveCountMonitor>& schema);

protected:
  /// Finds both pawns and the objective.
  bool Validate(const PawnSelector& source, const PawnSelector& target);
  void Count();
  bool IsComplete() const { return m_ExecutionCount >= m_MaxCount; }

  PawnHandle m_SourcePawn, m_TargetPawn;
  bool m_IsValid = false;

private:
  int32_t m_ExecutionCount = 0;
};

/// Counts the uses of an ability that cost another pawn health.
class TUT_ObjectiveAbilityMonitor : public ObjectiveCountMonitor {
public:
  TUT_ObjectiveAbilityMonitor() { m_UseObjectiveWidget = true; }

  PawnSelector m_AbilityPawnSelector, m_AttributePawnSelector;
  Ref<BaseAbilityData> m_Ability;
  GameplayAttributeType m_Attribute = GameplayAttributeType::Health;  // it is health in any case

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

/// Counts how often one pawn locks on another.
class TUT_ObjectiveLockOnMonitor : public ObjectiveCountMonitor {
public:
  PawnSelector m_SourcePawnSelector, m_LockOnTargetPawnSelector;

  void InitializeAndValidate() override { m_IsValid = Validate(m_SourcePawnSelector, m_LockOnTargetPawnSelector); }
  bool IsConditionTrue() override;
  void Reset() override;

  static void Describe(Schema<TUT_ObjectiveLockOnMonitor>& schema);

private:
  bool m_TargetLockedFlag = false;  // the present lock is counted
};

/// Completes its objective when the zone is in the wanted state.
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

/// Whether the player of team 0 has closed a modal popup: each time that flips a bit in his commands.
class TUT_PlayerInputMonitor : public BaseMonitor {
public:
  void InitializeAndValidate() override;
  bool IsConditionTrue() override;

private:
  PawnHandle m_TargetPlayer;
  bool m_LastFlipSwitchValue = false;
};

}  // namespace Zanter
