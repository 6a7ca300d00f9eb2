#pragma once
#include "engine/canvas/core/Area.h"
#include "engine/canvas/text/FontFace.h"
#include "engine/render/Texture.h"

#include <unordered_map>

namespace Engine {

/// One texture with every glyph that was drawn so far, each in the sizes in which it was needed. It grows downwards;
/// when it is as large as it may be, it begins anew with what is needed then.
class GlyphAtlas {
public:
  GlyphAtlas();

  struct Spot {
    Area m_on;                  // on the texture
    int m_left = 0, m_top = 0;  // its upper left corner, in pixels from the pen
  };
  /// `quarter` counts quarters of a pixel by which the pen is further right. The reference holds until the next call.
  const Spot& Get(FontFace& face, uint32_t glyph, float pixels, int quarter);

  /// Of `Bytes`, which tell how much of a pixel is covered.
  Texture& GetTexture() { return m_texture; }
  /// A place where all is covered, for boxes.
  static constexpr Vec2 Solid{1.5f, 1.5f};
  /// Counts how often it began anew: then spots from before are worth nothing.
  int Generation() const { return m_generation; }

private:
  static constexpr int Width = 1024, FirstHeight = 256, MostHeight = 4096;

  struct Shelf {
    int m_top, m_height, m_used;
  };
  void BeginAnew();
  Vec2 FindRoom(int width, int height);

  Texture m_texture{Width, FirstHeight, Texture::Format::Bytes};
  std::unordered_map<uint64_t, Spot> m_spots;
  std::vector<const FontFace*> m_faces;
  std::vector<Shelf> m_shelves;
  int m_bottom = 0;
  int m_generation = 0;
};

}  // namespace Engine
