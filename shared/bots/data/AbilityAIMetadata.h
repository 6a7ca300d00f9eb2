#pragma once
#include "engine/object/Object.h"
#include "engine/type/Enum.h"
#include "shared/abilities/data/AbilityTags.h"

namespace Zanter {
using namespace Engine;

/// What an ability is for a bot, and how its button is worked.
struct AbilityAIMetadata {
  /// The generic kinds, then a hundred for each weapon class.
  enum class AbilityType : int32_t {
    Unset,
    GenericSwipe,
    GenericHoldAndRelease,
    GenericTap,
    GenericDodge,
    GenericBlock,
    GenericMelee,
    GenericRanged,
    GenericSprint,
    SWSH_SwordThrow = 100,
    SWSH_RockWall,
    SWSH_ShieldBash,
    ARCH_TrapArrow = 200,
    ARCH_ExplosiveArrow,
    ARCH_PreciseShot,
    LS_FirePull = 300,
    LS_Teleport,
    ALCH_ShieldFlask = 400,
    ALCH_HealFlask,
    ALCH_AcidTrail,
  };
  enum class ActivationMode : int32_t {
    Full,            // a press, and it plays to its end
    HoldAndRelease,  // it aims or charges while the button is down
    Instant,         // a press, and the bot is free at once
    Toggle,          // it lasts while the button is down
  };

  AbilityType m_Ability = AbilityType::Unset;
  ActivationMode m_Activation = ActivationMode::Full;
  bool m_IsChainable = false;                  // part of a combo
  int32_t m_ChainOrder = 0;                    // from 0 on
  AbilityTags m_ChainTag = AbilityTags::None;  // during which the next one may follow
  bool m_IsMoveSensitive = false;              // the stick says where it goes
  bool m_UseGroundAiming = false;              // at the feet, not at the chest

  static void Describe(Schema<AbilityAIMetadata>& schema);
};
constexpr EnumSpan SpanOf(AbilityAIMetadata::AbilityType) { return {0, 402}; }

}  // namespace Zanter
