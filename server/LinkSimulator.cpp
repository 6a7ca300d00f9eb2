#include "server/LinkSimulator.h"

#include <algorithm>

namespace Zanter::Server {

void LinkSimulator::Send(const NetEvent& frame, Delivery delivery) {
  const auto delay = [this] { return m_quality.m_latency + m_quality.m_jitter * double(m_random.Float()); };
  if (delivery == Delivery::Reliable) {
    double resent = 0;
    while (Happens(std::min(m_quality.m_loss, 0.9))) resent += 2 * m_quality.m_latency + 0.01;
    return Send(frame, delivery, delay() + resent);
  }
  constexpr double heldBack = 0.05;
  if (Happens(m_quality.m_duplicated)) Send(frame, delivery, delay());
  if (!Happens(m_quality.m_loss)) Send(frame, delivery, delay() + (Happens(m_quality.m_reorder) ? heldBack : 0));
}

void LinkSimulator::Send(const NetEvent& frame, Delivery delivery, double delay) {
  if (delay == 0 && m_frames.empty()) return m_arrival(frame, delivery);
  double due = m_clock.Now() + delay;
  if (delivery == Delivery::Reliable) due = m_lastReliable = std::max(due, m_lastReliable);
  m_frames.emplace(due, Frame{frame, Buffer(frame.m_bytes.begin(), frame.m_bytes.end()), delivery});
}

void LinkSimulator::Deliver() {
  while (!m_frames.empty() && m_frames.begin()->first <= m_clock.Now()) {
    Frame next = std::move(m_frames.extract(m_frames.begin()).mapped());
    next.m_frame.m_bytes = next.m_bytes;
    m_arrival(next.m_frame, next.m_delivery);
  }
}

}  // namespace Zanter::Server
