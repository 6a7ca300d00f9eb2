#pragma once

namespace Zanter {

/// Follows what the player earns in a match.
class PlayerStatsTracker {
public:
  void Initialize() {}
  void Shutdown() {}
};

}  // namespace Zanter
