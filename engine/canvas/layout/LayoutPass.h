#pragma once
#include "engine/canvas/core/Canvases.h"

namespace Engine {

/// One walk over a canvas, parents before children. It works out where everything is and notes it in the order of
/// drawing. All of it is cheap arithmetic, so nobody has to say what has changed; what is dear, the setting of texts,
/// is kept by those who do it.
class LayoutPass {
public:
  explicit LayoutPass(Canvases& canvases) : m_canvases(canvases), m_screen(canvases.ScreenSize()) {}
  void LayOut(Canvas& root, int place);

private:
  /// What an element takes over from those around it.
  struct Frame {
    Layer* m_layer = nullptr;
    Affine m_onPlane;
    ShownElement m_rules;
  };
  void Visit(Node& node, const Area& around, Frame frame);
  void VisitInside(Rect& rect, Frame& frame);

  Canvases& m_canvases;
  const Vec2 m_screen;
  Canvas* m_root = nullptr;
  int m_place = 0;
};

}  // namespace Engine
