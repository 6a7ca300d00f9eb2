#include "server/bots/BotPilot.h"

#include "engine/math/Quat.h"

namespace Zanter::Server {
namespace {

constexpr int MaxTicksToDestination = 20 * 60, TicksOnPath = 30, MaxTicksStuck = 45, TicksAround = 35;
// Distances in metres at which the bot turns towards the next corner, searches for a new path because its goal has
// moved, and no longer counts as stuck.
constexpr float Reached = 0.7f;
constexpr float GoalMoved = 0.7f;
constexpr float Progress = 0.5f;

Vec3 Horizontal(Vec3 v) { return {v.x, 0, v.z}; }

}  // namespace

BotPilot::BotPilot(const NavigationMesh& mesh, uint64_t seed)
    : m_mesh(mesh), m_random(seed), m_turnsLeft(m_random.Int(0, 2) > 0) {
  m_path.reserve(256);  // the mesh reserves the same number of corners
}

/// If a destination can't be reached, there is no path, so the next call chooses another one.
Vec3 BotPilot::Roam(Vec3 position) {
  const bool needsDestination = m_path.empty() || --m_ticksToRoamOn <= 0;
  return GoTo(needsDestination ? ChooseDestination(position) : m_goal, position);
}

Vec3 BotPilot::GoTo(Vec3 goal, Vec3 position) {
  if (Distance(goal, m_goal) > GoalMoved || --m_ticksOnPath <= 0) {  // other skaters may have pushed the bot aside
    m_goal = goal;
    m_ticksOnPath = TicksOnPath;
    m_mesh.FindPath(position, goal, m_path);
  }
  while (!m_path.empty() && Horizontal(m_path.front() - position).Length() < Reached) m_path.erase(m_path.begin());
  return m_path.empty() ? Vec3() : Horizontal(m_path.front() - position).Normalized();
}

Vec3 BotPilot::Circle(Vec3 middle, Vec3 position) {
  constexpr float radius = 1.8f, speed = 0.5f;
  m_path.clear();
  m_ticksOnPath = 0;
  Vec3 outwards = Horizontal(position - middle);
  if (outwards == Vec3::Zero) outwards = Vec3::Forward;  // at the centre, every direction leads outwards
  const Vec3 along = Cross(outwards, m_turnsLeft ? Vec3::Up : -Vec3::Up).Normalized();
  return (along + outwards.Normalized() * (radius - outwards.Length())).Normalized() * speed;
}

/// First tries one side and slightly backwards. If the bot is still stuck afterwards, tries the other side.
Vec3 BotPilot::GetAround(Vec3 heading, Vec3 position) {
  if (heading == Vec3::Zero || Distance(position, m_lastProgress) > Progress) {
    m_lastProgress = position;
    m_ticksStuck = 0;
  } else if (++m_ticksStuck % MaxTicksStuck == 0) {
    m_turnsLeft ^= m_ticksStuck > MaxTicksStuck;
    m_detour = Quat::AngleAxis(m_turnsLeft ? -110 : 110, Vec3::Up) * heading.Normalized();
    m_ticksAround = TicksAround;
  }
  if (m_ticksAround == 0) return heading;
  --m_ticksAround;
  return m_detour;
}

Vec3 BotPilot::ChooseDestination(Vec3 position) {
  m_ticksToRoamOn = MaxTicksToDestination;
  const Vec3 corner = m_mesh.Area().m_min, size = m_mesh.Area().Size();
  const Vec3 anywhere{corner.x + m_random.Float() * size.x, position.y, corner.z + m_random.Float() * size.z};
  return m_mesh.Nearest(anywhere, size.x).value_or(position);
}

}  // namespace Zanter::Server
