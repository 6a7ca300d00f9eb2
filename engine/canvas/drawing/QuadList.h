#pragma once
#include "engine/canvas/core/Affine.h"
#include "engine/canvas/drawing/Quad.h"

#include <vector>

namespace Engine {

class GlyphAtlas;
class Rect;
class Texture;

/// What the graphics of one element draw, seen from its pivot in units of the canvas. The canvas then puts it in place
/// and cuts off what shouldn't be seen.
class QuadList {
public:
  struct Piece {
    Quad m_quad;
    Texture* m_texture;  // none: plain colour
  };
  std::vector<Piece> m_pieces;

  void Add(const Area& at, Colour32 tint) { Add(at, tint, nullptr, {}); }
  /// `on` counts from the upper left of the texture.
  void Add(const Area& at, Colour32 tint, Texture* texture, const Area& on) {
    m_pieces.push_back(
        {{Corner{at.m_min, {on.m_min.x, on.m_max.y}, tint}, Corner{{at.m_max.x, at.m_min.y}, on.m_max, tint},
          Corner{at.m_max, {on.m_max.x, on.m_min.y}, tint}, Corner{{at.m_min.x, at.m_max.y}, on.m_min, tint}},
         texture});
  }

  /// Where all this will be, in pixels, for those who want to be sharp.
  Affine m_onScreen;
  GlyphAtlas* m_glyphs = nullptr;
};

/// Changes what the element beside it draws, corner by corner: gradients, shadows, waves. Several do so in component
/// order.
class IQuadEffect {
public:
  virtual ~IQuadEffect() = default;
  virtual void Change(QuadList& quads, const Rect& rect) = 0;
};

}  // namespace Engine
