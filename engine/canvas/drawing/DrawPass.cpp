#include "engine/canvas/drawing/DrawPass.h"

#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/text/GlyphAtlas.h"
#include "engine/log/Log.h"

namespace Engine {
namespace {

constexpr float WorldSharpness = 2;  // pixels per unit in which texts of canvases in the world are rendered

uint8_t Mix(uint8_t a, uint8_t b, float part) { return uint8_t(float(a) + (float(b) - float(a)) * part + 0.5f); }

QuadVertex Between(const QuadVertex& a, const QuadVertex& b, float part) {
  const Colour32 p = a.m_tint, q = b.m_tint;
  return {Lerp(a.m_at, b.m_at, part),
          Lerp(a.m_onTexture, b.m_onTexture, part),
          {Mix(p.r, q.r, part), Mix(p.g, q.g, part), Mix(p.b, q.b, part), Mix(p.a, q.a, part)}};
}

/// The polygon that remains of a quad after clipping. Each side of the clip adds at most one corner.
struct Outline {
  std::array<QuadVertex, 8> m_corners;
  size_t m_count = 0;

  void Add(const QuadVertex& corner) { m_corners[m_count++] = corner; }
  /// Keeps the part where `distance` isn't negative.
  template <class F> Outline Cut(F distance) const {
    Outline left;
    for (size_t i = 0; i < m_count; ++i) {
      const QuadVertex &a = m_corners[i], &b = m_corners[(i + 1) % m_count];
      const float before = distance(a.m_at), after = distance(b.m_at);
      if (before >= 0) left.Add(a);
      if ((before >= 0) != (after >= 0)) left.Add(Between(a, b, before / (before - after)));
    }
    return left;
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
    m_quads.m_onScreen = toScreen * transform.m_onPlane;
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
  for (QuadVertex& corner : quad) {
    corner.m_at = transform.m_onPlane.Point(corner.m_at);
    corner.m_tint.a = uint8_t(float(corner.m_tint.a) * element.m_opacity + 0.5f);
    if (!piece.m_texture) corner.m_onTexture = GlyphAtlas::Solid;
    bounds = {Min(bounds.m_min, corner.m_at), Max(bounds.m_max, corner.m_at)};
  }
  Texture& texture = piece.m_texture ? *piece.m_texture : m_quads.m_glyphs->GetTexture();
  if (element.m_clip.Contains(bounds)) return Add(quad, texture, layer);
  if (!Overlap(element.m_clip, bounds).IsEmpty()) AddCut(quad, element.m_clip, texture, layer);
}

void DrawPass::Add(const Quad& quad, Texture& texture, Layer& layer) {
  const auto count = uint32_t(layer.m_quads.size());
  layer.m_quads.push_back(quad);
  if (layer.m_batches.empty() || layer.m_batches.back().m_texture != &texture) {
    layer.m_batches.push_back({&texture, count, count});
  }
  layer.m_batches.back().m_end = count + 1;
}

/// Adds the clipped quad, which has up to eight corners. It is split into quads that share the first corner.
void DrawPass::AddCut(const Quad& quad, const Rect& clip, Texture& texture, Layer& layer) {
  Outline all;
  for (const QuadVertex& corner : quad) all.Add(corner);
  const Outline left = all.Cut([&](Vec2 p) { return p.x - clip.m_min.x; })
                           .Cut([&](Vec2 p) { return clip.m_max.x - p.x; })
                           .Cut([&](Vec2 p) { return p.y - clip.m_min.y; })
                           .Cut([&](Vec2 p) { return clip.m_max.y - p.y; });
  const auto& corners = left.m_corners;
  for (size_t i = 1; i + 1 < left.m_count; i += 2) {
    Add({corners[0], corners[i], corners[i + 1], corners[std::min(i + 2, left.m_count - 1)]}, texture, layer);
  }
}

}  // namespace Engine
