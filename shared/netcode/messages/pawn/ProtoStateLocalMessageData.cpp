#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"

#include "shared/netcode/codec/ExactFloats.h"

namespace Zanter {

void ProtoStateLocalMessageData::CopyTo(ProtoStateLocalMessageData& destination) const {
  m_CommonStateData.CopyTo(destination.m_CommonStateData);
  destination.m_ActionStateData = m_ActionStateData;
  destination.m_SwipeAttackData = m_SwipeAttackData;
  destination.m_LastCommandTickUsedByServer = m_LastCommandTickUsedByServer;
  destination.m_LastServerReceivedInputTick = m_LastServerReceivedInputTick;
  destination.m_TargetID = m_TargetID;
  destination.m_LockedAbilityTags = m_LockedAbilityTags;
  destination.m_IsMovementAllowed = m_IsMovementAllowed;
  destination.m_ActiveAbilitiesCount = m_ActiveAbilitiesCount;
  destination.m_ActiveCooldownsCount = m_ActiveCooldownsCount;
  destination.m_Unreplicated = m_Unreplicated;
  std::copy_n(m_Abilities.begin(), m_ActiveAbilitiesCount, destination.m_Abilities.begin());
  std::copy_n(m_Cooldowns.begin(), m_ActiveCooldownsCount, destination.m_Cooldowns.begin());
}

/// If the server has used no command for this tick, it hasn't decided about abilities that were started by commands, so
/// the predicted ones are kept. Tags result from the active abilities. If a predicted one isn't active on the server,
/// the tags must be collected again.
void ProtoStateLocalMessageData::CopyUnreplicatedFrom(const ProtoStateLocalMessageData& predicted) {
  int32_t shared = 0;
  for (const AbilityMessageData& theirs :
       std::span(predicted.m_Abilities).first(size_t(predicted.m_ActiveAbilitiesCount))) {
    const std::span listed = std::span(m_Abilities).first(size_t(m_ActiveAbilitiesCount));
    const auto same = std::ranges::find_if(listed, [&](const auto& entry) { return entry.IsSameRun(theirs); });
    if (same != listed.end()) {
      same->CopyUnreplicatedFrom(theirs);
      ++shared;
    } else if (m_LastCommandTickUsedByServer == 0 && m_ActiveAbilitiesCount < MaxConcurrentAbilities) {
      m_Abilities[size_t(m_ActiveAbilitiesCount++)] = theirs;
      ++shared;
    }
  }
  const ProtoStateMessageData& common = predicted.m_CommonStateData;
  if (Distance(m_CommonStateData.m_Position, common.m_Position) < MessageCompressors::DefaultPrecision) {
    m_CommonStateData.m_Position = common.m_Position;
  }
  TakeExactFloats(m_ActionStateData, predicted.m_ActionStateData);
  for (size_t i = 0; i < m_CommonStateData.m_GameplayAttributes.size(); ++i) {
    GameplayAttribute& attribute = m_CommonStateData.m_GameplayAttributes[i];
    const GameplayAttribute& exact = common.m_GameplayAttributes[i];
    if (Abs(attribute.Value() - exact.Value()) < MessageCompressors::DefaultPrecision) attribute = exact;
  }
  m_Unreplicated = predicted.m_Unreplicated;
  if (shared != predicted.m_ActiveAbilitiesCount) m_Unreplicated.m_Tags.reset();
}

void ProtoStateLocalMessageData::LogAdditionalInfo() const {
  Logs::LogWarning(Logs::Cat::NETWORK, "Additional info on proto local: class:{0} status:{1} received health:{2}",
                   m_WeaponClass, m_IsPawnDead ? "dead" : "alive",
                   m_CommonStateData.m_GameplayAttributes[size_t(GameplayAttributeType::Health)].Value());
}

}  // namespace Zanter
