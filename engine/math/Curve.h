#pragma once
#include <vector>

namespace Engine {

/// A value over time: cubic pieces between keys, each leaving and reaching its keys at their slopes. Before the first
/// and after the last key the value stays; without keys it is 0.
class Curve {
public:
  struct Key {
    float m_time = 0, m_value = 0, m_slopeIn = 0, m_slopeOut = 0;
    bool operator==(const Key&) const = default;
  };

  Curve() = default;
  /// In any order. Of keys at the same time, the later one holds from there on.
  explicit Curve(std::vector<Key> keys);
  /// A straight line.
  static Curve Line(float fromTime, float fromValue, float toTime, float toValue);

  float At(float time) const;
  const std::vector<Key>& Keys() const { return m_keys; }
  /// The time of the last key.
  float End() const { return m_keys.empty() ? 0 : m_keys.back().m_time; }
  bool operator==(const Curve&) const = default;

private:
  std::vector<Key> m_keys;
};

}  // namespace Engine
