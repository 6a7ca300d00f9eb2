#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// Actions of a player in the game mode with a ball.
enum class PlayerActionType : int32_t {
  None = 0,
  Jump = 1 << 0,
  Pump = 1 << 1,
  ThrowBall = 1 << 2,
  CatchBall = 1 << 3,
  Emote = 1 << 4,
  Dodge = 1 << 5,
  Drift = 1 << 6,
  Dash = 1 << 7,
  PassBall = 1 << 8,
  PreCatch = 1 << 9,
  Brake = 1 << 10,
  CallForPass = 1 << 11,
  Accelerate = 1 << 12,
  PreAttach = 1 << 13,
  Intercept = 1 << 14,
  RequestCallForPass = 1 << 15,
  Whip = 1 << 16,
};
constexpr bool EnableBitOperators(PlayerActionType) { return true; }

}  // namespace Zanter
