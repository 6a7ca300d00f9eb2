#pragma once
#include "shared/abilities/data/AbilityTags.h"

namespace Zanter {

class AbilitySystemHandler;
class PawnProto;
class PawnSettings;
struct ControlInputClass;
struct GameplayAttributes;

/// What launch entries and conditions are tested against. It points into a pawn and a command, and holds for one tick.
struct DecisionContext {
  const PawnSettings* m_PawnSettings = nullptr;
  const ControlInputClass* m_Inputs = nullptr;
  const GameplayAttributes* m_Attributes = nullptr;
  const GameplayAttributes* m_TargetAttributes = nullptr;  // none without a target
  AbilityTags m_Tags = AbilityTags::None;
  const AbilitySystemHandler* m_AbilitySystem = nullptr;  // for its cooldowns

  /// Leaves the target's attributes as they are.
  void Setup(const PawnProto& pawn, const ControlInputClass& command);
};

}  // namespace Zanter
