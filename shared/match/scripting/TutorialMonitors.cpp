/*
 * Checks progress in the tutorial and writes it into the record of the running workshop.
 * InitializeAndValidate must run first: it turns pawns into handles and the objective into an
 * index, and later calls look both up again, since either can be gone by then. The counting
 * monitors share Count and IsComplete, but one is driven by ability status callbacks and the other
 * by polling in IsConditionTrue. The zone monitor adds an objective to the condition of its base,
 * while the popup monitor has none.
 */
#include "shared/match/scripting/TutorialMonitors.h"

#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/match/scripting/GameModeTutorialWorkshopHandler.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

bool ObjectiveMonitor::ResolveObjective(const GameModeTutorialWorkshopHandler& workshops) {
  m_ObjectiveID = workshops.ResolveObjectiveIDFromObjectiveData(*m_ObjectiveData);
  // A negative ID means that the objective wasn't found.
  return m_ObjectiveID >= 0;
}

ObjectiveMessageData* ObjectiveMonitor::ObjectiveRecord(IScriptHost* host) const {
  const GameModeTutorialWorkshopHandler* workshops = host ? host->Workshops() : nullptr;
  WorkshopMessageData* record = workshops ? workshops->CurrentWorkshopData() : nullptr;
  // An unresolved ID of -1 becomes the largest size_t, so the bounds check below rejects it just
  // like an index past the end.
  const auto index = size_t(m_ObjectiveID);
  return record && index < record->m_ObjectivesData.size() ? &record->m_ObjectivesData[index] : nullptr;
}

// Counting objectives

void ObjectiveCountMonitor::Describe(Schema<ObjectiveCountMonitor>& schema) {
  using T = ObjectiveCountMonitor;
  schema.Fields<&T::m_ObjectiveData, &T::m_UseObjectiveWidget, &T::m_MaxCount>();
}

bool ObjectiveCountMonitor::Validate(const PawnSelector& sourceSelector, const PawnSelector& targetSelector) {
  if (!m_ObjectiveData) return Fail("Objective data not set for [{0}]");
  const PawnProto *source = RetrievePawn(sourceSelector), *target = RetrievePawn(targetSelector);
  if (!source || !target) return Fail("Could not resolve pawn for [{0}]");
  // Handles are kept instead of pointers and resolved through the host at each use, where the
  // result can be null.
  m_SourcePawn = PawnHandle(source);
  m_TargetPawn = PawnHandle(target);
  if (!Host()->Workshops()) return Fail("[{0}] can only be used in the tutorial.");
  return ResolveObjective(*Host()->Workshops()) || Fail("Could not resolve objective data for [{0}]");
}

void ObjectiveCountMonitor::Count() {
  ++m_ExecutionCount;
  // Writes the total, not an increment. The count rises even without a record, so completion
  // doesn't depend on the workshop data.
  if (ObjectiveMessageData* objective = ObjectiveRecord(Host())) objective->SetObjectiveCount(m_ExecutionCount);
}

void ObjectiveCountMonitor::Reset() {
  // The condition stays false from here until InitializeAndValidate succeeds again.
  m_IsValid = false;
  m_SourcePawn = m_TargetPawn = {};
  m_ObjectiveID = -1;
  m_ExecutionCount = 0;
}

void TUT_ObjectiveAbilityMonitor::Describe(Schema<TUT_ObjectiveAbilityMonitor>& schema) {
  using T = TUT_ObjectiveAbilityMonitor;
  schema.Fields<&T::m_AbilityPawnSelector, &T::m_Ability, &T::m_AttributePawnSelector, &T::m_Attribute>();
}

void TUT_ObjectiveAbilityMonitor::InitializeAndValidate() {
  m_IsValid =
      m_Ability ? Validate(m_AbilityPawnSelector, m_AttributePawnSelector) : Fail("Ability data not set for [{0}]");
  if (!m_IsValid) return;
  // Validate has just found both pawns, so the handles are dereferenced without a check. The first
  // status change compares with this maximum and replaces it with the current health.
  m_PreviousHealthAttribute = m_TargetPawn.In(Host())->GetAttributeValue(GameplayAttributeType::MaxHealth);
  m_CurrentStatus = AbilityStatus::Pending;
  m_subscription.Register(Host(), *m_SourcePawn.In(Host()), *m_Ability,
                          Bind<&TUT_ObjectiveAbilityMonitor::OnStatus>(this));
}

/// Returns whether the target has less health than at the last call. The stored value also follows an increase;
/// otherwise no hit would count after the target has died and respawned.
bool TUT_ObjectiveAbilityMonitor::HasLostHealth() {
  const PawnProto* target = m_TargetPawn.In(Host());
  if (!target) return false;
  const float health = target->GetAttributeValue(GameplayAttributeType::Health);
  return health < std::exchange(m_PreviousHealthAttribute, health);
}

void TUT_ObjectiveAbilityMonitor::OnStatus(AbilityStatus status) {
  // A status that is reported twice in a row is new only once, so a repeated Stopped doesn't count
  // again.
  const bool isNew = std::exchange(m_CurrentStatus, status) != status;
  // HasLostHealth comes before the test for Stopped because it must update the stored health at
  // each new status. Only a loss since the previous change counts: 100 then and 80 at Stopped
  // counts, 80 and 80 doesn't.
  if (isNew && HasLostHealth() && status == AbilityStatus::Stopped) Count();
  if (!IsComplete()) return;
  // IsConditionTrue requires Done as well as the full count. Once unregistered, further uses of
  // the ability no longer raise the count.
  m_CurrentStatus = AbilityStatus::Done;
  m_subscription.Unregister(Host());
}

bool TUT_ObjectiveAbilityMonitor::IsConditionTrue() {
  return m_IsValid && Host() && IsComplete() && m_CurrentStatus == AbilityStatus::Done;
}

void TUT_ObjectiveAbilityMonitor::Reset() {
  // OnStatus doesn't check m_IsValid, so a subscription left in place would go on counting after
  // the reset.
  m_subscription.Unregister(Host());
  ObjectiveCountMonitor::Reset();
  m_CurrentStatus = AbilityStatus::Pending;
  m_PreviousHealthAttribute = 0;
}

void TUT_ObjectiveLockOnMonitor::Describe(Schema<TUT_ObjectiveLockOnMonitor>& schema) {
  using T = TUT_ObjectiveLockOnMonitor;
  schema.Fields<&T::m_SourcePawnSelector, &T::m_LockOnTargetPawnSelector>();
}

// Polling has a side effect: it counts a new lock. The result is true only in a call that counts
// one and has reached m_MaxCount, not in later calls while the same lock is held.
bool TUT_ObjectiveLockOnMonitor::IsConditionTrue() {
  const PawnProto *source = m_SourcePawn.In(Host()), *target = m_TargetPawn.In(Host());
  if (!m_IsValid || !source || !target) return false;
  const ControlInputClass& command = source->m_ControlInput;
  const bool isOnTarget = command.m_BillboardLockTargetNetworkID == target->NetworkID();
  // A lock ends only when both signs are absent in the same call. Losing just one of them and
  // regaining it doesn't count as a new lock.
  if (!command.m_CamTargetLocked && !isOnTarget) m_TargetLockedFlag = false;
  // The exchange is reached only if both signs are present. It returns the old flag, so a lock
  // held for 10 calls counts in the first and returns false in the other 9.
  if (!command.m_CamTargetLocked || !isOnTarget || std::exchange(m_TargetLockedFlag, true)) return false;
  Count();
  return IsComplete();
}

void TUT_ObjectiveLockOnMonitor::Reset() {
  ObjectiveCountMonitor::Reset();
  m_TargetLockedFlag = false;
}

// Control zone

void TUT_ObjectiveControlZoneMonitor::Describe(Schema<TUT_ObjectiveControlZoneMonitor>& schema) {
  schema.Fields<&TUT_ObjectiveControlZoneMonitor::m_ObjectiveData>();
}

void TUT_ObjectiveControlZoneMonitor::InitializeAndValidate() {
  // The base tracks the validity of the zone, m_IsMonitorValid that of the objective. The
  // condition needs both.
  ControlZoneMonitor::InitializeAndValidate();
  m_IsMonitorValid = Validate();
}

bool TUT_ObjectiveControlZoneMonitor::Validate() {
  if (!m_ObjectiveData) {
    return Fail("TUT_ObjectiveControlZoneMonitor {0} - Objective Data not set, objective won't update the workshop");
  }
  // IsInTutorial dereferences Host(), so HasMatch is tested first.
  if (!HasMatch("ControlZoneMonitor") || !IsInTutorial()) return false;
  return ResolveObjective(*Host()->Workshops()) ||
         Fail("Could not resolve objective data for [{0}], is it part of a workshop?");
}

bool TUT_ObjectiveControlZoneMonitor::IsInTutorial() const {
  return Host()->Workshops() || Fail("TUT_ObjectiveControlZoneMonitor can only be used in the tutorial.");
}

bool TUT_ObjectiveControlZoneMonitor::IsConditionTrue() {
  // The zone is tested first, so IsInTutorial, which logs on failure, isn't called while the zone
  // condition is false.
  if (!ControlZoneMonitor::IsConditionTrue() || !m_IsMonitorValid || !IsInTutorial()) return false;
  if (ObjectiveMessageData* objective = ObjectiveRecord(Host())) objective->SetObjectiveCompleted();
  return true;
}

// Modal popup

void TUT_PlayerInputMonitor::InitializeAndValidate() {
  if (!Host()) return;
  PawnSelector selector;
  selector.m_TypeFilter = PawnSelector::TypeFilter::Player;
  // m_SpecificTeam keeps its default, which is 0.
  selector.m_TeamFilter = PawnSelector::TeamFilter::SpecificTeam;
  if (const PawnProto* found = RetrievePawn(selector)) m_TargetPlayer = PawnHandle(found);
  const PawnProto* player = m_TargetPlayer.In(Host());
  if (!player) return void(Fail("Something went wrong when trying to init the TUT_PlayerInputMonitor"));
  // The bit toggles instead of being set, so only a difference from this starting value is
  // meaningful: if false is stored, true signals a closed popup.
  m_LastFlipSwitchValue = player->m_ControlInput.m_ModalFlipSwitch;
}

bool TUT_PlayerInputMonitor::IsConditionTrue() {
  const PawnProto* player = m_TargetPlayer.In(Host());
  return player && player->m_ControlInput.m_ModalFlipSwitch != m_LastFlipSwitchValue;
}

}  // namespace Zanter
