#pragma once
#include <cstdint>

namespace Zanter {

/// Why the player has left a match. The last four values are the player's own requests.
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
