#include "engine/world/Time.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

constexpr double MaxDelta = 0.25;
float Usable(float value) { return std::isfinite(value) && value > 0 ? value : 0; }

}  // namespace

void Time::SetStep(float seconds) { m_step = Usable(seconds); }
void Time::SetScale(float scale) { m_scale = Usable(scale); }

float Time::StepFraction() const { return m_step > 0 ? std::clamp(float(m_unstepped) / m_step, 0.0f, 1.0f) : 1; }

void Time::Advance(double now) {
  const double real = m_frame ? std::max(now - m_last, 0.0) : 0;
  const double scaled = std::min(real, MaxDelta) * m_scale;
  m_last = now;
  ++m_frame;
  m_realDelta = float(real);
  m_realTotal += real;
  m_delta = float(scaled);
  m_total += scaled;
  m_smoothDelta += (m_delta - m_smoothDelta) * (m_frame > 2 ? 0.2f : 1.0f);

  m_stepsDue = 0;
  if (m_step <= 0 || scaled <= 0) return;
  m_unstepped += scaled;
  // The small addition ensures that a frame with the length of one step doesn't miss it because of a rounding error.
  m_stepsDue = int(m_unstepped / m_step + 1e-4);
  m_unstepped -= double(m_stepsDue) * m_step;
}

}  // namespace Engine
