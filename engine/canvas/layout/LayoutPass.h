#pragma once
#include "engine/canvas/core/Canvases.h"

namespace Engine {

/// Computes the rectangles of all elements of a canvas, parents before children, and lists them in drawing order. It
/// runs for everything in each frame, as it is only cheap arithmetic; so changes needn't be reported. Expensive
/// results, such as line breaks, are cached by the components that compute them.
class LayoutPass {
public:
  explicit LayoutPass(Canvases& canvases) : m_canvases(canvases), m_screen(canvases.ScreenSize()) {}
  void LayOut(Canvas& root, int rootIndex);

private:
  /// State that an element inherits from its parents.
  struct Frame {
    Layer* m_layer = nullptr;
    Affine m_toPlane;
    ShownElement m_rules;
  };
  void Visit(Node& node, const Rect& parentRect, Frame frame);
  void VisitInside(RectTransform& transform, Frame& frame);

  Canvases& m_canvases;
  const Vec2 m_screen;
  Rect m_canvasRect;  // the canvas, on the plane of its layer
  Canvas* m_root = nullptr;
  int m_rootIndex = 0;
};

}  // namespace Engine
