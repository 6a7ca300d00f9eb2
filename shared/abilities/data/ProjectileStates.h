#pragma once
#include <cstdint>

namespace Zanter {

enum class AoEZoneState : int32_t { Arming, Active, Triggered, TimedOut };
enum class BoomerangState : int32_t { Start, Attacking, Hang, Recall };
enum class PlaceableObjectState : int32_t { Inactive, Intro, Active, Outro, TimeOut };

/// Events for which the visual of a projectile or an aim marker plays effects and sounds.
enum class ProjectileEventType : int32_t { None, OnStart, Looping, EventTriggered, OnEnd, OnPrevizStart };

}  // namespace Zanter
