#pragma once
#include "client/netcode/ControlInputClass.h"
#include "engine/math/Random.h"
#include "server/WalkMap.h"

namespace Zanter::Server {

/// Skates all over the arena, from one place to the next. It gives commands as a player does.
class BotPilot {
public:
  explicit BotPilot(uint64_t seed) : m_random(seed) {}

  /// For one tick. `position` is that of its pawn.
  void Steer(ControlInputClass& command, Vec3 position, const WalkMap& map);

private:
  void ChooseGoal(int square, const WalkMap& map);

  Random m_random;
  WalkMap::Ways m_ways;  // to its goal; empty without one
  int m_ticksLeft = 0;   // until it gives the goal up
};

}  // namespace Zanter::Server
