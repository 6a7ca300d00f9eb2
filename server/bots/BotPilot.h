#pragma once
#include "engine/math/Random.h"
#include "engine/navigation/NavigationMesh.h"

namespace Zanter::Server {
using namespace Engine;

/// Steers a bot, tick by tick. `position` is always that of its pawn. Directions are horizontal and in world space.
/// Their length is the share of the full speed, and zero to stand still.
class BotPilot {
public:
  /// The mesh must outlive this object.
  BotPilot(const NavigationMesh& mesh, uint64_t seed);

  /// Skates all over the arena, from one random position to the next.
  Vec3 Roam(Vec3 position);
  /// Takes the shortest path. Stands still at the goal, or if it can't be reached. The goal may move.
  Vec3 GoTo(Vec3 goal, Vec3 position);
  /// Skates slowly in a circle.
  Vec3 Circle(Vec3 middle, Vec3 position);

  /// Call this last in each tick. Returns `heading`, or a direction around an obstacle if the bot hasn't moved for a
  /// while. The mesh contains neither placed walls nor other skaters.
  Vec3 GetAround(Vec3 heading, Vec3 position);

  /// Distance to the next corner of the path, or 0 if there is none.
  float StraightAhead(Vec3 position) const { return m_path.empty() ? 0 : Distance(position, m_path.front()); }

private:
  Vec3 ChooseDestination(Vec3 position);

  const NavigationMesh& m_mesh;
  Random m_random;
  bool m_turnsLeft;
  Vec3 m_goal;
  std::vector<Vec3> m_path;  // the corners that are still ahead
  int m_ticksOnPath = 0;     // number of ticks until it searches for a path again
  int m_ticksToRoamOn = 0;   // number of ticks until it gives up a destination

  Vec3 m_lastProgress;  // the last position at which it made progress
  int m_ticksStuck = 0;
  Vec3 m_detour;
  int m_ticksAround = 0;
};

}  // namespace Zanter::Server
