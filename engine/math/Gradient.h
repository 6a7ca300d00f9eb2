#pragma once
#include "engine/math/Colour.h"

#include <vector>

namespace Engine {

template <class T> class Schema;

/// Colours along a range from 0 to 1. Colour and opacity have separate keys, which must be sorted by time. Without
/// keys, the colour is white and opaque.
struct Gradient {
  struct ColourKey {
    float m_time = 0;
    Colour m_colour;  // its alpha is ignored
    static void Describe(Schema<ColourKey>& schema);
  };
  struct AlphaKey {
    float m_time = 0, m_alpha = 1;
    static void Describe(Schema<AlphaKey>& schema);
  };
  std::vector<ColourKey> m_colours;
  std::vector<AlphaKey> m_alphas;

  Colour At(float position) const;

  static void Describe(Schema<Gradient>& schema);
};

}  // namespace Engine
