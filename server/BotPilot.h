#pragma once
#include "client/netcode/ControlInputClass.h"
#include "engine/math/Random.h"
#include "server/WalkMap.h"

namespace Zanter::Server {

/// Steers a bot's pawn, tick by tick, by commands such as a player gives. `position` is always that of the pawn.
class BotPilot {
public:
  explicit BotPilot(uint64_t seed) : m_random(seed), m_turnsLeft(m_random.Int(0, 2) > 0) {}

  /// All over the arena, from one place to the next.
  ControlInputClass Roam(Vec3 position, const WalkMap& map);
  /// To where these ways lead. Stands still when it is there, or can't get there.
  static ControlInputClass Follow(const WalkMap::Ways& ways, Vec3 position, const WalkMap& map);
  /// Slowly around a place.
  ControlInputClass Circle(Vec3 middle, Vec3 position) const;

private:
  void ChooseGoal(int square, const WalkMap& map);

  Random m_random;
  bool m_turnsLeft;
  WalkMap::Ways m_ways;  // to where it roams; empty without a goal
  int m_ticksLeft = 0;   // until it gives that up
};

}  // namespace Zanter::Server
