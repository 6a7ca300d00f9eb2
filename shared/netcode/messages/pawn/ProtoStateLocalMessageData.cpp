#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"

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
  std::copy_n(m_Abilities.begin(), m_ActiveAbilitiesCount, destination.m_Abilities.begin());
  std::copy_n(m_Cooldowns.begin(), m_ActiveCooldownsCount, destination.m_Cooldowns.begin());
}

void ProtoStateLocalMessageData::LogAdditionalInfo() const {
  Logs::LogWarning(Logs::Cat::NETWORK, "Additional info on proto local: class:{0} status:{1} received health:{2}",
                   m_WeaponClass, m_IsPawnDead ? "dead" : "alive",
                   m_CommonStateData.m_GameplayAttributes[size_t(GameplayAttributeType::Health)].Value());
}

}  // namespace Zanter
