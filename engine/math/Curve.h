#pragma once
#include <vector>

namespace Engine {

/// A value that changes over time: keys with cubic interpolation between them (Hermite splines). Before the first key
/// and after the last one, the value is constant. Without keys, it is 0.
class Curve {
public:
  /// The tangents are the slopes before and after the key. Between two keys with an infinite slope, the value stays
  /// constant and jumps at the second one.
  struct Key {
    float m_time = 0, m_value = 0, m_inTangent = 0, m_outTangent = 0;
    bool operator==(const Key&) const = default;
  };

  Curve() = default;
  /// Takes keys in any order. If two keys have the same time, the curve jumps to the later one.
  explicit Curve(std::vector<Key> keys);
  /// Returns a straight line between two keys.
  static Curve Line(float fromTime, float fromValue, float toTime, float toValue);

  float At(float time) const;
  const std::vector<Key>& Keys() const { return m_keys; }
  /// Returns the time of the last key.
  float End() const { return m_keys.empty() ? 0 : m_keys.back().m_time; }
  bool operator==(const Curve&) const = default;

private:
  std::vector<Key> m_keys;
};

}  // namespace Engine
