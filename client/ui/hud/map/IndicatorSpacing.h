#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {
class RectTransform;
}

namespace Zanter {
using namespace Engine;

/// Marks a panel of the HUD that would cover the floating cards of control zones.
class IndicatorObstacle : public Component {
public:
  static inline std::vector<const IndicatorObstacle*> s_shown;

private:
  void WhenEnabled() override { s_shown.push_back(this); }
  void WhenDisabled() override { std::erase(s_shown, this); }
};

/// Keeps indicators from overlapping. They are placed one after the other in each frame, the most important first. Each
/// moves up or down to the nearest position where it overlaps none of those before it.
class IndicatorSpacing {
public:
  /// Starts a frame.
  void Clear() { m_occupied.clear(); }
  /// Indicators placed after this call stay on the screen, and avoid the panels with an IndicatorObstacle.
  void AddPanels(const RectTransform& layer);
  /// Places a widget that belongs in `area`. Updates `shift`, the distance by which it is displayed above that area.
  /// The shift changes gradually, so that the widget doesn't jump. `seconds` is the duration of the frame.
  void Place(const Rect& area, float& shift, float seconds);

private:
  float FindShift(const Rect& area, float current) const;
  bool IsFree(const Rect& area) const;

  std::vector<Rect> m_occupied;
};

}  // namespace Zanter
