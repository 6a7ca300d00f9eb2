#include "shared/abilities/system/AbilitySystemHandler.h"

#include "base/logging/Logs.h"
#include "engine/log/ProfileScope.h"
#include "shared/abilities/combat/DecisionContext.h"
#include "shared/abilities/effects/ActiveGameplayEffects.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/abilities/system/AbilityRequest.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

#include <algorithm>
#include <limits>

namespace Zanter {
namespace {

using SubSystem = AbilitySystemHandler::AbilitySubSystemType;

constexpr int RequestPoolSize = 20;
constexpr float NoAttribute = std::numeric_limits<float>::max();

/// Decides which ability controls the context. For each type of phase, and for the collisions of each hand, this is the
/// first ability that has such a phase.
class PhaseClaims {
public:
  void Offer(BaseAbility& ability, PawnContext& context) {
    if (Claim(m_movement, ability.IsMovementPhaseOverriden())) ability.FillMovementPhaseOverride(context);
    if (Claim(m_defense, ability.IsDefensePhaseOverriden())) ability.FillDefensePhaseOverride(context);
    if (Claim(m_camera, ability.IsCameraPhaseOverriden())) ability.FillCameraPhaseOverride(context);
    if (Claim(m_physics, ability.IsPhysicPhaseOverriden())) ability.FillPhysicPhaseOverride(context);
    if (Claim(m_animation, ability.IsAnimationPhaseOverriden())) ability.UpdateAnimationPhase(context);
    if (Claim(m_effect, ability.IsGameplayEffectPhaseOverriden())) ability.UpdateGameplayEffectPhase(context);
    for (const WeaponAnchors hand : {WeaponAnchors::RightAnchor, WeaponAnchors::LeftAnchor}) {
      if (Claim(m_collision[size_t(hand)], ability.IsCollisionPhaseOverriden(hand))) {
        ability.UpdateCollisionPhase(context, hand);
      }
    }
    if (Claim(m_feedback, ability.IsFeedbackPhaseOverriden())) ability.UpdateFeedbackPhase(context);
  }

private:
  static bool Claim(bool& isTaken, bool isWanted) { return isWanted && !std::exchange(isTaken, true); }

  bool m_movement = false, m_defense = false, m_camera = false, m_physics = false;
  bool m_animation = false, m_effect = false, m_feedback = false;
  PawnContext::PerHand<bool> m_collision{};
};

/// Players can cancel what they do, but not what happens to them: hit reactions, their death and their respawn.
bool IsCancelledByButton(const BaseAbility& ability, const PawnContext& context) {
  using enum AbilityTags;
  return context.m_Input.IsButtonPressed(ButtonType::CancelPrimaryAbility) &&
         ability.GetAbilityRunType() == RunType::Primary &&
         !HasAny(ability.GetCurrentTags(), HitReaction | Stun | Dead | ExoticMovement);
}

float ReportNoAttribute(std::string_view query, std::string_view which) {
  Logs::LogError(Logs::Cat::ABILITIES, "Error in GameplayAttributeHandler::{0} - Trying to get {1}", query, which);
  return NoAttribute;
}

}  // namespace

// Initialization and destruction

AbilitySystemHandler::AbilitySystemHandler(AbilitySubSystemType subSystems) : m_EnabledSubSystems(subSystems) {}
AbilitySystemHandler::~AbilitySystemHandler() = default;

void AbilitySystemHandler::OnInitialize(PawnProto&) {
  if (Has(SubSystem::Effects)) InitializeEffects();
  if (Has(SubSystem::Attributes)) InitializeAttributes();
  if (Has(SubSystem::Abilities)) InitializeAbilities();
}

void AbilitySystemHandler::InitializeEffects() {
  m_EnabledSubSystems |= SubSystem::Effects;
  if (!m_Effects) m_Effects = std::make_unique<ActiveGameplayEffects>(*m_PawnProto, m_Attributes);
}

void AbilitySystemHandler::InitializeAbilities() {
  m_AbilitiesUpdateType = AbilitiesUpdateType::Remote;
  m_Pools = &m_PawnProto->World().Abilities();
  const auto create = [pools = m_Pools](int) { return AbilityRequest::InitAbilityRequest(*pools); };
  m_AbilityRequestPool = std::make_unique<IndexedObjectPool<AbilityRequest>>(
      RequestPoolSize, create, &AbilityRequest::ResetAbilityRequest, 10, "Ability Request");
  for (auto* list : {&m_PendingAbilityRequestIndexes, &m_ProcessedRequestIndexes, &m_LaunchEntries}) {
    list->reserve(RequestPoolSize);
  }
  m_ActiveAbilities.reserve(MaxAbilityCount);
  m_RolledBackAbilities.reserve(MaxAbilityCount);
  m_AbilitiesToStopIndexes.reserve(MaxAbilityCount);
  m_ActiveCooldowns.reserve(MaxAbilityCount);
  m_StoppedPredictions.reserve(MaxStoppedPredictions);
  m_EventMap.Initialize(m_PawnProto->Settings().m_AbilityLaunchTable.Get());
}

void AbilitySystemHandler::OnGiveControl() { InitializeEffects(); }

/// A pawn can be removed while the match continues. Its pooled objects must then be returned.
void AbilitySystemHandler::OnDestroying() {
  if (m_Pools && m_Pools->HasPools()) {
    for (const int32_t id : m_PendingAbilityRequestIndexes) m_AbilityRequestPool->ReturnToPool(id);
    for (const auto* abilities : {&m_ActiveAbilities, &m_RolledBackAbilities}) {
      for (const AbilityHandle handle : *abilities) m_Pools->ReturnAbilityToPool(handle);
    }
  }
  m_PendingAbilityRequestIndexes.clear();
  m_ActiveAbilities.clear();
  m_RolledBackAbilities.clear();
  m_AbilityRequestPool.reset();
  m_Effects.reset();
  m_EnabledSubSystems &= SubSystem::Attributes;
}

// Requests

void AbilitySystemHandler::LaunchAbilities(const AbilityLaunchTable& table, const ControlInputClass& command) {
  m_NextLaunchTable = &table;
  if (m_PawnProto->IsDead()) return;
  DecisionContext context;
  context.Setup(*m_PawnProto, command);

  const std::lock_guard lock(m_Lock);
  m_LaunchEntries.clear();
  table.FindEntries(context, m_LaunchEntries);
  const ptrdiff_t earlier = std::ssize(m_PendingAbilityRequestIndexes);
  for (const int32_t index : m_LaunchEntries) {
    const AbilityLaunchEntry& entry = table.GetEntry(index);
    if (entry.m_Type == AbilityRequestType::Invalid) continue;
    if (entry.m_Type == AbilityRequestType::Start || IsAbilityCurrentlyActive(entry.m_AbilityData.Get())) {
      PushAbilityRequest(ClientAbilityStatus::ClientPending, entry.m_Type, entry.m_AbilityData.Get());
    }
  }
  // If two primary abilities start in one tick, the later one wins. This must be the one that the server requested.
  if (HasAuthority())
    std::rotate(m_PendingAbilityRequestIndexes.begin(), m_PendingAbilityRequestIndexes.begin() + earlier,
                m_PendingAbilityRequestIndexes.end());
}

AbilityRequest* AbilitySystemHandler::CreateAbilityRequest() {
  if (!Has(SubSystem::Abilities)) {
    Logs::LogError(Logs::Cat::ABILITIES,
                   "AbilitySystemHandler - Trying to request an Ability but the subsystem is disabled");
    return nullptr;
  }
  const std::lock_guard lock(m_Lock);
  AbilityRequest* request = nullptr;
  m_PendingAbilityRequestIndexes.push_back(m_AbilityRequestPool->CreateElement(request));
  return request;
}

void AbilitySystemHandler::PushAbilityRequest(ClientAbilityStatus status, AbilityRequestType type,
                                              const BaseAbilityData* data, const BaseAbilityStateMessageData* state) {
  const std::lock_guard lock(m_Lock);  // so that no tick processes an incomplete request
  if (AbilityRequest* request = CreateAbilityRequest()) request->BuildAbilityRequest(status, type, data, state);
}

GameplayEffectRequest* AbilitySystemHandler::RequestGameplayEffectRequest() {
  const std::lock_guard lock(m_Lock);
  return m_Effects ? &m_Effects->CreateRequest() : nullptr;
}

// Simulation of a tick

void AbilitySystemHandler::OnCommandTick(const GameTime& time, PawnContext& context) {
  m_IsResimulating = IsLocalPredictionEnabled() && time.m_tick <= m_NewestTick;
  m_NewestTick = std::max(m_NewestTick, time.m_tick);
  m_LaunchTable = std::exchange(m_NextLaunchTable, nullptr);
  {
    const std::lock_guard lock(m_Lock);
    m_Tags.m_AbilityTags = m_Tags.m_LastFramesAbilityTags;
    ProcessPendingAbilityRequests(context);
    if (!m_RolledBackAbilities.empty()) AbandonRolledBackAbilities(time.m_tick);
    if (m_Effects) m_Tags.m_AbilityTags |= m_Effects->ProcessPendingRequests();
  }
  m_Tags.m_LastFramesAbilityTags = AbilityTags::None;
  UpdateAbilities(time.m_tickDuration, context);
  if (m_Effects) m_Tags.m_LastFramesAbilityTags |= m_Effects->Update(time.m_tickDuration);
  if (HasAuthority()) std::erase_if(m_ActiveCooldowns, [&](const auto& one) { return one.IsCooldownElapsed(time); });
}

/// Requests that are added during this call are processed in the next tick.
void AbilitySystemHandler::ProcessPendingAbilityRequests(const PawnContext& context) {
  m_ProcessedRequestIndexes.clear();
  m_ProcessedRequestIndexes.swap(m_PendingAbilityRequestIndexes);
  for (const int32_t id : m_ProcessedRequestIndexes) {
    const AbilityRequest* request = m_AbilityRequestPool->GetElement(id, false);
    if (!request) {
      Logs::LogError(Logs::Cat::ABILITIES,
                     "AbilitySystemHandler - Invalid pending request ID - there is a mismatch with the pool state.");
      continue;
    }
    if (request->Validate()) ProcessRequest(*request, context);
    m_AbilityRequestPool->ReturnToPool(id);
  }
  ForEachActiveAbility([&](const BaseAbility& ability) {
    // For an ability started by the server, the server has already applied the cost.
    const bool isNew =
        ability.StartTick() == CommandTime().m_tick && ability.ClientStatus() != ClientAbilityStatus::ServerInitiated;
    // Another ability that has started in the same tick can stop this one before it does anything.
    if (!isNew || ShouldStop(ability, context)) return;
    AbilityUtils::ApplyCost(*ability.AbilityData(), *m_PawnProto);
    if (!ability.AbilityData()->m_StartCooldownOnStop) StartCooldown(*ability.AbilityData());
  });
}

void AbilitySystemHandler::ProcessRequest(const AbilityRequest& request, const PawnContext& context) {
  const AbilityRequestType type = request.RequestType();
  if (type == AbilityRequestType::Start) return ProcessStartRequest(request);
  if (!m_IsResimulating) {
    m_EventMap.OnAbilityClientStatusChange(request.RequestedAbilityData(), request.ClientStatus());
  }
  ForEachActiveAbility([&](BaseAbility& ability) {
    if (!request.IsAMatch(ability)) return;
    if (type == AbilityRequestType::Input && !IsCancelledByButton(ability, context)) ability.QueueInput();
    if (type == AbilityRequestType::Stop) ability.MarkForStop();
  });
}

/// Uses the tags of the previous tick, so abilities that start in the same tick don't affect each other.
bool AbilitySystemHandler::CanStart(const BaseAbilityData& data) const {
  return AbilityUtils::CheckCost(data, m_Attributes, m_PawnProto->Settings()) &&
         !HasLockedAbilityTags(data.GetAllTags()) &&
         !HasAny(m_Tags.m_LastFramesAbilityTags, data.m_ActivationBlockedTags) &&
         HasAll(m_Tags.m_LastFramesAbilityTags, data.m_ActivationRequiredTags);
}

void AbilitySystemHandler::ProcessStartRequest(const AbilityRequest& request) {
  const ProfileScope scope("AbilitySystemHandler.StartRequest");
  const BaseAbilityData& data = *request.RequestedAbilityData();
  // For an ability started by the server, the server has already checked the conditions.
  const bool isOrdered = request.ClientStatus() == ClientAbilityStatus::ServerInitiated;
  const int32_t startTick = request.AbilityState() ? request.AbilityState()->m_StartTick : CommandTime().m_tick;
  BaseAbility* ability = nullptr;
  const AbilityHandle handle = isOrdered || CanStart(data) ? RequestAbility(data, startTick, ability) : AbilityHandle();
  const bool isNews = ability ? !ability->WasSimulatedBefore() : !m_IsResimulating;
  if (isNews) m_EventMap.OnAbilityClientStatusChange(&data, request.ClientStatus());
  if (!ability) {
    if (isNews) m_EventMap.OnAbilityStatusChange(&data, AbilityStatus::Failed);
    const AbilityHandle parameters = request.AbilityParametersHandle();
    if (parameters.IsValid()) m_PawnProto->World().AbilityParameters().ReturnToPool(parameters);
    return;
  }

  ability->Initialize(data, *m_PawnProto, request);
  ability->Start();
  if (request.AbilityState()) ability->ApplyStartRollback(*request.AbilityState());
  MakeRoomFor(*ability);
  m_ActiveAbilities.push_back(handle);
  if (isNews) m_EventMap.OnAbilityStatusChange(&data, AbilityStatus::Running);
  m_Tags.m_AbilityTags |= ability->GetCurrentTags();
}

/// Stops the other primary abilities if this is a primary one.
void AbilitySystemHandler::MakeRoomFor(const BaseAbility& ability) const {
  if (ability.GetAbilityRunType() != RunType::Primary) return;
  ForEachActiveAbility([&](BaseAbility& other) {
    if (&other != &ability && other.GetAbilityRunType() == RunType::Primary) other.MarkForStop();
  });
}

void AbilitySystemHandler::UpdateAbilities(float deltaTime, PawnContext& context) {
  PhaseClaims claims;
  for (size_t i = 0; i < m_ActiveAbilities.size(); ++i) {
    BaseAbility* ability = GetActiveAbility(i);
    if (!ability) continue;
    const AbilityStatus status = ability->Update(deltaTime);
    if (status == AbilityStatus::Done) StopAbilityAt(i, *ability);
    if (status == AbilityStatus::Done || status == AbilityStatus::Stopped) continue;
    claims.Offer(*ability, context);
    m_Tags.m_LastFramesAbilityTags |= ability->GetCurrentTags();
  }
  for (size_t i = 0; i < m_ActiveAbilities.size(); ++i) {
    BaseAbility* ability = GetActiveAbility(i);
    if (ability && ShouldStop(*ability, context)) StopAbilityAt(i, *ability);
  }
  RemoveStoppedAbilities();
}

bool AbilitySystemHandler::ShouldStop(const BaseAbility& ability, const PawnContext& context) const {
  return IsCancelledByButton(ability, context) || HasAny(ability.GetCurrentCancelTags(), m_Tags.m_AbilityTags) ||
         ability.IsMarkedForStop() || m_ShouldCancelAll;
}

void AbilitySystemHandler::StopAbilityAt(size_t position, BaseAbility& ability) {
  const bool wasAiming = HasAny(ability.GetCurrentTags(), AbilityTags::Aiming);
  ability.Stop();
  if (std::ranges::count(m_AbilitiesToStopIndexes, position)) {
    return Logs::LogVerbose(Logs::Cat::ABILITIES, "Tried to add index {0} but it already inserted", position);
  }
  m_AbilitiesToStopIndexes.push_back(position);
  if (ability.AbilityData()->m_StartCooldownOnStop) StartCooldown(*ability.AbilityData());
  if (wasAiming && HasAuthority()) ClearCooldown(ability.AbilityData());  // it was cancelled before use
  OnAbilityStopPrediction(ability);
}

void AbilitySystemHandler::RemoveStoppedAbilities() {
  std::ranges::sort(m_AbilitiesToStopIndexes, std::greater());
  for (const size_t position : m_AbilitiesToStopIndexes) {
    const BaseAbility& ability = *GetActiveAbility(position);
    if (!ability.HasEndedBefore()) m_EventMap.OnAbilityStatusChange(ability.AbilityData(), AbilityStatus::Stopped);
    m_Pools->ReturnAbilityToPool(m_ActiveAbilities[position]);
    m_ActiveAbilities.erase(m_ActiveAbilities.begin() + ptrdiff_t(position));
  }
  m_AbilitiesToStopIndexes.clear();
}

// Queries

const GameTime& AbilitySystemHandler::CommandTime() const { return m_PawnProto->World().CommandTime(); }

float AbilitySystemHandler::GetAttributeValue(GameplayAttributeType type) const {
  if (Has(SubSystem::Attributes) && type < GameplayAttributeType::Count) return m_Attributes[type].Value();
  return ReportNoAttribute("GetAttributeValue", "an attribute when you don't have access to it");
}

float AbilitySystemHandler::GetAttributeRatio(GameplayAttributeType type) const {
  if (!Has(SubSystem::Attributes)) {
    return ReportNoAttribute("GetAttributeRatio", "an attribute when you don't have access to it");
  }
  if (type >= GameplayAttributeType::Count) return ReportNoAttribute("GetAttributeRatio", "an invalid attribute");
  const GameplayAttribute& attribute = m_Attributes[type];
  return attribute.m_MaxValue == 0 ? 0 : attribute.Value() / attribute.m_MaxValue;
}

BaseAbility* AbilitySystemHandler::GetActiveAbility(size_t position) const {
  const AbilityHandle handle = m_ActiveAbilities[position];
  BaseAbility* ability = m_Pools->TryGetAbility(handle);
  if (!ability) {
    Logs::LogError(Logs::Cat::ABILITIES, "The active ability list holds an invalid ability: pool {0}, entry {1}",
                   handle.PoolID(), handle.PoolEntryIndex());
  }
  return ability;
}

BaseAbility* AbilitySystemHandler::FindActiveAbility(const BaseAbilityData* data) const {
  return FindAbility([&](const BaseAbility& ability) { return ability.AbilityData() == data; });
}

/// Soft hit reactions come last, so that players see an attack that begins during one.
const BaseAbility* AbilitySystemHandler::AnimatingAbility(
    const std::function<bool(const BaseAbility&)>& accepts) const {
  // The state's phase index is out of date while another ability animates the pawn.
  const auto isAnimating = [&](const BaseAbility& ability) {
    return ability.GetCurrentPhaseDataContainer().IsAnimationPhaseOverriden(ability.ContainerTime()) &&
           (!accepts || accepts(ability));
  };
  const BaseAbility* action = FindAbility([&](const BaseAbility& ability) {
    const bool isReaction = ability.AbilityData()->GetPoolID() == AbilityPoolID::HitReaction;
    return !(isReaction && ability.GetAbilityRunType() == RunType::Parallel) && isAnimating(ability);
  });
  return action ? action : FindAbility(isAnimating);
}

int32_t AbilitySystemHandler::GetActiveAbilityStartTick(const BaseAbilityData* data) const {
  const BaseAbility* ability = FindActiveAbility(data);
  return ability ? ability->StartTick() : GameTime::InvalidTick;
}

AbilityHandle AbilitySystemHandler::GetActiveAbilityHandle(const BaseAbility& ability) const {
  const auto found = std::ranges::find(m_ActiveAbilities, &ability,
                                       [&](AbilityHandle handle) { return m_Pools->TryGetAbility(handle); });
  return found == m_ActiveAbilities.end() ? AbilityHandle() : *found;
}

void AbilitySystemHandler::BuildDebugAbilitiesList(std::vector<const BaseAbility*>& abilities) const {
  abilities.clear();
  ForEachActiveAbility([&](const BaseAbility& ability) { abilities.push_back(&ability); });
}

bool AbilitySystemHandler::IsAbilityOnCooldown(const BaseAbilityData* data, float& remainingTime) const {
  const GameTime& now = CommandTime();
  const auto found = std::ranges::find_if(m_ActiveCooldowns, [&](const CooldownHandle& cooldown) {
    return cooldown.m_AbilityIdentifier == data && !cooldown.IsCooldownElapsed(now);
  });
  const bool isCoolingDown = found != m_ActiveCooldowns.end();
  remainingTime = isCoolingDown ? found->GetRemainingCooldownTime(now) : -1;
  return isCoolingDown;
}

}  // namespace Zanter
