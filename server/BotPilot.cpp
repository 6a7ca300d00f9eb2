#include "server/BotPilot.h"

namespace Zanter::Server {
namespace {

constexpr int MostTicksToGoal = 20 * 60;
constexpr int LookAhead = 2;  // squares: it cuts corners as far as walls let it

ControlInputClass Skate(Vec3 way, float speed) {
  ControlInputClass command;
  command.ResetAll();
  way.y = 0;
  command.m_CameraForward = way.Normalized();
  command.m_RawInput = {0, way == Vec3::Zero ? 0 : speed};
  return command;
}

}  // namespace

ControlInputClass BotPilot::Roam(Vec3 position, const WalkMap& map) {
  const int square = map.SquareAt(position);
  if (square == WalkMap::Nowhere) return Skate({}, 0);
  if (--m_ticksLeft <= 0 || m_ways.empty() || m_ways[size_t(square)] <= 1) ChooseGoal(square, map);
  return Follow(m_ways, position, map);
}

ControlInputClass BotPilot::Follow(const WalkMap::Ways& ways, Vec3 position, const WalkMap& map) {
  const int square = map.SquareAt(position);
  if (square == WalkMap::Nowhere || ways.empty()) return Skate({}, 0);
  int ahead = square;
  for (int i = 0; i < LookAhead; ++i) ahead = map.Next(ahead, ways);
  return Skate(map.CentreOf(ahead) - position, 1);
}

ControlInputClass BotPilot::Circle(Vec3 middle, Vec3 position) const {
  constexpr float radius = 1.8f, speed = 0.5f;
  Vec3 outwards = position - middle;
  outwards.y = 0;
  const Vec3 along = Cross(outwards, m_turnsLeft ? Vec3::Up : -Vec3::Up).Normalized();
  return Skate(along + outwards.Normalized() * (radius - outwards.Length()), speed);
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
