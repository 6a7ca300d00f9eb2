#include "server/BotPilot.h"

namespace Zanter::Server {
namespace {

constexpr int MostTicksToPlace = 20 * 60, TicksOnWay = 30;
constexpr float Reached = 0.7f;  // metres: it turns into the next corner

float OverTheGround(Vec3 way) { return Vec3{way.x, 0, way.z}.Length(); }

ControlInputClass Skate(Vec3 way, float speed) {
  ControlInputClass command;
  command.ResetAll();
  way.y = 0;
  command.m_CameraForward = way.Normalized();
  command.m_RawInput = {0, way == Vec3::Zero ? 0 : speed};
  return command;
}

}  // namespace

/// A place that can't be reached leaves it without a way, so it soon has another one.
ControlInputClass BotPilot::Roam(Vec3 position) {
  const bool needsPlace = m_way.empty() || --m_ticksToRoamOn <= 0;
  return GoTo(needsPlace ? ChoosePlace(position) : m_goal, position);
}

ControlInputClass BotPilot::GoTo(Vec3 goal, Vec3 position) {
  if (goal != m_goal || --m_ticksOnWay <= 0) {  // others may have pushed it aside
    m_goal = goal;
    m_ticksOnWay = TicksOnWay;
    m_mesh.FindPath(position, goal, m_way);
  }
  while (!m_way.empty() && OverTheGround(m_way.front() - position) < Reached) m_way.erase(m_way.begin());
  return m_way.empty() ? Skate({}, 0) : Skate(m_way.front() - position, 1);
}

ControlInputClass BotPilot::Circle(Vec3 middle, Vec3 position) const {
  constexpr float radius = 1.8f, speed = 0.5f;
  Vec3 outwards = position - middle;
  outwards.y = 0;
  if (outwards == Vec3::Zero) outwards = Vec3::Forward;  // every way leads out of the very middle
  const Vec3 along = Cross(outwards, m_turnsLeft ? Vec3::Up : -Vec3::Up).Normalized();
  return Skate(along + outwards.Normalized() * (radius - outwards.Length()), speed);
}

Vec3 BotPilot::ChoosePlace(Vec3 position) {
  m_ticksToRoamOn = MostTicksToPlace;
  const Vec3 corner = m_mesh.Area().m_min, size = m_mesh.Area().Size();
  const Vec3 anywhere{corner.x + m_random.Float() * size.x, position.y, corner.z + m_random.Float() * size.z};
  return m_mesh.Nearest(anywhere, size.x).value_or(position);
}

}  // namespace Zanter::Server
