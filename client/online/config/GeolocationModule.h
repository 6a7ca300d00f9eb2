#pragma once
#include <string>

namespace Zanter {

/// Where the player is, as matchmaking wants to know it.
class GeolocationModule {
public:
  /// The place that a launch option gave in place of the real one; empty without one.
  static inline std::string LocationOverride;
  static std::string Location() { return LocationOverride.empty() ? "ncsa_*" : LocationOverride; }
};

}  // namespace Zanter
