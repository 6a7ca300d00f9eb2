#pragma once
#include "engine/canvas/core/Affine.h"
#include "engine/canvas/drawing/Quad.h"

#include <vector>

namespace Engine {

class GlyphAtlas;
class RectTransform;
class Texture;

/// Quads that the graphics of one element draw, in units of the canvas, relative to the element's pivot. The canvas
/// then moves them to their place and clips them.
class QuadList {
public:
  struct Piece {
    Quad m_quad;
    Texture* m_texture;  // null: plain colour
  };
  std::vector<Piece> m_pieces;

  void Add(const Rect& at, Colour32 tint) { Add(at, tint, nullptr, {}); }
  /// `on` is the part of the texture to draw, in pixels from its upper left corner.
  void Add(const Rect& at, Colour32 tint, Texture* texture, const Rect& on) {
    m_pieces.push_back(
        {{QuadVertex{at.m_min, {on.m_min.x, on.m_max.y}, tint}, QuadVertex{{at.m_max.x, at.m_min.y}, on.m_max, tint},
          QuadVertex{at.m_max, {on.m_max.x, on.m_min.y}, tint}, QuadVertex{{at.m_min.x, at.m_max.y}, on.m_min, tint}},
         texture});
  }

  /// Transforms the coordinates of the list to pixels of the screen. Texts use it to align glyphs with pixels.
  Affine m_onScreen;
  GlyphAtlas* m_glyphs = nullptr;
};

/// Implemented by components that change the corners of what their element draws, for gradients, shadows or waves.
/// Several effects are applied in the order of the components.
class IQuadEffect {
public:
  virtual ~IQuadEffect() = default;
  virtual void Change(QuadList& quads, const RectTransform& transform) = 0;
};

}  // namespace Engine
