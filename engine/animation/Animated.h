#pragma once
#include "engine/math/Pose.h"
#include "engine/math/Vec4.h"
#include "engine/object/Node.h"
#include "engine/type/FieldType.h"

namespace Engine {

/// What clips move, a bone or a field, gathers in each frame what they say about it: clips of one layer by their
/// weight, then layer over layer. Where nobody says anything it is at rest, as it was when it was found.
///
/// `V` needs Mix(a, b, fraction).
template <class V> class Animated {
public:
  explicit Animated(const V& rest) : m_rest(rest), m_value(rest) {}

  const V& Rest() const { return m_rest; }
  const V& Value() const { return m_value; }

  void Begin() { m_value = m_rest; }
  void Add(const V& value, float weight) {
    m_weight += weight;
    m_mean = m_weight == weight ? value : Mix(m_mean, value, weight / m_weight);
  }
  void EndLayer(float layerWeight) {
    if (m_weight > 0) m_value = Mix(m_value, m_mean, m_weight * layerWeight);
    m_weight = 0;
  }

private:
  V m_rest, m_value;
  V m_mean{};  // of what the layer's clips have said so far
  float m_weight = 0;
};

inline Pose Mix(const Pose& a, const Pose& b, float fraction) {
  if (fraction >= 1) return b;
  return {Lerp(a.m_position, b.m_position, fraction), FastSlerp(a.m_rotation, b.m_rotation, fraction),
          Lerp(a.m_scale, b.m_scale, fraction)};
}
inline Vec4 Mix(const Vec4& a, const Vec4& b, float fraction) { return Lerp(a, b, fraction); }

/// A number, flag or colour of a component, or one part of a colour or vector. All of them are seen as four numbers.
class FieldPlace {
public:
  /// "title:Image.tint.a" is a path or name below the animator's node, a class, a field, and perhaps a part of it.
  FieldPlace(const Node& animator, std::string_view address);

  /// False when there is no such thing, or when it is gone.
  explicit operator bool() const { return m_place && m_component; }
  bool operator==(const FieldPlace& other) const {
    return m_place == other.m_place && m_component == other.m_component;
  }
  bool IsFlag() const;
  Vec4 Read() const;
  void Write(Vec4 value) const;

private:
  Ref<Component> m_component;
  void* m_place = nullptr;
  const FieldType* m_type = nullptr;
  size_t m_floats = 0;  // side by side; 0 for flags and whole numbers
};

}  // namespace Engine
