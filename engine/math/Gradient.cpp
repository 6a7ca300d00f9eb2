#include "engine/math/Gradient.h"

#include "engine/type/Schema.h"

namespace Engine {
namespace {

/// Interpolates between the two keys around a position. Before the first key and after the last one, returns that key's
/// value.
template <class Key, class T> T Between(const std::vector<Key>& keys, T Key::*value, float position, T without) {
  if (keys.empty()) return without;
  size_t next = 0;
  while (next < keys.size() && keys[next].m_time <= position) ++next;
  if (next == 0) return keys.front().*value;
  if (next == keys.size()) return keys.back().*value;
  const Key &a = keys[next - 1], &b = keys[next];
  return Lerp(a.*value, b.*value, InverseLerp(a.m_time, b.m_time, position));
}

}  // namespace

Colour Gradient::At(float position) const {
  const Colour colour = Between(m_colours, &ColourKey::m_colour, position, Colour::White);
  return colour.WithAlpha(Between(m_alphas, &AlphaKey::m_alpha, position, 1.0f));
}

void Gradient::ColourKey::Describe(Schema<ColourKey>& schema) {
  schema.Fields<&ColourKey::m_time, &ColourKey::m_colour>();
}

void Gradient::AlphaKey::Describe(Schema<AlphaKey>& schema) { schema.Fields<&AlphaKey::m_time, &AlphaKey::m_alpha>(); }

void Gradient::Describe(Schema<Gradient>& schema) { schema.Fields<&Gradient::m_colours, &Gradient::m_alphas>(); }

}  // namespace Engine
