#pragma once
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Sketch.h"

namespace Engine {

class GlyphAtlas;

/// Lets the elements of a layer draw, puts that in place and cuts it where it may not be seen.
class DrawPass {
public:
  explicit DrawPass(GlyphAtlas& glyphs) { m_sketch.m_glyphs = &glyphs; }
  void Draw(Layer& layer);

private:
  void Put(const Sketch::Piece& piece, const Rect& rect, const ShownElement& element, Layer& layer);
  static void Add(const Quad& quad, Texture& texture, Layer& layer);
  static void AddCut(const Quad& quad, const Area& clip, Texture& texture, Layer& layer);

  Sketch m_sketch;
};

}  // namespace Engine
