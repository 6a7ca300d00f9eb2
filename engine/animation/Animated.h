#pragma once
#include "engine/math/Pose.h"
#include "engine/math/Vec4.h"
#include "engine/object/Node.h"
#include "engine/type/FieldType.h"

namespace Engine {

/// The animated value of a bone or field. In each frame it mixes the values of all clips: those of one layer by their
/// weights, then each layer over the previous ones. Without clips it has its rest value, which is the value at the time
/// when the animator found the bone or field.
///
/// `V` needs a function Mix(a, b, fraction).
template <class V> class Animated {
public:
  explicit Animated(const V& rest) : m_rest(rest), m_value(rest) {}

  const V& Rest() const { return m_rest; }
  const V& Value() const { return m_value; }

  // In each frame, call Begin. Then, for each layer, call Add for each clip, and EndLayer.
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
  V m_mean{};  // weighted mean of the values added in this layer
  float m_weight = 0;
};

inline Pose Mix(const Pose& a, const Pose& b, float fraction) {
  if (fraction >= 1) return b;
  return {Lerp(a.m_position, b.m_position, fraction), FastSlerp(a.m_rotation, b.m_rotation, fraction),
          Lerp(a.m_scale, b.m_scale, fraction)};
}
inline Vec4 Mix(const Vec4& a, const Vec4& b, float fraction) { return Lerp(a, b, fraction); }

/// Refers to an animated field: a number, flag or colour of a component, or one part of a colour or vector. Its value
/// is converted to and from four floats.
class FieldBinding {
public:
  /// The address has the form "title:Image.tint.a": the path or name of a node below the animator, a class, a field,
  /// and optionally a part of the field.
  FieldBinding(const Node& animator, std::string_view address);

  /// Returns false if the field wasn't found or its component was destroyed.
  explicit operator bool() const { return m_target && m_component; }
  bool operator==(const FieldBinding& other) const {
    return m_target == other.m_target && m_component == other.m_component;
  }
  bool IsBool() const;
  Vec4 Read() const;
  void Write(Vec4 value) const;

private:
  Ref<Component> m_component;
  void* m_target = nullptr;
  const FieldType* m_type = nullptr;
  size_t m_floats = 0;  // number of consecutive floats; 0 for flags and integers
};

}  // namespace Engine
