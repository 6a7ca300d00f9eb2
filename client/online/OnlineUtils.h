#pragma once
#include <string>

namespace Zanter {

/// How this client introduces itself to the online services.
class OnlineUtils {
public:
  /// Only players with the same key meet in matchmaking.
  static inline std::string Key;
  /// The services that a launch option chose in place of the build's own; empty without one.
  static inline std::string RedirectionOverride;
  static void OverrideRedirection(std::string redirection) { RedirectionOverride = std::move(redirection); }
};

}  // namespace Zanter
