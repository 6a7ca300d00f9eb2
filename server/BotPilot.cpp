#include "server/BotPilot.h"

namespace Zanter::Server {
namespace {

constexpr int MostTicksToGoal = 20 * 60;
constexpr int LookAhead = 2;  // squares: it cuts corners as far as walls let it

}  // namespace

void BotPilot::Steer(ControlInputClass& command, Vec3 position, const WalkMap& map) {
  command.ResetInputs();
  const int square = map.SquareAt(position);
  if (square == WalkMap::Nowhere) return;
  if (--m_ticksLeft <= 0 || m_ways.empty() || m_ways[size_t(square)] <= 1) ChooseGoal(square, map);
  if (m_ways.empty()) return;

  int ahead = square;
  for (int i = 0; i < LookAhead; ++i) ahead = map.Next(ahead, m_ways);
  Vec3 way = map.CentreOf(ahead) - position;
  way.y = 0;
  command.m_CameraForward = way.Normalized();
  command.m_RawInput = {0, 1};
}

/// Tries a few places, as not all can be reached.
void BotPilot::ChooseGoal(int square, const WalkMap& map) {
  constexpr int tries = 8;
  for (int i = 0; i < tries; ++i) {
    const int goal = m_random.Int(0, map.Count());
    if (!map.IsFree(goal)) continue;
    map.FindWays(goal, m_ways);
    if (m_ways[size_t(square)] == WalkMap::NoWay) continue;
    m_ticksLeft = MostTicksToGoal;
    return;
  }
  m_ways.clear();
}

}  // namespace Zanter::Server
