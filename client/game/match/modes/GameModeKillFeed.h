#pragma once
#include "shared/match/data/KillNotification.h"

namespace Zanter {

class ISimulationWorld;

/// Tells the hub who has killed whom, when the server says so. It listens as long as it lives.
class GameModeKillFeed {
public:
  /// The match knows the pawns.
  explicit GameModeKillFeed(ISimulationWorld& match);
  GameModeKillFeed(const GameModeKillFeed&) = delete;
  ~GameModeKillFeed();

private:
  void OnKill(const KillNotification& kill);

  ISimulationWorld& m_match;
};

}  // namespace Zanter
