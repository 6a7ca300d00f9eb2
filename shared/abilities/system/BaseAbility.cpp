#include "shared/abilities/system/BaseAbility.h"

#include "base/logging/Logs.h"
#include "shared/abilities/combat/AttackCollisionComponent.h"
#include "shared/abilities/system/AbilityParameters.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/abilities/system/AbilityRequest.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"

#include <utility>

namespace Zanter {
namespace {

/// Snapshots round times to hundredths of a second, which could end a phase one tick late. Adds up the ticks as Update
/// does, because a product would be rounded differently.
void RestoreExactTimes(BaseAbilityStateMessageData& state, float tickInterval) {
  constexpr float longest = 10;  // seconds; also limits the effort for invalid data from the network
  for (float* time : {&state.m_PhaseContainerTime, &state.m_PreviousPhaseContainerTime}) {
    if (!(*time >= 0 && *time < longest)) continue;
    float sum = 0;
    for (auto ticks = int(*time / tickInterval + 0.5f); ticks > 0; --ticks) sum += tickInterval;
    *time = sum;
  }
}

}  // namespace

const PhaseDataContainer BaseAbility::m_DefaultPhaseDataContainer;

// Initialization and reset

void BaseAbility::Initialize(const BaseAbilityData& data, PawnProto& owner, const AbilityRequest& request) {
  m_State.Reset();
  m_State.m_AbilityId = request.AbilityId();
  m_Owner = &owner;
  m_BaseAbilityData = &data;
  m_AbilityDataID = owner.World().Tables().ResolveAbilityID(&data);
  m_ClientStatus = request.ClientStatus();
  m_IsMarkedForStop = false;
  m_AbilityParametersHandle = request.AbilityParametersHandle();
  if (m_AbilityParametersHandle.IsValid()) {
    m_AbilityParameters = owner.World().AbilityParameters().GetAbilityParameters(m_AbilityParametersHandle);
    if (!m_AbilityParameters) {
      Logs::LogError(Logs::Cat::GAMEPLAY,
                     "HitReactionAbility - Using invalid ability parameters to initialize ability");
    }
  }
  OnInitialize(data);
}

void BaseAbility::ReportInvalidAbilityData(std::string_view kind) {
  Logs::LogError(Logs::Cat::ABILITIES, "{0} - Using invalid ability data to initialize ability", kind);
}

void BaseAbility::Start() {
  m_State.m_StartTick = CommandTime().m_tick;
  OnStart();
  EnterContainer(GetDefaultPhaseDataContainer());
  if (!WasSimulatedBefore()) m_Owner->AbilitySystem().Events().m_AbilityUsed.Raise(*m_BaseAbilityData);
}

AbilityStatus BaseAbility::Update(float deltaTime) {
  m_State.m_PreviousPhaseContainerTime = m_State.m_PhaseContainerTime;
  m_State.m_PhaseContainerTime += deltaTime;
  if (m_IsMarkedForStop) return AbilityStatus::Stopped;

  const bool isRemote =
      m_Owner->AbilitySystem().AbilityUpdateType() == AbilitySystemHandler::AbilitiesUpdateType::Remote;
  const AbilityStatus status = isRemote ? OnCosmeticUpdate(deltaTime) : OnUpdate(deltaTime);
  if (!m_Owner->IsDead() || !ShouldStopOnDeath()) return status;
  MarkForStop();
  return AbilityStatus::Stopped;
}

void BaseAbility::Stop() {
  OnStop();
  Abandon();
}

void BaseAbility::Abandon() {
  DeactivatePhases();
  AbilitySystemEvents& events = m_Owner->AbilitySystem().Events();
  events.m_FeedbackWithdrawn.Raise(*this);
  if (!m_HasEndedBefore) events.m_AbilityEnded.Raise(*m_BaseAbilityData, AbilityTime());
}

void BaseAbility::ResetAbility(BaseAbility& ability) {
  ability.m_IsMarkedForStop = ability.m_HasEndedBefore = false;
  ability.m_LastSimulatedTick = GameTime::InvalidTick;
  ability.OnReset();
  ability.m_AbilityParametersHandle.Reset();
  ability.m_AbilityParameters = nullptr;
  ability.DeactivateCollisions();
  ability.m_BaseAbilityData = nullptr;
  ability.m_State.Reset();
}

// Inputs and rollbacks

bool BaseAbility::ConsumeInput() {
  if (m_State.m_PendingInputs == 0) return false;
  --m_State.m_PendingInputs;
  return true;
}

void BaseAbility::ApplyStartRollback(const BaseAbilityStateMessageData& state) {
  state.CopyTo(m_State);
  RestoreExactTimes(m_State, CommandTime().TickInterval());
  OnStartRollback();
}

void BaseAbility::ApplyRollback(const BaseAbilityStateMessageData& state) {
  state.CopyTo(m_State);
  m_IsMarkedForStop = false;
  OnRollback();
}

void BaseAbility::ExpectResimulation(int32_t lastSimulatedTick, bool hasEnded) {
  m_LastSimulatedTick = std::max(m_LastSimulatedTick, lastSimulatedTick);
  m_HasEndedBefore |= hasEnded;
}

// Containers

void BaseAbility::SwitchToNewPhaseDataContainer(const PhaseDataContainer& container) {
  DeactivatePhases();
  WithdrawFeedback();
  EnterContainer(container);
}

void BaseAbility::EnterContainer(const PhaseDataContainer& container) {
  m_State.m_CurrentPhaseContainerIndex = m_BaseAbilityData->IndexOf(container);
  ++m_State.m_CurrentPhaseContainerLoopTag;
  m_State.m_PhaseContainerTime = m_State.m_PreviousPhaseContainerTime = 0;
  m_State.m_CurrentMovementPhaseIndex = m_State.m_CurrentCameraPhaseIndex = InvalidPhaseIndex;
  m_State.m_CurrentGameplayEffectPhaseIndex = InvalidPhaseIndex;
  InitializeCollisions();

  const AnimationPhaseData* animation = nullptr;
  m_State.m_CurrentAnimationPhaseIndex = FillPhase(&PhaseDataContainer::m_AnimationPhaseData, animation);
  const FeedbackPhaseData* feedback = nullptr;
  m_State.m_CurrentFeedbackPhaseIndex = FillPhase(&PhaseDataContainer::m_FeedbackPhaseData, feedback);
  if (feedback) RequestFeedback(feedback->m_FeedbackIdentifier);
}

void BaseAbility::DeactivatePhases() {
  if (m_AbilityParametersHandle.IsValid()) {
    m_Owner->World().AbilityParameters().ReturnToPool(std::exchange(m_AbilityParametersHandle, {}));
    m_AbilityParameters = nullptr;
  }
  DeactivateCollisions();
}

// Phases

PawnProto* BaseAbility::FindBillboardTarget(const PawnContext& context) const {
  const uint32_t id = context.m_Input.m_BillboardTargetNetworkID;
  return id == ControlInputClass::InvalidBillboardID ? nullptr : m_Owner->World().FindPawn(id);
}

void BaseAbility::FillMovementPhaseOverride(PawnContext& context) {
  const int32_t index = FillPhase(&PhaseDataContainer::m_MovementPhaseOverride, context.m_MovementPhaseData);
  context.m_AbilityTime = ContainerTime();
  context.m_TargetTransform = nullptr;
  if (const PawnProto* target = FindBillboardTarget(context)) context.m_BillboardTargetTransform = &target->GetNode();
  if (std::exchange(m_State.m_CurrentMovementPhaseIndex, index) != index) context.m_MovementPhaseDataChanged = true;
}

void BaseAbility::FillDefensePhaseOverride(PawnContext& context) {
  FillPhase(&PhaseDataContainer::m_DefensePhaseOverride, context.m_DefensePhaseData);
}

void BaseAbility::FillPhysicPhaseOverride(PawnContext& context) {
  FillPhase(&PhaseDataContainer::m_PhysicsPhaseOverride, context.m_PhysicPhaseData);
}

void BaseAbility::FillCameraPhaseOverride(PawnContext& context) {
  static const CameraPhaseData plain = [] {
    CameraPhaseData phase;
    phase.m_FollowingHitDirectionSpeed = 0;
    return phase;
  }();
  const int32_t index = FillPhase(&PhaseDataContainer::m_CameraPhaseOverride, context.m_CameraPhaseData);
  const bool hasPhase = context.m_CameraPhaseData != nullptr;
  const CameraPhaseData& phase = hasPhase ? *context.m_CameraPhaseData : plain;
  context.CopyCameraPhase(phase);
  if (hasPhase && std::exchange(m_State.m_CurrentCameraPhaseIndex, index) != index) {
    context.m_NewCameraPhaseDataStarted = true;
  }

  const PawnProto* target = FindBillboardTarget(context);
  if (!target) return;
  if (!phase.m_AllowFriendlyTargeting && target->GetTeamId() == m_Owner->GetTeamId()) {
    context.m_TargetTransform = nullptr;
    context.m_TargetID = PawnContext::NoTarget;
  } else if (phase.m_IsFollowingTarget || !hasPhase) {
    context.m_TargetTransform = &target->GetNode();
    context.m_TargetID = target->NetworkID();
  }
}

void BaseAbility::UpdateAnimationPhase(PawnContext& context) {
  m_State.m_CurrentAnimationPhaseIndex =
      FillPhase(&PhaseDataContainer::m_AnimationPhaseData, context.m_AnimationPhaseData);
}

void BaseAbility::UpdateGameplayEffectPhase(PawnContext& context) {
  const int32_t index = FillPhase(&PhaseDataContainer::m_GameplayEffectPhaseData, context.m_GameplayEffectPhaseData);
  if (index == InvalidPhaseIndex || std::exchange(m_State.m_CurrentGameplayEffectPhaseIndex, index) == index) return;
  PushEffects(context.m_GameplayEffectPhaseData->m_GameplayEffects);
}

void BaseAbility::UpdateFeedbackPhase(PawnContext& context) {
  const int32_t index = FillPhase(&PhaseDataContainer::m_FeedbackPhaseData, context.m_FeedbackPhaseData);
  if (std::exchange(m_State.m_CurrentFeedbackPhaseIndex, index) == index || index == InvalidPhaseIndex) return;
  RequestFeedback(context.m_FeedbackPhaseData->m_FeedbackIdentifier);
}

// Weapons

const CollisionPhaseData* BaseAbility::FindCollisionPhase(WeaponAnchors anchor) const {
  const PhaseDataContainer& container = GetCurrentPhaseDataContainer();
  if (container.m_CollisionPhaseData.empty()) return nullptr;
  for (const float time : {ContainerTime(), m_State.m_PreviousPhaseContainerTime}) {
    const int index = container.GetCollisionPhaseIndexInTimeRange(anchor, time);
    if (const CollisionPhaseData* phase = container.GetCollisionPhaseOverrideData(index)) return phase;
  }
  return nullptr;
}

void BaseAbility::InitializeCollisions() {
  if (GetCurrentPhaseDataContainer().m_CollisionPhaseData.empty()) return;
  const ProtoBlackboard& body = m_Owner->ProtoBB();
  m_Hands = {Hand{body.m_RightHandItemAttackCollision, body.m_RightHandItemWeaponCollider},
             Hand{body.m_LeftHandItemAttackCollision, body.m_LeftHandItemWeaponCollider}};
}

void BaseAbility::DeactivateCollisions() {
  for (Hand& hand : m_Hands) {
    if (hand.m_AttackCollision) hand.m_AttackCollision->Deactivate();
    if (hand.m_Weapon && hand.m_Weapon->m_WeaponColliderCount > 0) {
      if (const auto runtime = hand.m_Weapon->GetAttackCollisionComponent(0)) runtime->Deactivate();
    }
    hand = {};
  }
}

void BaseAbility::UpdateCollisionPhase(PawnContext& context, WeaponAnchors anchor) {
  const PhaseDataContainer& container = GetCurrentPhaseDataContainer();
  const int32_t index = container.GetCollisionPhaseIndexInTimeRange(anchor, ContainerTime());
  const CollisionPhaseData* phase = container.GetCollisionPhaseOverrideData(index);
  context.m_CollisionAbilityUse[size_t(anchor)] = this;
  context.m_CollisionPhaseDatas[size_t(anchor)] = phase;

  Hand& hand = m_Hands[size_t(anchor)];
  const int32_t previous = std::exchange(hand.m_CollisionIndex, index);
  if (previous == index || !hand.m_AttackCollision) return;
  if (previous != PhaseDataContainer::NoCollisionPhase) hand.m_AttackCollision->Deactivate();
  if (!phase) return;
  if (!phase->m_IsOverridingCollider) return hand.m_AttackCollision->Activate(m_DetectCollisionDelegate);
  hand.m_AttackCollision->Activate(m_DetectCollisionDelegate, phase->m_ColliderPositionOffset,
                                   phase->m_ColliderSizeModifier, phase->m_ColliderRadiusModifier);
}

// Owner

const GameTime& BaseAbility::CommandTime() const { return m_Owner->World().CommandTime(); }
float BaseAbility::AbilityTime() const { return CommandTime().DurationSinceTick(StartTick()); }

IAbilityAuthority* BaseAbility::Authority() const {
  return m_Owner->AbilitySystem().HasAuthority() ? m_Owner->World().Authority() : nullptr;
}

void BaseAbility::OnAbilitySubStateChange(int32_t previous, int32_t next) const {
  if (!IsResimulated()) m_Owner->AbilitySystem().EventMap().OnAbilitySubStateChange(m_BaseAbilityData, previous, next);
}

void BaseAbility::PushEffects(GameplayEffectSpan effects) const {
  if (!effects.empty()) m_Owner->PushGameplayEffectRequest(effects, m_Owner);
}

void BaseAbility::RequestFeedback(FeedbackTableIdentifier feedback) const {
  if (!IsResimulated()) m_Owner->AbilitySystem().Events().m_FeedbackRequested.Raise(feedback, *this);
}

void BaseAbility::WithdrawFeedback() const {
  if (!IsResimulated()) m_Owner->AbilitySystem().Events().m_FeedbackWithdrawn.Raise(*this);
}

std::span<int32_t> BaseAbility::GetAbilityParametersAnimRequestIndices() const {
  return m_AbilityParameters ? m_AbilityParameters->GetAnimRequestIndices() : std::span<int32_t>();
}

const std::string& BaseAbility::ScrutelTrackName() const { return m_Owner->ScrutelAbilityTrackName(); }

std::string BaseAbility::GetDebugDescription() const { return Format("[{0:f2}]", AbilityTime()); }

std::string BaseAbility::DescribeState(std::string_view state) const {
  return Format("[{0:f2}] - Current State = {1}", AbilityTime(), state);
}

}  // namespace Zanter
