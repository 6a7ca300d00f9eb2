#pragma once
#include "engine/math/Random.h"
#include "engine/navigation/NavigationMesh.h"

namespace Zanter::Server {
using namespace Engine;

/// Finds a bot's way, tick by tick. `position` is always that of its pawn. Each answer is where the stick should point,
/// over the ground: of length 1 at most, and zero for standing still.
class BotPilot {
public:
  /// The mesh outlives it.
  BotPilot(const NavigationMesh& mesh, uint64_t seed);

  /// All over the arena, from one place to the next.
  Vec3 Roam(Vec3 position);
  /// By the shortest way. Stands still when it is there, or can't get there. The goal may move.
  Vec3 GoTo(Vec3 goal, Vec3 position);
  /// Slowly around a place.
  Vec3 Circle(Vec3 middle, Vec3 position);

  /// Last in each tick: the heading as it is, or a way around when that has got it nowhere for a while. The mesh knows
  /// neither raised walls nor who stands in the way.
  Vec3 GetAround(Vec3 heading, Vec3 position);

  /// How far it is to the next corner of its way; 0 without one.
  float StraightAhead(Vec3 position) const { return m_way.empty() ? 0 : Distance(position, m_way.front()); }

private:
  Vec3 ChoosePlace(Vec3 position);

  const NavigationMesh& m_mesh;
  Random m_random;
  bool m_turnsLeft;
  Vec3 m_goal;
  std::vector<Vec3> m_way;  // the corners that lie ahead
  int m_ticksOnWay = 0;     // until it looks for the way anew
  int m_ticksToRoamOn = 0;  // until it gives a place up

  Vec3 m_lastPlace;  // that it has got to
  int m_ticksInPlace = 0;
  Vec3 m_wayAround;
  int m_ticksAround = 0;
};

}  // namespace Zanter::Server
