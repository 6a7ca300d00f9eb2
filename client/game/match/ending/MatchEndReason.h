#pragma once
#include <cstdint>

namespace Zanter {

/// How the player came out of a match; the last four are wishes.
enum class MatchEndReason : int32_t {
  None,
  Completed,
  Afk,
  Disconnected,
  LoggedOut,
  Maintenance,
  MenuPostmatchOpen,
  MenuDebugClose,
  MenuDebugQuit,
  MenuPopupQuit
};

}  // namespace Zanter
