#pragma once
#include "shared/abilities/data/AbilityTags.h"

namespace Zanter {

class AbilitySystemHandler;
class PawnProto;
class PawnSettings;
struct ControlInputClass;
struct GameplayAttributes;

/// The data that launch entries and conditions are evaluated with. It points to data of a pawn and a command, so use it
/// only within one tick.
struct DecisionContext {
  const PawnSettings* m_PawnSettings = nullptr;
  const ControlInputClass* m_Inputs = nullptr;
  const GameplayAttributes* m_Attributes = nullptr;
  const GameplayAttributes* m_TargetAttributes = nullptr;  // null if there is no target
  AbilityTags m_Tags = AbilityTags::None;
  const AbilitySystemHandler* m_AbilitySystem = nullptr;  // provides the cooldowns

  /// Sets everything except m_TargetAttributes.
  void Setup(const PawnProto& pawn, const ControlInputClass& command);
};

}  // namespace Zanter
