#pragma once
#include "base/events/HubEvent.h"
#include "engine/math/Vec2.h"

#include <cstdint>

namespace Zanter {

/// Input by which the player locks on to a target or releases it.
enum class LockTargetInput : int32_t { Invalid, Tap, ButtonPressed, ButtonUnPressed };

/// The position of a tap, in pixels of the screen, is the second argument.
using LockTargetInputEvent = HubEvent<LockTargetInput, Vec2>;

/// Base class of the touch control for locking on. The brain subscribes to its event without depending on the UI.
struct TargetLockTouchEvents {
  static inline LockTargetInputEvent OnNewInputEvent;
};

}  // namespace Zanter
