#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// The finger that turns a camera. The further it goes in one direction, the further along the sensitivity curve it is;
/// turning round begins anew.
class CameraDrag {
public:
  /// Without a finger both are 0.
  void Follow(Vec2 finger) {
    if (finger.x == 0 && finger.y == 0) return m_axes.reset();
    if (!m_axes) m_axes = {Axis{finger.x, finger.x}, Axis{finger.y, finger.y}};
  }
  /// A camera that takes over from another begins where the finger is then.
  void Forget() { m_axes.reset(); }
  /// What the finger's way since the last call turns, in degrees to the right and up.
  Vec2 Turn(Vec2 finger, const Curve& horizontal, const Curve& vertical) {
    if (!m_axes) return {};
    return {m_axes->x.Turn(finger.x, horizontal), m_axes->y.Turn(finger.y, vertical)};
  }
  bool HasMoved() const { return m_axes && Vec2{m_axes->x.Way(), m_axes->y.Way()}.SquaredLength() > 0.01f; }

private:
  struct Axis {
    float m_reference, m_last;
    bool m_isPositive = true;

    float Way() const { return m_last - m_reference; }
    float Turn(float to, const Curve& sensitivity) {
      const float step = to - m_last;
      if (step != 0 && (step > 0) != m_isPositive) {
        m_reference = m_last;
        m_isPositive = step > 0;
      }
      m_last = to;
      return step * sensitivity.At(Abs(Way()));
    }
  };
  struct Axes {
    Axis x, y;
  };
  std::optional<Axes> m_axes;
};

}  // namespace Zanter
