#pragma once
#include "base/events/HubEvent.h"
#include "engine/math/Vec2.h"

#include <cstdint>

namespace Zanter {

/// What the player does to lock on a target, or to let go.
enum class LockTargetInput : int32_t { Invalid, Tap, ButtonPressed, ButtonUnPressed };

/// The position is that of a tap, in pixels of the screen.
using LockTargetInputEvent = HubEvent<LockTargetInput, Vec2>;

/// Base of the touch screen's lock control, through which the brain hears it without knowing the UI.
struct TargetLockTouchEvents {
  static inline LockTargetInputEvent OnNewInputEvent;
};

}  // namespace Zanter
