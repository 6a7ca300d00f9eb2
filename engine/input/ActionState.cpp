#include "engine/input/ActionState.h"

namespace Engine {
namespace {

// Values at which a side becomes pressed, and stays pressed. The second is lower, so that a trembling finger doesn't
// press twice.
constexpr float PressAt = 0.5f, HoldAt = 0.4f;

int SideOf(float value, int present) {
  if (present != 0 && value * float(present) >= HoldAt) return present;
  return value >= PressAt ? 1 : value <= -PressAt ? -1 : 0;
}

}  // namespace

void ActionState::Change(float value, double time, std::vector<PendingEvent>& pending) {
  m_value = value;
  const int side = SideOf(value, m_side);
  if (side == m_side) return;

  if (m_side > 0) {
    RaiseHeldFor(time, pending);
    pending.push_back({time, &m_released, m_definition.m_id});
    m_up = true;
  }
  m_side = side;
  if (side == 0) return;

  pending.push_back({time, side > 0 ? &m_pressed : &m_pressedNegative, m_definition.m_id});
  m_since = time;
  m_tapped = value;
  m_down |= side > 0;
  for (HeldFor& held : m_heldFor) held.m_isWaiting = side > 0 && held.m_event.Count() > 0;
}

void ActionState::BeginFrame(double now, std::vector<PendingEvent>& pending) {
  if (m_side > 0) RaiseHeldFor(now, pending);
  m_wasHeld = m_held;
  m_held = m_side > 0 || m_down;
  m_wentDown = m_down;
  m_wentUp = m_up;
  const bool wasTapped = m_down && m_side == 0 && m_definition.m_type == InputAction::Type::Button;
  m_axis = wasTapped ? m_tapped : m_value;
  m_push = m_side == 0 && m_tapped != 0 ? m_tapped : m_value;
  m_tapped = 0;
  m_down = m_up = false;
  if (m_axis != 0 && m_active.Count() > 0) pending.push_back({now, &m_active, m_definition.m_id});
}

Event<int>& ActionState::WhenHeldFor(float seconds) {
  for (HeldFor& held : m_heldFor) {
    if (held.m_seconds == seconds) return held.m_event;
  }
  return m_heldFor.emplace_back(HeldFor{seconds}).m_event;
}

void ActionState::RaiseHeldFor(double now, std::vector<PendingEvent>& pending) {
  for (HeldFor& held : m_heldFor) {
    const double due = m_since + held.m_seconds;
    if (!held.m_isWaiting || due > now) continue;
    held.m_isWaiting = false;
    pending.push_back({due, &held.m_event, m_definition.m_id});
  }
}

}  // namespace Engine
