#include "shared/match/data/RespawnEntry.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void RespawnEntry::Setup(const PawnProto& pawn, float delay) {
  m_Pawn = &pawn;
  m_Delay = delay;
}

RespawnEntry::Status RespawnEntry::Update(float deltaTime) {
  m_ElapsedTime += deltaTime;
  if (m_Pawn && m_Pawn->IsSuspended()) return Status::PawnSuspended;
  if (m_Status == Status::InProgress && m_ElapsedTime >= m_Delay) m_Status = Status::RespawnAllowed;
  return m_Status;
}

}  // namespace Zanter
