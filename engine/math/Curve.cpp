#include "engine/math/Curve.h"

#include "engine/math/Math.h"

#include <algorithm>

namespace Engine {

Curve::Curve(std::vector<Key> keys) : m_keys(std::move(keys)) {
  std::erase_if(m_keys, [](const Key& key) { return !std::isfinite(key.m_time) || !std::isfinite(key.m_value); });
  std::stable_sort(m_keys.begin(), m_keys.end(), [](const Key& a, const Key& b) { return a.m_time < b.m_time; });
}

Curve Curve::Line(float fromTime, float fromValue, float toTime, float toValue) {
  const float slope = fromTime == toTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
  return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

float Curve::At(float time) const {
  if (m_keys.empty()) return 0;
  const auto next =
      std::upper_bound(m_keys.begin(), m_keys.end(), time, [](float t, const Key& key) { return t < key.m_time; });
  if (next == m_keys.begin()) return next->m_value;
  const Key& a = next[-1];
  if (next == m_keys.end()) return a.m_value;
  const Key& b = *next;
  // Infinite slope: the value jumps at b.
  if (!std::isfinite(a.m_outTangent) || !std::isfinite(b.m_inTangent)) return a.m_value;

  const float length = b.m_time - a.m_time, t = (time - a.m_time) / length, rest = 1 - t;
  return rest * rest * ((1 + 2 * t) * a.m_value + t * length * a.m_outTangent) +
         t * t * ((3 - 2 * t) * b.m_value - rest * length * b.m_inTangent);
}

}  // namespace Engine
