#pragma once
#include "engine/object/Object.h"
#include "engine/type/Enum.h"
#include "shared/abilities/data/AbilityTags.h"

namespace Zanter {
using namespace Engine;

/// Describes to bots what an ability is for, and how to operate its button.
struct AbilityAIMetadata {
  /// First the generic types, then a range of a hundred values for each weapon class.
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
    Full,            // press once; the bot waits until the ability has ended
    HoldAndRelease,  // hold to aim or charge, then release
    Instant,         // press once; the bot can act again immediately
    Toggle,          // active while the button is held
  };

  AbilityType m_Ability = AbilityType::Unset;
  ActivationMode m_Activation = ActivationMode::Full;
  bool m_IsChainable = false;                  // part of a combo
  int32_t m_ChainOrder = 0;                    // position in the combo, starting at 0
  AbilityTags m_ChainTag = AbilityTags::None;  // the next ability of the combo can start while this tag is set
  bool m_IsMoveSensitive = false;              // the stick controls its direction
  bool m_UseGroundAiming = false;              // bots aim at the feet instead of the chest

  static void Describe(Schema<AbilityAIMetadata>& schema);
};
constexpr EnumSpan SpanOf(AbilityAIMetadata::AbilityType) { return {0, 402}; }

}  // namespace Zanter
