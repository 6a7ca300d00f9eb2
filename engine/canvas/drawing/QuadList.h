#pragma once
#include "engine/canvas/core/Affine.h"
#include "engine/canvas/drawing/Quad.h"

#include <vector>

namespace Engine {

class GlyphAtlas;
class RectTransform;
class Texture;

/// Quads that the graphics of one element draw, in units of the canvas, relative to the element's pivot. The canvas
/// then transforms and clips them.
class QuadList {
public:
  struct Piece {
    Quad m_quad;
    Texture* m_texture;  // null: plain colour
  };
  std::vector<Piece> m_pieces;

  void Add(const Rect& target, Colour32 tint) { Add(target, tint, nullptr, {}); }
  /// `source` is the part of the texture to draw, in pixels from its upper left corner.
  void Add(const Rect& target, Colour32 tint, Texture* texture, const Rect& source) {
    m_pieces.push_back({{QuadVertex{target.m_min, {source.m_min.x, source.m_max.y}, tint},
                         QuadVertex{{target.m_max.x, target.m_min.y}, source.m_max, tint},
                         QuadVertex{target.m_max, {source.m_max.x, source.m_min.y}, tint},
                         QuadVertex{{target.m_min.x, target.m_max.y}, source.m_min, tint}},
                        texture});
  }

  /// Transforms the coordinates of the list to pixels of the screen. Texts use it to align glyphs with pixels.
  Affine m_onScreen;
  GlyphAtlas* m_glyphs = nullptr;
};

/// Implemented by components that change the vertices of what their element draws, for gradients, shadows or waves.
/// Several effects are applied in the order of the components.
class IQuadEffect {
public:
  virtual ~IQuadEffect() = default;
  virtual void Change(QuadList& quads, const RectTransform& transform) = 0;
};

}  // namespace Engine
