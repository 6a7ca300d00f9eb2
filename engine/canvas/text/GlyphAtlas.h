#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/text/FontFace.h"
#include "engine/render/Texture.h"

#include <unordered_map>

namespace Engine {

/// A texture that contains all glyphs drawn so far, in each size that was needed. It grows downwards. When it is full
/// at its maximum height, it is cleared and filled again with the glyphs that are needed then.
class GlyphAtlas {
public:
  GlyphAtlas();

  struct Entry {
    Rect m_rect;                // in pixels of the texture
    int m_left = 0, m_top = 0;  // position of its upper left corner relative to the pen, in pixels
  };
  /// Returns a glyph for a font size in pixels, which is rendered if necessary. `quarter` is the subpixel position of
  /// the pen, in quarters of a pixel. The reference is valid until the next call.
  const Entry& Get(FontFace& face, uint32_t glyph, float pixels, int quarter);

  /// The texture has the format `R8`: each byte is the coverage of a pixel.
  Texture& GetTexture() { return m_texture; }
  /// A position in the texture that is fully covered, for drawing plain boxes.
  static constexpr Vec2 Solid{1.5f, 1.5f};
  /// Counts how often the atlas was cleared. Entries of an earlier generation are invalid.
  int Generation() const { return m_generation; }

private:
  static constexpr int Width = 1024, InitialHeight = 256, MaxHeight = 4096;

  struct Shelf {
    int m_top, m_height, m_used;
  };
  void Clear();
  Vec2 Allocate(int width, int height);

  Texture m_texture{Width, InitialHeight, Texture::Format::R8};
  std::unordered_map<uint64_t, Entry> m_entries;
  std::vector<const FontFace*> m_faces;
  std::vector<Shelf> m_shelves;
  int m_bottom = 0;
  int m_generation = 0;
};

}  // namespace Engine
