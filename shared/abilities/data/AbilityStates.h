#pragma once
#include <cstdint>

namespace Zanter {

/// Progress of each kind of ability. An unknown value in a received message is read as Error.
enum class SimpleAttackState : int32_t { Init, Startup, Loop, Detect, Recovery, Done, Error, Count };
enum class RangedAttackState : int32_t {
  None,
  Startup,
  Aiming,
  Shoot,
  LoopingShoot,
  ShootTrail,
  Recovery,
  RecoveryExtension,
  Done,
  Error,
  Count,
};
enum class ResourceState : int32_t { Running, Standby, Delay, Error };
enum class SprintState : int32_t { Init, SprintStart, Sprinting, SprintEnd, Done, Error };
enum class TeleportState : int32_t { None, Aiming, Execute, Recovery, Done, Error, Count };

}  // namespace Zanter
