#pragma once
#include "server/Skater.h"
#include "shared/bots/patrol/AIPatrolMapData.h"

namespace Zanter::Server {

/// Controls an NPC. While paused, it stands still and faces the player. Otherwise it skates along the patrol path next
/// to its spawner. Without a path, it approaches the player and attacks slowly enough to be easy to parry.
class Dummy {
public:
  static constexpr float AttackInterval = 2.5f;  // seconds

  Dummy(Skater& skater, Ref<AIPatrolMapData> path) : m_skater(skater), m_path(path) {}

  /// Gives the NPC its command for one tick.
  void Tick(const Skater& player, float seconds);
  void SetPaused(bool isPaused);

  Skater& m_skater;

private:
  void Patrol(ControlInputClass& command);
  void Spar(float distance, float seconds, ControlInputClass& command);

  const Ref<AIPatrolMapData> m_path;
  AIPatrolIndex m_goal;
  bool m_isPaused = true;
  float m_untilAttack = 0;  // seconds
};

}  // namespace Zanter::Server
