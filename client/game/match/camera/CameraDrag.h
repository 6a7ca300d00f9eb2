#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"

#include <optional>

namespace Zanter {
using namespace Engine;

/// Converts the drag of a finger into a turn of the camera. Positions are fractions of the screen. The sensitivity
/// curve is evaluated at the distance dragged in one direction; a change of direction starts again at 0.
class CameraDrag {
public:
  /// Begins a drag when a finger touches the screen, and ends it when the finger is lifted (both coordinates are 0).
  /// Call this before Turn.
  void Follow(Vec2 finger) {
    if (finger.x == 0 && finger.y == 0) return m_axes.reset();
    if (!m_axes) m_axes = {Axis{finger.x, finger.x}, Axis{finger.y, finger.y}};
  }
  /// Starts again from the finger's current position. Called when another camera takes over, or a target is locked.
  void Reset() { m_axes.reset(); }
  /// Returns the turn for the finger's movement since the last call, in degrees to the right and up.
  Vec2 Turn(Vec2 finger, const Curve& horizontal, const Curve& vertical) {
    if (!m_axes) return {};
    return {m_axes->x.Turn(finger.x, horizontal), m_axes->y.Turn(finger.y, vertical)};
  }
  /// Returns whether the finger has moved by more than a tenth of the screen since its last change of direction.
  bool HasMoved() const { return m_axes && Vec2{m_axes->x.Distance(), m_axes->y.Distance()}.SquaredLength() > 0.01f; }

private:
  struct Axis {
    float m_reference, m_last;
    bool m_isPositive = true;

    float Distance() const { return m_last - m_reference; }
    float Turn(float to, const Curve& sensitivity) {
      const float step = to - m_last;
      if (step != 0 && (step > 0) != m_isPositive) {
        m_reference = m_last;
        m_isPositive = step > 0;
      }
      m_last = to;
      return step * sensitivity.At(Abs(Distance()));
    }
  };
  struct Axes {
    Axis x, y;
  };
  std::optional<Axes> m_axes;
};

}  // namespace Zanter
