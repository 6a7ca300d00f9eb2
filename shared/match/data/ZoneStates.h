#pragma once
#include <cstdint>

namespace Zanter {

/// What happens to a control zone.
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
