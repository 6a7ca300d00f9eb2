#pragma once
#include <cstdint>

namespace Zanter {

/// Events for which a pawn gives feedback. The pawn's feedback tables define the sounds and effects for each.
enum class FeedbackTableIdentifier : int32_t {
  None,
  SimpleAttack_HitReceived,
  SimpleAttack_HitBlocked,
  SimpleAttack_HitEnv,  // a power or a shot was aimed too close to the fence or wall of a base
  BlockActive,
  OutOfStaminaStart,
  OutOfStaminaStop,
  OnDeath,
  BlockedSimpleAttackContact,
  NormalSimpleAttackContact,
  CriticalSimpleAttackContact,
  BlockedRangedContact,
  NormalRangedContact,
  CriticalRangedContact,
  AoEContact,
  RangedAttackAbility_ShootPhaseActive,
  RangedAttackAbility_RecoveryPhaseActive,
  StatusChange_Stun,
  StatusChange_Poison,
  StatusChange_Damage,
  StatusChange_Warp,
  StatusChange_Heal,
  FlaskCharge,
  HealingFlaskAim,
  Power1_Aim,
  Power1_Execute,
  Power1_Recovery,
  Power2_Aim,
  Power2_Execute,
  Power2_Recovery,
  Power3_Aim,
  Power3_Execute,
  Power3_Recovery,
  Dodge,
};

}  // namespace Zanter
