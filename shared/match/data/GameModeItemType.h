#pragma once
#include "base/core/Flags.h"

#include <cstdint>

namespace Zanter {

/// What an item of an arena is to a game mode. An item can have several of these flags.
enum class GameModeItemType : int32_t {
  Waypoint = 1,
  SpawnPoint = 2,
  NPCSpawner = 4,
  ControlZone = 8,
  TriggerZone = 16,
  WarmupZone = 32,
  HealthPickup = 64,
  SpawnDoor = 128,
  CameraSpline = 256,
};
constexpr bool EnableBitOperators(GameModeItemType) { return true; }

}  // namespace Zanter
