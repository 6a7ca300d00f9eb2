#include "shared/match/scripting/BaseMonitor.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void AbilityStatusSubscription::Register(IScriptHost* host, PawnProto& pawn, const BaseAbilityData& ability,
                                         const AbilityEventMap::StatusCallback& callback) {
  Unregister(host);
  m_pawn = PawnHandle(&pawn);
  m_ability = &ability;
  m_callback = callback;
  pawn.AbilitySystem().EventMap().RegisterAbilityStatusCallback(m_ability, m_callback);
}

void AbilityStatusSubscription::Unregister(IScriptHost* host) {
  if (const PawnProto* pawn = std::exchange(m_pawn, {}).In(host)) {
    pawn->AbilitySystem().EventMap().UnregisterAbilityStatusCallback(m_ability, m_callback);
  }
}

}  // namespace Zanter
