#include "shared/abilities/system/AbilityRequest.h"

#include "base/logging/Logs.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/abilities/system/BaseAbility.h"

namespace Zanter {

void AbilityRequest::BuildAbilityRequest(ClientAbilityStatus status, Type type, const BaseAbilityData* data,
                                         const BaseAbilityStateMessageData* state) {
  m_ClientStatus = status;
  if (!state || !data) return BuildAbilityRequest(type, data);
  m_RequestType = type;
  m_RequestedAbilityData = data;
  m_AbilityId = state->m_AbilityId;
  m_AbilityStatePoolHandle = m_Pools->RequestAbilityState(data->GetPoolID(), m_AbilityState);
  if (m_AbilityState) state->CopyTo(*m_AbilityState);
}

void AbilityRequest::BuildAbilityRequest(Type type, const BaseAbilityData* data) {
  m_RequestType = type;
  m_RequestedAbilityData = data;
  m_AbilityId = m_Pools->NextAbilityId();
}

void AbilityRequest::BuildStartAbilityRequest(const BaseAbilityData* data, AbilityHandle parameters,
                                              AbilityOrigin origin) {
  BuildAbilityRequest(Type::Start, data);
  m_StartRequestOrigin = origin;
  m_AbilityParametersHandle = parameters;
}

void AbilityRequest::BuildAbilityRequestForTargetsOfOrigin(Type type, AbilityOrigin origin) {
  BuildAbilityRequest(type, nullptr);
  m_Target = RequestTarget::AbilitiesFromOrigin;
  m_TargetOrigin = origin;
}

void AbilityRequest::Reset() {
  if (m_AbilityState) m_Pools->ReturnAbilityStateToPool(m_AbilityStatePoolHandle);
  *this = AbilityRequest(*m_Pools);
}

bool AbilityRequest::Validate() const {
  if (m_Target == RequestTarget::AbilitiesFromOrigin) {
    if (m_RequestType == Type::Stop) return true;
    Logs::LogError(
        Logs::Cat::ABILITIES,
        "AbilitySystemHandler - Invalid request - Targeting multiple abilities is only supported for Stop requests.");
    return false;
  }
  if (m_RequestedAbilityData) return true;
  Logs::LogError(Logs::Cat::ABILITIES, "AbilitySystemHandler - Invalid request - no ability was specified.");
  return false;
}

bool AbilityRequest::IsAMatch(const BaseAbility& ability) const {
  return m_Target == RequestTarget::SpecifiedAbility && ability.AbilityData() == m_RequestedAbilityData;
}

}  // namespace Zanter
