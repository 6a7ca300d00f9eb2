#pragma once
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/QuadList.h"

namespace Engine {

class GlyphAtlas;

/// Builds a layer's quads: calls the graphics of its elements, transforms their quads to the layer's plane and clips
/// them.
class DrawPass {
public:
  explicit DrawPass(GlyphAtlas& glyphs) { m_quads.m_glyphs = &glyphs; }
  void Draw(Layer& layer);

private:
  void Put(const QuadList::Piece& piece, const RectTransform& transform, const ShownElement& element, Layer& layer);
  static void Add(const Quad& quad, Texture& texture, Layer& layer);
  static void AddClipped(const Quad& quad, const Rect& clip, Texture& texture, Layer& layer);

  QuadList m_quads;
};

}  // namespace Engine
