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

/// The line on which the cards of off-screen targets lie: a frame around the centre of the screen whose lower right
/// corner is cut off, because the buttons of the abilities are there.
struct IndicatorBorder {
  Vec2 m_halfSize;
  Vec2 m_cutCorner;  // width and height of the missing corner; must not be 0
  /// Returns the point where a ray from the centre meets the border.
  Vec2 At(Vec2 direction) const;
};

/// Finds free screen positions for indicators, so that they don't overlap. It starts from scratch in each frame;
/// indicators placed first stay at their anchors.
class IndicatorSpacing {
public:
  /// Positions of one widget's lower edge, relative to the centre of the layer.
  struct Placement {
    Vec2 m_anchor;             // above the target, or the point of the border on which the widget is centred
    bool m_hasJumped = false;  // set it if the anchor has jumped; the widget then slides there, unless it is far away
    Vec2 m_offset;             // from the anchor to the displayed position; changes gradually
    Vec2 m_position;           // where the widget is displayed

    /// Returns the widget's position at the start of this frame. It has moved with its anchor, unless the anchor has
    /// jumped.
    Vec2 Current(Vec2 anchor) const { return m_hasJumped ? m_position : anchor + m_offset; }
    void SlideTo(Vec2 position, Vec2 anchor, float seconds);
  };

  /// Starts a frame.
  void Clear() {
    m_occupied.clear();
    m_stacked.clear();
  }

  // These move a widget of the given size towards its position in this frame, which lasts `seconds`.

  /// Places a widget at its anchor.
  void Place(Placement& placement, Vec2 size, float seconds);
  /// Places a name tag above the tags before it, but below the card of the zone that the player is in. Above that card
  /// are panels that would cover the tag.
  void PlaceTag(Placement& placement, Vec2 size, float seconds);
  /// Call this between the last tag and the first card. Cards avoid panels with an IndicatorObstacle, and rise above
  /// tags that would cover their letters, if there is room.
  void BeginCards(const RectTransform& layer);
  /// Places the card of a visible target. It stays above the target: it only moves to the side if there is no room
  /// above the cards before it, or between the panels above and below it.
  void PlaceCard(Placement& placement, Vec2 size, const Rect& bounds, float seconds);
  /// Places the card of an off-screen target. It only gives way along the border.
  void PlaceCardAtBorder(Placement& placement, Vec2 size, const IndicatorBorder& border, float seconds);

private:
  Vec2 FindPositionBeside(Vec2 anchor, Vec2 current, Vec2 size, const Rect& positions);
  Vec2 FindPositionAlong(const IndicatorBorder& border, Vec2 anchor, Vec2 current, Vec2 size);
  Vec2 NearestFreeCandidate(Vec2 anchor, Vec2 current, Vec2 size) const;
  Vec2 Stack(Vec2 anchor, Vec2 size) const;
  Vec2 KeepBetweenPanels(Vec2 anchor, Vec2 size) const;
  bool IsFree(const Rect& area) const;

  std::vector<Rect> m_occupied;
  // Areas of tags, and after BeginCards also those of the cards of visible targets.
  std::vector<Rect> m_stacked;
  std::vector<Vec2> m_candidates;  // positions for the widget that is being placed
};

}  // namespace Zanter
