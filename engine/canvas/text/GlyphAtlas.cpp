#include "engine/canvas/text/GlyphAtlas.h"

#include <algorithm>

namespace Engine {

GlyphAtlas::GlyphAtlas() { Clear(); }

void GlyphAtlas::Clear() {
  ++m_generation;
  m_entries.clear();
  m_shelves = {{0, 4, 4}};  // the first shelf contains only a white block for untextured shapes
  m_bottom = 4;
  Buffer pixels(size_t(Width) * size_t(m_texture.Height()));
  for (size_t row = 0; row < 3; ++row) std::fill_n(pixels.begin() + ptrdiff_t(row * Width), 3, 255);
  m_texture.SetPixels(std::move(pixels));
}

const GlyphAtlas::Entry& GlyphAtlas::Get(FontFace& face, uint32_t glyph, float pixels, int quarter) {
  auto at = std::find(m_faces.begin(), m_faces.end(), &face);
  if (at == m_faces.end()) at = m_faces.insert(at, &face);
  const auto size = uint64_t(pixels * 4);
  const uint64_t key = uint64_t(at - m_faces.begin()) << 48 | uint64_t(glyph) << 24 | size << 2 | uint64_t(quarter);
  if (const auto known = m_entries.find(key); known != m_entries.end()) return known->second;

  const FontFace::Image image = face.Draw(glyph, pixels, float(quarter) / 4);
  if (image.m_width <= 0 || image.m_height <= 0) return m_entries[key] = {};
  // A transparent margin keeps neighbouring glyphs out when the glyph is stretched.
  const Vec2 position = Allocate(image.m_width + 2, image.m_height + 2) + Vec2::One;
  uint8_t* to = m_texture.ChangePixels().data() + size_t(position.y) * Width + size_t(position.x);
  for (int row = 0; row < image.m_height; ++row) {
    std::copy_n(image.m_coverage + row * image.m_pitch, image.m_width, to + row * Width);
  }
  return m_entries[key] = {
             {position, position + Vec2{float(image.m_width), float(image.m_height)}}, image.m_left, image.m_top};
}

/// Finds space on a shelf for glyphs of a similar height, or begins a new shelf.
Vec2 GlyphAtlas::Allocate(int width, int height) {
  for (Shelf& shelf : m_shelves) {
    if (shelf.m_height < height || shelf.m_height > height * 5 / 4 + 2 || shelf.m_used + width > Width) continue;
    shelf.m_used += width;
    return {float(shelf.m_used - width), float(shelf.m_top)};
  }
  const int bottom = m_bottom + height;
  if (bottom > MaxHeight) {
    Clear();
    return Allocate(width, height);
  }
  if (bottom > m_texture.Height()) {
    Buffer pixels = std::move(m_texture.ChangePixels());
    m_texture.Resize(Width, m_texture.Height() * 2);
    pixels.resize(size_t(Width) * size_t(m_texture.Height()));
    m_texture.SetPixels(std::move(pixels));
  }
  m_shelves.push_back({m_bottom, height, width});
  m_bottom = bottom;
  return {0, float(m_bottom - height)};
}

}  // namespace Engine
