#include "engine/object/Component.h"

#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/world/World.h"

#include <utility>

namespace Engine {
namespace {

/// Runs a callback and logs its exception, so that it doesn't affect other components. Returns false if there was an
/// exception.
template <class F> bool Guarded(F callback) {
  try {
    callback();
    return true;
  } catch (...) {
    LogCurrentException();
    return false;
  }
}

}  // namespace

World& Component::GetWorld() const { return *m_node->GetWorld(); }

bool Component::IsActive() const { return m_enabled && m_life != Life::Ended && m_node && m_node->IsActive(); }

void Component::SetEnabled(bool enabled) {
  if (m_enabled == enabled) return;
  m_enabled = enabled;
  if (!enabled) return SwitchOff();
  if (m_node && m_node->m_on) SwitchOn();
}

void Component::Wake() {
  if (m_life != Life::Asleep) return;
  m_life = Life::Waking;
  if (!Guarded([this] { WhenWoken(); })) SetEnabled(false);
  if (m_life == Life::Waking) m_life = Life::Awake;  // it may have destroyed itself
}

void Component::SwitchOn() {
  Wake();
  if (m_on || !m_enabled || m_life != Life::Awake || !m_node->m_on) return;
  m_on = true;
  GetWorld().Join(*this);
  Guarded([this] { WhenEnabled(); });
}

void Component::SwitchOff() {
  if (m_hasRoutines) GetWorld().StopRoutinesOf(*this);
  if (!m_on) return;
  GetWorld().ComponentDisabling().Raise(*this);
  if (!std::exchange(m_on, false)) return;  // a listener has disabled it already
  GetWorld().Leave(*this);
  Guarded([this] { WhenDisabled(); });
}

void Component::NotifyMoved() {
  if (m_on && m_kind.m_callbacks & ComponentKind::Moves) Guarded([this] { WhenMoved(); });
}

void Component::End() {
  if (m_on) SwitchOff();  // a callback has destroyed the tree while a part of it was being disabled
  if (m_life == Life::Ended) return;
  const bool woke = m_life != Life::Asleep;
  m_life = Life::Ended;
  if (woke) Guarded([this] { WhenDestroyed(); });
}

RoutineHandle Component::Run(Routine routine) {
  if (!m_enabled || m_life == Life::Ended || !m_node || !m_node->m_on) return {};
  return GetWorld().Run(std::move(routine), this);
}

}  // namespace Engine
