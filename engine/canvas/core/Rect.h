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

/// Makes its node an element of the canvas above it: a rectangle that hangs on its parent's.
///
/// Anchors are points of the parent, from (0, 0) at its lower left to (1, 1) at its upper right, and the pivot is such
/// a point of the element itself. With both anchors in one place, the pivot stands there, moved by the offset, and the
/// element has its size. With the anchors apart it grows with the parent: the size is added to what they span. For
/// example:
///
///     { "anchorMin": [1, 1], "anchorMax": [1, 1], "pivot": [1, 1], "offset": [-10, -10], "size": [80, 30] }   a corner
///     { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [-20, -20] }                 all but a frame 10 units wide
///
/// Write the fields whenever you like, also by animations: each frame is laid out from what they say then. The node
/// follows: its position is that of the pivot, for who wants to know or to move it. Turning and scaling the node does
/// the same to the element. A node on a canvas that has no Rect counts as one that fills its parent.
class Rect final : public Component {
public:
  Vec2 m_anchorMin{0.5f, 0.5f}, m_anchorMax{0.5f, 0.5f};
  Vec2 m_pivot{0.5f, 0.5f};
  /// For files: sets anchors and pivot with one word. The first nine are points of the parent; edges stretch along one
  /// side of it, and Fill both ways.
  // clang-format off
  enum class Dock : uint8_t {
    BottomLeft, Bottom, BottomRight, Left, Centre, Right, TopLeft, Top, TopRight,
    BottomEdge, TopEdge, LeftEdge, RightEdge, Fill, None,
  };
  // clang-format on
  Dock m_dock = Dock::None;
  Vec2 m_offset;
  Vec2 m_size{100, 100};

  /// As large as its content would like to be, instead of m_size: its text, its picture, or what stands in it in a row.
  bool m_fitWidth = false, m_fitHeight = false;
  /// How much it takes of the space that its row or column has left, compared with the others in it.
  float m_share = 0;
  /// Stands where its anchors say, even in a row.
  bool m_floats = false;

  void Fill(Vec2 margin = {}) {
    m_anchorMin = m_offset = {};
    m_anchorMax = {1, 1};
    m_size = margin * -2;
  }

  // As it was last laid out ------------------------------------------------------------------------------------------

  /// Seen from the pivot, in units of the canvas.
  const Area& Inside() const { return m_inside; }
  Vec2 Size() const { return m_inside.Size(); }
  /// The smallest upright rectangle of the screen that holds it, in pixels from the lower left. Empty when no camera
  /// sees it.
  Area OnScreen() const;
  /// The same on the plane of its layer, which for a canvas on the screen is the screen.
  Area OnPlane() const { return m_onPlane.Bounds(m_inside); }
  /// Where a pixel of the screen is, seen from the pivot. None when a canvas in the world isn't seen there.
  std::optional<Vec2> FromScreen(Vec2 pixel) const;

  /// False while a Group around it says so.
  bool TakesInput() const { return m_takesInput; }

  // For those who arrange elements -----------------------------------------------------------------------------------

  float PreferredWidth();
  float PreferredHeight(float width);
  /// Where it stands in this frame, seen from its parent's pivot. Holds for one layout.
  void Give(const Area& area) { m_given = area; }

  /// None when the node is no element.
  static Rect* Of(const Node& node);
  void WhenLoaded() override;
  static void Describe(Schema<Rect>&);

private:
  friend class LayoutPass;
  friend class Canvases;
  friend class Selection;
  friend class DrawPass;

  /// What the other components of the node do for it. They are looked at anew when there are others.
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
  /// Shows something that the pointer can't go through, or handles pointers itself.
  bool TakesPointer();
  bool IsSelectable() { return GetParts().m_isSelectable; }
  /// All but the offset.
  Area Wanted(const Area& around);
  void Place(const Area& around);

  Parts m_parts;
  std::optional<Area> m_given;
  Area m_inside;
  Vec2 m_placedAt;  // what the last layout made of the node's position
  Affine m_onPlane;
  bool m_takesInput = true;
  Ref<Canvas> m_canvas;  // the outermost
};

}  // namespace Engine
