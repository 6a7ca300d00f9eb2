#pragma once
#include "server/Skater.h"
#include "shared/bots/patrol/AIPatrolMapData.h"

namespace Zanter::Server {

/// Plays an NPC. While it is paused it stands and faces the player. Otherwise it skates along the patrol path that
/// stands beside its spawner; without one it comes up to the player, and strikes slowly enough to be read.
class Dummy {
public:
  static constexpr float SecondsBetweenBlows = 2.5f;

  Dummy(Skater& skater, Ref<AIPatrolMapData> path) : m_skater(skater), m_path(path) {}

  /// Gives the command of a tick.
  void Play(const Skater& player, float seconds);
  void SetPaused(bool isPaused);

  Skater& m_skater;

private:
  void Patrol(ControlInputClass& command);
  void Spar(float distance, float seconds, ControlInputClass& command);

  const Ref<AIPatrolMapData> m_path;
  AIPatrolIndex m_goal;
  bool m_isPaused = true;
  float m_untilBlow = 0;  // seconds
};

}  // namespace Zanter::Server
