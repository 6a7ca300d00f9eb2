#pragma once
#include "shared/match/data/KillNotification.h"

namespace Zanter {

class ISimulationWorld;

/// Fires a hub event when the server reports that a player has killed another. Subscribed as long as it exists.
class GameModeKillFeed {
public:
  /// `match` is used to find the pawns.
  explicit GameModeKillFeed(ISimulationWorld& match);
  GameModeKillFeed(const GameModeKillFeed&) = delete;
  ~GameModeKillFeed();

private:
  void OnKill(const KillNotification& kill);

  ISimulationWorld& m_match;
};

}  // namespace Zanter
