#include "server/modes/Dummy.h"

namespace Zanter::Server {
namespace {

constexpr float DummyStick = 0.45f;       // part of its top speed
constexpr float SparringDistance = 1.7f;  // metres

}  // namespace

void Dummy::SetPaused(bool isPaused) {
  m_isPaused = isPaused;
  m_untilAttack = AttackInterval / 2;
}

void Dummy::Tick(const Skater& player, float seconds) {
  const Vec3 offset = ProjectOnPlane(player.Position() - m_skater.Position(), Vec3::Up);
  ControlInputClass command;
  command.ResetAll();
  command.m_CameraForward = offset == Vec3::Zero ? m_skater.Sight().m_direction : offset.Normalized();
  command.m_CameraUp = Vec3::Up;
  if (!m_isPaused && m_path) Patrol(command);
  if (!m_isPaused && !m_path && !player.Pawn().IsDead()) Spar(offset.Length(), seconds, command);
  m_skater.Command(command);
}

void Dummy::Patrol(ControlInputClass& command) {
  if (!m_goal.IsValid()) m_path->GetClosest(m_skater.Position(), m_goal);
  if (!m_goal.IsValid()) return;
  const Vec3 offset = ProjectOnPlane(m_goal.Position() - m_skater.Position(), Vec3::Up);
  if (offset.Length() <= m_path->m_WayPoints[size_t(m_goal.Index())]->m_WayPointRadius) {
    return m_path->GetNext(m_goal, m_goal);
  }
  command.m_CameraForward = offset.Normalized();
  command.m_RawInput = {0, DummyStick};
}

void Dummy::Spar(float distance, float seconds, ControlInputClass& command) {
  if (distance > SparringDistance) {
    command.m_RawInput = {0, DummyStick};
  } else if ((m_untilAttack -= seconds) <= 0) {
    m_untilAttack = AttackInterval;
    command.SetButtonPressed(ButtonType::Attack, true);
  }
}

}  // namespace Zanter::Server
