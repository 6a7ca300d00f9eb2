// The parts of the ability system that read and write snapshots. Client and server identify a run of an ability by its
// data and its start tick. The client status of a run depends on the server's list of running abilities:
//
//   ClientPending    started by this client
//   ClientApproved   the server lists it as well
//   ClientRejected   the server has processed later commands, but doesn't list it; the client stops it
//   ServerInitiated  only the server lists it; the client starts it, unless it has already ended here
//   ServerStopped    the server no longer lists it; the client stops it
#include "base/logging/Logs.h"
#include "base/math/GameplayMathHelpers.h"
#include "base/pools/IndexedObjectPool.h"
#include "engine/log/ProfileScope.h"
#include "shared/abilities/effects/ActiveGameplayEffects.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/abilities/system/AbilityRequest.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"

#include <algorithm>

namespace Zanter {
namespace {

constexpr size_t RecordCapacity = ProtoStateLocalMessageData::MaxConcurrentAbilities;

std::span<const AbilityMessageData> ActiveAbilitiesOf(const ProtoStateLocalMessageData& state) {
  return std::span(state.m_Abilities).first(size_t(state.m_ActiveAbilitiesCount));
}

bool IsRunOf(const AbilityMessageData& entry, int32_t dataID, int32_t startTick) {
  return !entry.IsEmpty() && entry.m_AbilityID == dataID && entry.AbilityStateData()->m_StartTick == startTick;
}

/// Leaves the entry empty if the ability isn't in the table of abilities.
void WriteRun(const BaseAbility& ability, AbilityMessageData& entry) {
  if (ability.AbilityDataID() < 0) return entry.Clear();
  ability.AbilityState().CopyTo(*entry.SetAbility(ability.AbilityDataID(), ability.AbilityData()->GetPoolID()));
}

int32_t ShiftTick(int32_t tick, int64_t ticks) {
  using Limits = std::numeric_limits<int32_t>;
  return int32_t(std::clamp<int64_t>(tick + ticks, Limits::min(), Limits::max()));
}

}  // namespace

// Writing

void AbilitySystemHandler::FillProtoState(ProtoStateMessageData& state) const {
  if (!Has(AbilitySubSystemType::Attributes)) return;
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    const auto type = GameplayAttributeType(i);
    if (m_PawnProto->Settings().Uses(type)) state.m_GameplayAttributes[i] = m_Attributes[type];
  }
}

void AbilitySystemHandler::FillProtoState(ProtoStateLocalMessageData& state) const {
  state.m_LockedAbilityTags = int32_t(m_LockedAbilityTags);
  if (!Has(AbilitySubSystemType::Abilities)) return;
  FillCooldowns(state);
  FillAbilities(state);
  state.m_Unreplicated.m_Tags = m_Tags;
  state.m_Unreplicated.m_LaunchTable = m_LaunchTable;
  if (m_Effects) m_Effects->SavePending(state.m_Unreplicated.m_PendingEffects);
}

void AbilitySystemHandler::FillCooldowns(ProtoStateLocalMessageData& state) const {
  state.m_ActiveCooldownsCount = 0;
  if (m_ActiveCooldowns.size() > RecordCapacity) {
    return Logs::LogError(
        Logs::Cat::ABILITIES,
        "AbilitySystemHandler - Too Many cooldowns running concurrently - Active cooldowns = {0} - Capacity = {1}",
        m_ActiveCooldowns.size(), RecordCapacity);
  }
  for (const CooldownHandle& cooldown : m_ActiveCooldowns) {
    CooldownMessageData& entry = state.m_Cooldowns[size_t(state.m_ActiveCooldownsCount++)];
    entry.m_AbilityID = m_PawnProto->World().Tables().ResolveAbilityID(cooldown.m_AbilityIdentifier);
    entry.m_EndTick = cooldown.m_EndTick;
  }
}

void AbilitySystemHandler::FillAbilities(ProtoStateLocalMessageData& state) const {
  state.m_ActiveAbilitiesCount = 0;
  if (m_ActiveAbilities.size() > RecordCapacity) {
    return Logs::LogError(
        Logs::Cat::ABILITIES,
        "AbilitySystemHandler - Too Many abilities running concurrently - Active Abilities = {0} - Capacity = {1}",
        m_ActiveAbilities.size(), RecordCapacity);
  }
  ForEachActiveAbility([&](const BaseAbility& ability) {
    WriteRun(ability, state.m_Abilities[size_t(state.m_ActiveAbilitiesCount++)]);
  });
}

void AbilitySystemHandler::FillProtoState(ProtoStateRemoteMessageData& state) const {
  const BaseAbility* ability = AnimatingAbility();
  state.m_HasAnimatingAbility = ability != nullptr;
  if (ability) WriteRun(*ability, state.m_AnimatingAbility);
}

// Local player's pawn

void AbilitySystemHandler::LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                                          const PawnPredictionContext& prediction) {
  const ProfileScope scope("AbilitySystemHandler.LoadLocalProtoState");
  SetLockedAbilityTags(AbilityTags(state.m_LockedAbilityTags));
  LoadCooldowns(state);
  if (prediction.IsRollback()) LoadAttributes(state.m_CommonStateData);
  if (!Has(AbilitySubSystemType::Abilities)) return;

  UpdateAbilityStopPredictions(state.m_LastCommandTickUsedByServer);
  if (prediction.IsRollback() && IsLocalPredictionEnabled()) return RollBack(state, serverTick);
  for (const AbilityMessageData& entry : ActiveAbilitiesOf(state)) LoadListedAbility(entry, prediction.IsRollback());
  StopUnlistedAbilities(state);
}

void AbilitySystemHandler::LoadAttributes(const ProtoStateMessageData& state) {
  if (!Has(AbilitySubSystemType::Attributes)) return;
  for (size_t i = 0; i < state.m_GameplayAttributes.size(); ++i) {
    const auto type = GameplayAttributeType(i);
    if (m_PawnProto->Settings().Uses(type)) m_Attributes[type] = state.m_GameplayAttributes[i];
  }
}

void AbilitySystemHandler::LoadCooldowns(const ProtoStateLocalMessageData& state) {
  m_ActiveCooldowns.clear();
  for (const auto& entry : std::span(state.m_Cooldowns).first(size_t(state.m_ActiveCooldownsCount))) {
    const BaseAbilityData* data = m_PawnProto->World().Tables().ResolveAbility(entry.m_AbilityID);
    if (data) m_ActiveCooldowns.push_back({data, entry.m_EndTick});
  }
}

void AbilitySystemHandler::LoadListedAbility(const AbilityMessageData& entry, bool isRollback) {
  const BaseAbilityData* data = m_PawnProto->World().Tables().ResolveAbility(entry.m_AbilityID);
  if (!data) return;
  const BaseAbilityStateMessageData& state = *entry.AbilityStateData();
  BaseAbility* ability = GetAbility(entry);
  if (!ability) {
    if (IsAbilityRequestQueued(data) || WasAbilityStopPredicted(entry)) return;
    return PushAbilityRequest(ClientAbilityStatus::ServerInitiated, AbilityRequestType::Start, data, &state);
  }
  if (ability->ClientStatus() == ClientAbilityStatus::ClientApproved) ability->OnLoadProtoState(state);
  Approve(*ability);
  if (isRollback) ability->ApplyRollback(state);
}

void AbilitySystemHandler::Approve(BaseAbility& ability) {
  if (ability.ClientStatus() != ClientAbilityStatus::ClientPending) return;
  ability.Approve();
  m_EventMap.OnAbilityClientStatusChange(ability.AbilityData(), ClientAbilityStatus::ClientApproved);
}

void AbilitySystemHandler::StopUnlistedAbilities(const ProtoStateLocalMessageData& state) {
  ForEachActiveAbility([&](const BaseAbility& ability) {
    const auto isIt = [&](const auto& entry) { return IsRunOf(entry, ability.AbilityDataID(), ability.StartTick()); };
    if (ability.ClientStatus() == ClientAbilityStatus::ClientPending) {
      if (ability.StartTick() < state.m_LastCommandTickUsedByServer) {
        PushStop(ClientAbilityStatus::ClientRejected, ability);
      }
    } else if (std::ranges::none_of(ActiveAbilitiesOf(state), isIt)) {
      PushStop(ClientAbilityStatus::ServerStopped, ability);
    }
  });
}

/// Does nothing if a stop is already queued, because snapshots may arrive while the pawn doesn't tick.
void AbilitySystemHandler::PushStop(ClientAbilityStatus status, const BaseAbility& ability) {
  if (IsAbilityRequestQueued(ability.AbilityData(), AbilityRequestType::Stop)) return;
  PushAbilityRequest(status, AbilityRequestType::Stop, ability.AbilityData(), &ability.AbilityState());
}

// Rollbacks

/// Restores the abilities that were running on the server after this tick, in the same order, even if they have ended
/// here. Abilities that started later are kept aside. The resimulation repeats the commands, which start them again
/// unless the circumstances have changed.
void AbilitySystemHandler::RollBack(const ProtoStateLocalMessageData& state, int32_t serverTick) {
  const std::lock_guard lock(m_Lock);
  for (const int32_t id : m_PendingAbilityRequestIndexes) m_AbilityRequestPool->ReturnToPool(id);
  m_PendingAbilityRequestIndexes.clear();

  ForEachActiveAbility([&](BaseAbility& ability) { ability.ExpectResimulation(m_NewestTick, false); });
  m_RolledBackAbilities.insert(m_RolledBackAbilities.end(), m_ActiveAbilities.begin(), m_ActiveAbilities.end());
  m_ActiveAbilities.clear();
  for (const AbilityMessageData& entry : ActiveAbilitiesOf(state)) ResumeAbility(entry);
  if (state.m_LastCommandTickUsedByServer > 0) ForEachActiveAbility([&](BaseAbility& ability) { Approve(ability); });
  AbandonRolledBackAbilities(serverTick);
  RestoreTags(state.m_Unreplicated.m_Tags);
  if (m_Effects) m_Effects->RestorePending(state.m_Unreplicated.m_PendingEffects);
}

void AbilitySystemHandler::ResumeAbility(const AbilityMessageData& entry) {
  const BaseAbilityData* data = m_PawnProto->World().Tables().ResolveAbility(entry.m_AbilityID);
  if (!data) return;
  const BaseAbilityStateMessageData& state = *entry.AbilityStateData();
  const AbilityHandle rolledBack = TakeRolledBackAbility(entry.m_AbilityID, state.m_StartTick);
  if (BaseAbility* ability = rolledBack.IsValid() ? m_Pools->TryGetAbility(rolledBack) : nullptr) {
    m_ActiveAbilities.push_back(rolledBack);
    return ability->ApplyRollback(state);
  }
  AbilityRequest start(*m_Pools);
  start.BuildAbilityRequest(ClientAbilityStatus::ServerInitiated, AbilityRequestType::Start, data, &state);
  ProcessStartRequest(start);
  start.Reset();
}

/// Reuses the object of a run that was already simulated before a rollback, because it stores which feedback the player
/// has already seen and heard.
AbilityHandle AbilitySystemHandler::RequestAbility(const BaseAbilityData& data, int32_t startTick,
                                                   BaseAbility*& ability) {
  if (!IsLocalPredictionEnabled()) return m_Pools->RequestAbility(data.GetPoolID(), ability);
  const int32_t dataID = m_PawnProto->World().Tables().ResolveAbilityID(&data);
  const AbilityHandle rolledBack = TakeRolledBackAbility(dataID, startTick);
  ability = rolledBack.IsValid() ? m_Pools->TryGetAbility(rolledBack) : nullptr;
  if (ability) return rolledBack;

  const AbilityHandle handle = m_Pools->RequestAbility(data.GetPoolID(), ability);
  const AbilityPrediction* const stopped = FindStopPrediction(dataID, startTick);
  if (ability && stopped) ability->ExpectResimulation(stopped->m_EndTick, true);
  return handle;
}

AbilityHandle AbilitySystemHandler::TakeRolledBackAbility(int32_t dataID, int32_t startTick) {
  const auto found = std::ranges::find_if(m_RolledBackAbilities, [&](AbilityHandle handle) {
    const BaseAbility* ability = m_Pools->TryGetAbility(handle);
    return ability && ability->AbilityDataID() == dataID && ability->StartTick() == startTick;
  });
  if (found == m_RolledBackAbilities.end()) return {};
  const AbilityHandle handle = *found;
  m_RolledBackAbilities.erase(found);
  return handle;
}

/// Ends the abilities that should have started again by this tick, but haven't.
void AbilitySystemHandler::AbandonRolledBackAbilities(int32_t tick) {
  std::erase_if(m_RolledBackAbilities, [&](AbilityHandle handle) {
    BaseAbility* ability = m_Pools->TryGetAbility(handle);
    if (ability && ability->StartTick() > tick) return false;
    if (!ability) return true;
    const BaseAbilityData* data = ability->AbilityData();
    const bool isPredicted = ability->ClientStatus() == ClientAbilityStatus::ClientPending;
    using enum ClientAbilityStatus;
    m_EventMap.OnAbilityClientStatusChange(data, isPredicted ? ClientRejected : ServerStopped);
    ability->Abandon();
    m_EventMap.OnAbilityStatusChange(data, AbilityStatus::Stopped);
    m_Pools->ReturnAbilityToPool(handle);
    return true;
  });
}

/// Without stored tags, collects those of all abilities. Otherwise it adds those of abilities that the server has
/// started, such as a hit reaction, because the prediction may not have known about them.
void AbilitySystemHandler::RestoreTags(const std::optional<UnreplicatedPawnState::Tags>& tags) {
  m_Tags = tags.value_or(UnreplicatedPawnState::Tags());
  ForEachActiveAbility([&](const BaseAbility& ability) {
    if (tags && ability.ClientStatus() != ClientAbilityStatus::ServerInitiated) return;
    m_Tags.m_AbilityTags |= ability.GetCurrentTags();
    m_Tags.m_LastFramesAbilityTags |= ability.GetCurrentTags();
  });
}

// Lookup of runs

BaseAbility* AbilitySystemHandler::GetAbility(const AbilityMessageData& entry) const {
  return FindAbility([&](const BaseAbility& one) { return IsRunOf(entry, one.AbilityDataID(), one.StartTick()); });
}

bool AbilitySystemHandler::IsAbilityRequestQueued(const BaseAbilityData* data, AbilityRequestType type) const {
  const std::lock_guard lock(m_Lock);
  return std::ranges::any_of(m_PendingAbilityRequestIndexes, [&](int32_t id) {
    const AbilityRequest& request = *m_AbilityRequestPool->GetElement(id);
    return request.RequestedAbilityData() == data &&
           (type == AbilityRequestType::Invalid || request.RequestType() == type);
  });
}

bool AbilitySystemHandler::WasAbilityStopPredicted(const AbilityMessageData& entry) const {
  return !entry.IsEmpty() && FindStopPrediction(entry.m_AbilityID, entry.AbilityStateData()->m_StartTick);
}

const AbilitySystemHandler::AbilityPrediction* AbilitySystemHandler::FindStopPrediction(int32_t dataID,
                                                                                        int32_t startTick) const {
  const auto found = std::ranges::find_if(m_StoppedPredictions, [&](const AbilityPrediction& stop) {
    return stop.m_AbilityDataID == dataID && stop.m_StartTick == startTick;
  });
  return found == m_StoppedPredictions.end() ? nullptr : &*found;
}

/// Removes the stops that the server has already processed.
void AbilitySystemHandler::UpdateAbilityStopPredictions(int32_t ackTick) {
  std::erase_if(m_StoppedPredictions, [&](const AbilityPrediction& stop) { return stop.m_EndTick < ackTick; });
}

void AbilitySystemHandler::OnAbilityStopPrediction(const BaseAbility& ability) {
  if (!IsLocalPredictionEnabled()) return;
  // The run may have ended before, if this is a resimulation.
  std::erase_if(m_StoppedPredictions, [&](const AbilityPrediction& stop) {
    return stop.m_AbilityDataID == ability.AbilityDataID() && stop.m_StartTick == ability.StartTick();
  });
  if (m_StoppedPredictions.size() == MaxStoppedPredictions) m_StoppedPredictions.erase(m_StoppedPredictions.begin());
  m_StoppedPredictions.push_back({ability.AbilityDataID(), ability.StartTick(), CommandTime().m_tick});
}

int32_t AbilitySystemHandler::EvaluateRollbackingAbility(const ProtoStateLocalMessageData& server,
                                                         const ProtoStateLocalMessageData& predicted) const {
  for (const AbilityMessageData& entry : ActiveAbilitiesOf(server)) {
    const auto isSame = [&](const AbilityMessageData& other) { return other.IsSameRun(entry); };
    if (entry.IsEmpty() || std::ranges::any_of(ActiveAbilitiesOf(predicted), isSame) || WasAbilityStopPredicted(entry))
      continue;
    return entry.m_AbilityID;
  }
  return -1;
}

GameplayAttributeType AbilitySystemHandler::EvaluateRollbackingAttribute(const ProtoStateLocalMessageData& server,
                                                                         const ProtoStateLocalMessageData& predicted) {
  const auto &theirs = server.m_CommonStateData.m_GameplayAttributes,
             &ours = predicted.m_CommonStateData.m_GameplayAttributes;
  for (size_t i = 0; i < theirs.size(); ++i) {
    if (!GameplayMathHelpers::EqualsWithEpsilon(theirs[i].Value(), ours[i].Value())) return GameplayAttributeType(i);
  }
  return GameplayAttributeType::None;
}

// Pawns of other players

/// Runs the one ability that the server specifies. Its start tick is converted to this client's clock.
void AbilitySystemHandler::LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) {
  const ProfileScope scope("AbilitySystemHandler.LoadRemoteProtoState");
  LoadAttributes(state.m_CommonStateData);
  if (!Has(AbilitySubSystemType::Abilities)) return;

  const AbilityMessageData& entry = state.m_AnimatingAbility;
  const BaseAbilityData* data =
      state.m_HasAnimatingAbility ? m_PawnProto->World().Tables().ResolveAbility(entry.m_AbilityID) : nullptr;
  const BaseAbilityStateMessageData* received = entry.AbilityStateData();
  bool isMatched = false;
  ForEachActiveAbility([&](BaseAbility& ability) {
    if (ability.AbilityData() != data || ability.AbilityId() != received->m_AbilityId) {
      return PushStop(ClientAbilityStatus::ServerStopped, ability);
    }
    BaseAbilityStateMessageData& state = ability.AbilityState();
    const bool isNewContainer = state.m_CurrentPhaseContainerLoopTag != received->m_CurrentPhaseContainerLoopTag;
    const int32_t startTick = state.m_StartTick, feedback = state.m_CurrentFeedbackPhaseIndex;
    received->CopyTo(state);
    state.m_StartTick = startTick;
    // Feedback starts when this index changes, so the received value must not be copied.
    state.m_CurrentFeedbackPhaseIndex = isNewContainer ? BaseAbility::InvalidPhaseIndex : feedback;
    if (isNewContainer) Events().m_FeedbackWithdrawn.Raise(ability);
    isMatched = true;
  });
  if (!data || isMatched || IsAbilityRequestQueued(data)) return;

  AbilityRequest& start = *CreateAbilityRequest();
  start.BuildAbilityRequest(ClientAbilityStatus::ServerInitiated, AbilityRequestType::Start, data, received);
  if (BaseAbilityStateMessageData* copy = start.AbilityState()) {
    copy->m_StartTick = ShiftTick(copy->m_StartTick, int64_t(CommandTime().m_tick) - serverTick);
  }
}

}  // namespace Zanter
