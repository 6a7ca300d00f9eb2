#pragma once
#include "engine/canvas/core/Affine.h"
#include "engine/object/Component.h"

#include <optional>
#include <vector>

namespace Engine {

class Arrangement;
class Canvas;
class Clip;
class Graphic;
class Group;
class IQuadEffect;
class IPreferredSize;

/// Makes its node an element of the canvas above it: a rectangle placed relative to its parent's.
///
/// Anchors are points of the parent, from (0, 0) at its lower left to (1, 1) at its upper right. The pivot is such a
/// point of the element itself. If both anchors are the same, the element has the size `m_size`, and its pivot is at
/// the anchor plus the offset. If they differ, the element grows with its parent: `m_size` is added to the distance
/// between the anchors. For example:
///
///     { "anchorMin": [1, 1], "anchorMax": [1, 1], "pivot": [1, 1], "offset": [-10, -10], "size": [80, 30] }   a corner
///     { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [-20, -20] }                 all but a frame 10 units wide
///
/// The fields can change at any time, also by animations; each frame is laid out with their current values. The layout
/// sets the node's position to the pivot. Moving the node changes the offset, and its rotation and scale apply to the
/// element. A node on a canvas without a RectTransform gets one that fills its parent.
class RectTransform final : public Component {
public:
  Vec2 m_anchorMin{0.5f, 0.5f}, m_anchorMax{0.5f, 0.5f};
  Vec2 m_pivot{0.5f, 0.5f};
  /// Sets anchors and pivot in content files with one word. The first nine values are points of the parent. The edges
  /// stretch the element along one side of the parent, and Fill stretches it in both directions.
  // clang-format off
  enum class Dock : uint8_t {
    BottomLeft, Bottom, BottomRight, Left, Centre, Right, TopLeft, Top, TopRight,
    BottomEdge, TopEdge, LeftEdge, RightEdge, Fill, None,
  };
  // clang-format on
  Dock m_dock = Dock::None;
  Vec2 m_offset;
  Vec2 m_size{100, 100};

  /// Uses the preferred size of its content instead of m_size: that of its text, its picture or its arranged children.
  bool m_fitWidth = false, m_fitHeight = false;
  /// Share of the free space of its row or column that the element gets, relative to the shares of the others.
  float m_share = 0;
  /// Makes the row, column or grid around the element ignore it: its anchors place it.
  bool m_floats = false;
  /// Its anchors are points of the whole screen (of the canvas, if that is in the world), not of its parent, which may
  /// leave the area around a notch free. For backgrounds, and for what belongs to a point of the scene behind the
  /// canvas, such as a crosshair.
  bool m_bleeds = false;

  void Fill(Vec2 margin = {}) {
    m_anchorMin = m_offset = {};
    m_anchorMax = {1, 1};
    m_size = margin * -2;
  }

  // Results of the last layout

  /// Returns the rectangle relative to the pivot, in units of the canvas.
  const Rect& LocalRect() const { return m_localRect; }
  Vec2 Size() const { return m_localRect.Size(); }
  /// Returns the smallest axis-aligned rectangle on the screen that contains the element, in pixels from the lower
  /// left. Empty if no camera sees it.
  Rect ScreenRect() const;
  /// Returns the bounds on the plane of its layer. For a canvas on the screen, these are pixels of the screen.
  Rect PlaneRect() const { return m_toPlane.Bounds(m_localRect); }
  /// Converts a pixel of the screen to a position relative to the pivot. Nullopt if the pixel shows no part of the
  /// canvas's plane.
  std::optional<Vec2> FromScreen(Vec2 pixel) const;

  /// Returns false if a Group around the element blocks input.
  bool TakesInput() const { return m_takesInput; }

  // For classes that lay out elements

  float PreferredWidth();
  float PreferredHeight(float width);
  /// Sets the rectangle for the current layout, relative to the parent's pivot.
  void SetLayoutRect(const Rect& rect) { m_layoutRect = rect; }

  /// Returns null if the node has no RectTransform.
  static RectTransform* Of(const Node& node);
  void WhenLoaded() override;
  static void Describe(Schema<RectTransform>&);

private:
  friend class LayoutPass;
  friend class Canvases;
  friend class Selection;
  friend class DrawPass;

  /// The other components of the node, sorted by what they do for the element. Updated when components are added or
  /// removed.
  struct Parts {
    std::vector<const Component*> m_seen;
    std::vector<Graphic*> m_graphics;
    Canvas* m_canvas = nullptr;
    Group* m_group = nullptr;
    Clip* m_clip = nullptr;
    Arrangement* m_arrangement = nullptr;
    std::vector<IPreferredSize*> m_preferredSizes;
    std::vector<IQuadEffect*> m_effects;
    bool m_isHandler = false, m_isSelectable = false;
  };
  const Parts& GetParts();
  /// Returns whether the element blocks the pointer: it shows a graphic that does, or handles pointer events itself.
  bool TakesPointer();
  bool IsSelectable() { return GetParts().m_isSelectable; }
  /// Returns the rectangle without the offset, in the coordinates of the parent's rectangle.
  Rect ComputeRect(const Rect& parentRect);
  void LayOut(const Rect& parentRect);

  Parts m_parts;
  std::optional<Rect> m_layoutRect;
  Rect m_localRect;
  Vec2 m_lastPosition;  // the node's position after the last layout
  Affine m_toPlane;
  bool m_takesInput = true;
  Ref<Canvas> m_canvas;  // the outermost canvas
};

}  // namespace Engine
