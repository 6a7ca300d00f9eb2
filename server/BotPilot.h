#pragma once
#include "client/netcode/ticks/ControlInputClass.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavigationMesh.h"

namespace Zanter::Server {
using namespace Engine;

/// Steers a bot's pawn, tick by tick, by commands such as a player gives. `position` is always that of the pawn.
class BotPilot {
public:
  /// The mesh outlives it.
  BotPilot(const NavigationMesh& mesh, uint64_t seed)
      : m_mesh(mesh), m_random(seed), m_turnsLeft(m_random.Int(0, 2) > 0) {}

  /// All over the arena, from one place to the next.
  ControlInputClass Roam(Vec3 position);
  /// By the shortest way. Stands still when it is there, or can't get there.
  ControlInputClass GoTo(Vec3 goal, Vec3 position);
  /// Slowly around a place.
  ControlInputClass Circle(Vec3 middle, Vec3 position) const;

private:
  Vec3 ChoosePlace(Vec3 position);

  const NavigationMesh& m_mesh;
  Random m_random;
  bool m_turnsLeft;
  Vec3 m_goal;
  std::vector<Vec3> m_way;  // the corners that lie ahead
  int m_ticksOnWay = 0;     // until it looks for the way anew
  int m_ticksToRoamOn = 0;  // until it gives a place up
};

}  // namespace Zanter::Server
