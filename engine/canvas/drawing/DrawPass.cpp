#include "engine/canvas/drawing/DrawPass.h"

#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/text/GlyphAtlas.h"
#include "engine/log/Log.h"

namespace Engine {
namespace {

constexpr float WorldSharpness = 2;  // pixels per unit in which texts of canvases in the world are rendered

uint8_t Mix(uint8_t a, uint8_t b, float fraction) {
  return uint8_t(float(a) + (float(b) - float(a)) * fraction + 0.5f);
}

QuadVertex Between(const QuadVertex& a, const QuadVertex& b, float fraction) {
  const Colour32 p = a.m_tint, q = b.m_tint;
  return {Lerp(a.m_position, b.m_position, fraction),
          Lerp(a.m_uv, b.m_uv, fraction),
          {Mix(p.r, q.r, fraction), Mix(p.g, q.g, fraction), Mix(p.b, q.b, fraction), Mix(p.a, q.a, fraction)}};
}

/// The polygon that remains of a quad after clipping. Each side of the clip rectangle adds at most one vertex.
struct Polygon {
  std::array<QuadVertex, 8> m_vertices;
  size_t m_count = 0;

  void Add(const QuadVertex& vertex) { m_vertices[m_count++] = vertex; }
  /// Keeps the part where `distance` isn't negative.
  template <class F> Polygon Clipped(F distance) const {
    Polygon kept;
    for (size_t i = 0; i < m_count; ++i) {
      const QuadVertex &a = m_vertices[i], &b = m_vertices[(i + 1) % m_count];
      const float before = distance(a.m_position), after = distance(b.m_position);
      if (before >= 0) kept.Add(a);
      if ((before >= 0) != (after >= 0)) kept.Add(Between(a, b, before / (before - after)));
    }
    return kept;
  }
};

}  // namespace

void DrawPass::Draw(Layer& layer) {
  layer.m_quads.clear();
  layer.m_batches.clear();
  if (!layer.m_root) return;
  const bool isInWorld = layer.m_root->m_space == Canvas::Space::World;
  const Affine toScreen = isInWorld ? Affine{{WorldSharpness, 0}, {0, WorldSharpness}, {}} : Affine();
  for (const ShownElement& element : layer.m_elements) {
    if (!element.m_transform || !element.m_transform->IsActive() || element.m_opacity == 0 || element.m_clip.IsEmpty())
      continue;
    RectTransform& transform = *element.m_transform;
    const RectTransform::Parts& parts = transform.GetParts();
    if (parts.m_graphics.empty()) continue;
    m_quads.m_pieces.clear();
    m_quads.m_onScreen = toScreen * transform.m_toPlane;
    try {
      for (Graphic* graphic : parts.m_graphics) {
        if (graphic->IsEnabled()) graphic->Draw(transform, m_quads);
      }
      for (IQuadEffect* effect : parts.m_effects) effect->Change(m_quads, transform);
    } catch (...) { LogCurrentException(&transform); }
    for (const QuadList::Piece& piece : m_quads.m_pieces) Put(piece, transform, element, layer);
  }
}

void DrawPass::Put(const QuadList::Piece& piece, const RectTransform& transform, const ShownElement& element,
                   Layer& layer) {
  Quad quad = piece.m_quad;
  Rect bounds{{1e9f, 1e9f}, {-1e9f, -1e9f}};
  for (QuadVertex& vertex : quad) {
    vertex.m_position = transform.m_toPlane.TransformPoint(vertex.m_position);
    vertex.m_tint.a = uint8_t(float(vertex.m_tint.a) * element.m_opacity + 0.5f);
    if (!piece.m_texture) vertex.m_uv = GlyphAtlas::Solid;
    bounds = {Min(bounds.m_min, vertex.m_position), Max(bounds.m_max, vertex.m_position)};
  }
  Texture& texture = piece.m_texture ? *piece.m_texture : m_quads.m_glyphs->GetTexture();
  if (element.m_clip.Contains(bounds)) return Add(quad, texture, layer);
  if (!Intersection(element.m_clip, bounds).IsEmpty()) AddClipped(quad, element.m_clip, texture, layer);
}

void DrawPass::Add(const Quad& quad, Texture& texture, Layer& layer) {
  const auto count = uint32_t(layer.m_quads.size());
  layer.m_quads.push_back(quad);
  if (layer.m_batches.empty() || layer.m_batches.back().m_texture != &texture) {
    layer.m_batches.push_back({&texture, count, count});
  }
  layer.m_batches.back().m_end = count + 1;
}

/// Adds the clipped quad, which has up to eight vertices. It is split into quads that share the first vertex.
void DrawPass::AddClipped(const Quad& quad, const Rect& clip, Texture& texture, Layer& layer) {
  Polygon polygon;
  for (const QuadVertex& vertex : quad) polygon.Add(vertex);
  const Polygon clipped = polygon.Clipped([&](Vec2 p) { return p.x - clip.m_min.x; })
                              .Clipped([&](Vec2 p) { return clip.m_max.x - p.x; })
                              .Clipped([&](Vec2 p) { return p.y - clip.m_min.y; })
                              .Clipped([&](Vec2 p) { return clip.m_max.y - p.y; });
  const auto& vertices = clipped.m_vertices;
  for (size_t i = 1; i + 1 < clipped.m_count; i += 2) {
    Add({vertices[0], vertices[i], vertices[i + 1], vertices[std::min(i + 2, clipped.m_count - 1)]}, texture, layer);
  }
}

}  // namespace Engine
