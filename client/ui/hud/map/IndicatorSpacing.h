#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/object/Component.h"

#include <optional>
#include <vector>

namespace Engine {
class RectTransform;
}

namespace Zanter {
using namespace Engine;

/// Marks a panel that off-screen indicators must not cover while it is shown.
class IndicatorObstacle : public Component {
public:
  static inline std::vector<const IndicatorObstacle*> s_shown;

private:
  void WhenEnabled() override { s_shown.push_back(this); }
  void WhenDisabled() override { std::erase(s_shown, this); }
};

/// Finds free screen positions for indicators, so that they don't overlap. It starts from scratch in each frame;
/// indicators placed first keep the position they want.
class IndicatorSpacing {
public:
  /// Position of one indicator, relative to the centre of the layer. Shift and opacity change gradually.
  struct Placement {
    Vec2 m_wanted;  // above the target, or at the border of the screen
    Vec2 m_shift;   // the way from there to the free position
    float m_opacity = 1;
  };

  /// Starts a frame: only the areas of the shown obstacles are occupied.
  void Begin(const RectTransform& layer);
  /// Shifts a widget of the given size to a free position, by at most `leeway`. Fades the widget out if there is none.
  void Settle(Placement& placement, Vec2 size, float leeway, float seconds);

private:
  std::optional<Vec2> FindShift(const Placement& placement, Vec2 half, float leeway) const;
  bool IsFree(Vec2 at, Vec2 half) const;

  Rect m_screen;
  std::vector<Rect> m_taken;
};

}  // namespace Zanter
