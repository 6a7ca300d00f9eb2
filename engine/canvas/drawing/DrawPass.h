#pragma once
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/QuadList.h"

namespace Engine {

class GlyphAtlas;

/// Lets the elements of a layer draw, puts that in place and cuts it where it may not be seen.
class DrawPass {
public:
  explicit DrawPass(GlyphAtlas& glyphs) { m_quads.m_glyphs = &glyphs; }
  void Draw(Layer& layer);

private:
  void Put(const QuadList::Piece& piece, const Rect& rect, const ShownElement& element, Layer& layer);
  static void Add(const Quad& quad, Texture& texture, Layer& layer);
  static void AddCut(const Quad& quad, const Area& clip, Texture& texture, Layer& layer);

  QuadList m_quads;
};

}  // namespace Engine
