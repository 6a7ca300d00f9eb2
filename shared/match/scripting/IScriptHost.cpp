#include "shared/match/scripting/IScriptHost.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

PawnHandle::PawnHandle(const PawnProto* pawn) {
  if (!pawn) return;
  m_networkId = pawn->NetworkID();
  m_body = &pawn->GetNode();
}

PawnProto* PawnHandle::In(IScriptHost* host) const {
  PawnProto* pawn = host && m_body ? host->World().FindPawn(m_networkId) : nullptr;
  return pawn && m_body == &pawn->GetNode() ? pawn : nullptr;
}

}  // namespace Zanter
