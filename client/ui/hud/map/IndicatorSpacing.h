#pragma once
#include "engine/canvas/core/Area.h"
#include "engine/object/Component.h"

#include <optional>
#include <vector>

namespace Engine {
class Rect;
}

namespace Zanter {
using namespace Engine;

/// Marks a panel that indicators keep clear of while it is shown.
class IndicatorObstacle : public Component {
public:
  static inline std::vector<const IndicatorObstacle*> s_shown;

private:
  void WhenEnabled() override { s_shown.push_back(this); }
  void WhenDisabled() override { std::erase(s_shown, this); }
};

/// Hands out the free places of the screen, anew in each frame: who comes first stays where he wants to be.
class IndicatorSpacing {
public:
  /// Seen from the middle of the layer. Shift and opacity change gradually.
  struct Place {
    Vec2 m_wanted, m_shift;
    float m_opacity = 1;
  };

  /// Nothing is taken but what the obstacles cover.
  void Begin(const Rect& layer);
  /// Shifts a widget of that size by no more than the leeway, or else fades it out.
  void Settle(Place& place, Vec2 size, float leeway, float seconds);

private:
  std::optional<Vec2> FindShift(const Place& place, Vec2 half, float leeway) const;
  bool IsFree(Vec2 at, Vec2 half) const;

  Area m_screen;
  std::vector<Area> m_taken;
};

}  // namespace Zanter
