#include "shared/abilities/combat/DecisionContext.h"

#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void DecisionContext::Setup(const PawnProto& pawn, const ControlInputClass& command) {
  m_PawnSettings = &pawn.Settings();
  m_Inputs = &command;
  m_Attributes = &pawn.AbilitySystem().Attributes();
  m_Tags = pawn.AbilitySystem().CurrentAbilityTags();
  m_AbilitySystem = &pawn.AbilitySystem();
}

}  // namespace Zanter
