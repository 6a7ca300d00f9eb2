#pragma once
#include <cstdint>

namespace Zanter {

/// Capture state of a control zone.
enum class ZoneStates : int32_t {
  Free,
  Capturing,
  CapturePaused,
  Captured,
  Stealing,
  StealingPaused,
  Clearing,
  ClearingPaused,
  Contested,
  CaptureConflict,
};

}  // namespace Zanter
