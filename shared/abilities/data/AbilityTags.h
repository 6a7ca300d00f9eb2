#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// What a pawn is doing, and which effects it is under. Abilities and effects set tags while they are active. Other
/// abilities may require tags, or be blocked or cancelled by them. The bits are sent in messages, so don't change them.
/// All 32 are taken, but a new tag may replace one that neither the code nor a file in `content/` uses, such as
/// ContextualAttackWindow.
enum class AbilityTags : uint32_t {
  None = 0,
  Attacking = 0x1,
  Recovery = 0x2,
  Invulnerable = 0x4,
  Dodge = 0x8,
  ChainWindowTap1 = 0x10,
  ChainWindowTap2 = 0x20,
  ChainWindowTap3 = 0x40,
  ContextualAttackWindow = 0x80,
  HitReaction = 0x100,
  Sprint = 0x200,
  Block = 0x400,
  Aiming = 0x800,
  IronSights = 0x1000,
  ChainWindowSwipe1 = 0x2000,
  ChainWindowSwipe2 = 0x4000,
  ChainWindowSwipe3 = 0x8000,
  ChainWindowHold1 = 0x10000,
  ChainWindowHold2 = 0x20000,
  ChainWindowHold3 = 0x40000,
  AttackActive = 0x80000,
  AbilitySlot1 = 0x100000,
  AbilitySlot2 = 0x200000,
  AbilitySlot3 = 0x400000,
  Stun = 0x800000,
  Poison = 0x1000000,
  NoStaminaRegen = 0x2000000,
  HealthRegen = 0x4000000,
  ShieldBreak = 0x8000000,
  Dead = 0x10000000,
  ExoticMovement = 0x20000000,
  Power1 = 0x40000000,
  Power3 = 0x80000000,
};
constexpr bool EnableBitOperators(AbilityTags) { return true; }

}  // namespace Zanter
