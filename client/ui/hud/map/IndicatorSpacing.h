#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {
class RectTransform;
}

namespace Zanter {
using namespace Engine;

/// Marks a panel of the HUD that the floating cards of control zones must not cover.
class IndicatorObstacle : public Component {
public:
  static inline std::vector<const IndicatorObstacle*> s_shown;

private:
  void WhenEnabled() override { s_shown.push_back(this); }
  void WhenDisabled() override { std::erase(s_shown, this); }
};

/// Finds free screen positions for indicators, so that they don't overlap. It starts from scratch in each frame;
/// indicators placed first stay at their anchors.
class IndicatorSpacing {
public:
  /// Positions of one widget's lower edge, relative to the centre of the layer.
  struct Placement {
    Vec2 m_anchor;             // above the target, or at the border of the screen
    bool m_hasJumped = false;  // set it if the anchor has jumped; the widget then slides there
    Vec2 m_offset;             // from the anchor to the displayed position; changes gradually
    Vec2 m_position;           // where the widget is displayed
  };

  /// Starts a frame.
  void Clear() {
    m_occupied.clear();
    m_stacked.clear();
  }
  /// Occupies the areas of all panels that have an IndicatorObstacle.
  void AddPanels(const RectTransform& layer);
  /// Moves a widget of the given size towards the free position within the bounds that is nearest to its anchor. If
  /// `isStacked` is true, it is placed above the stacked widgets before it. `seconds` is the duration of the frame.
  void Place(Placement& placement, Vec2 size, const Rect& bounds, bool isStacked, float seconds);

private:
  Vec2 FindFreePosition(Vec2 anchor, Vec2 current, Vec2 size, const Rect& positions) const;
  bool IsFree(const Rect& area) const;
  Vec2 Stack(Vec2 anchor, Vec2 size);

  std::vector<Rect> m_occupied, m_stacked;
};

}  // namespace Zanter
