#pragma once
#include "engine/math/Colour.h"

#include <vector>

namespace Engine {

template <class T> class Schema;

/// A colour along 0 to 1. Colour and opacity have keys of their own, in the order of their times; each is white or
/// opaque without any.
struct Gradient {
  struct ColourKey {
    float m_time = 0;
    Colour m_colour;  // its opacity doesn't count
    static void Describe(Schema<ColourKey>& schema);
  };
  struct AlphaKey {
    float m_time = 0, m_alpha = 1;
    static void Describe(Schema<AlphaKey>& schema);
  };
  std::vector<ColourKey> m_colours;
  std::vector<AlphaKey> m_alphas;

  Colour At(float place) const;

  static void Describe(Schema<Gradient>& schema);
};

}  // namespace Engine
