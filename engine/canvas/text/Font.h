#pragma once
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/FontFace.h"

#include <map>

namespace Engine {

/// A font asset. Its glyphs are in font files next to it: `Fonts/Text.font`, and optionally `Fonts/Text-Bold.font` for
/// bold text, in any format that FreeType reads. Texts that choose no font use the one at `Font::File`. A font without
/// a file of its own uses a font of the system.
class Font : public Asset {
public:
  static constexpr std::string_view File = "Global/Font";

  /// Loads the font file on the first call.
  FontFace& Face(bool isBold);
  /// Returns the face of the fallback font if only that one has the character.
  FontFace& FaceFor(char32_t character, bool isBold);
  /// Returns the sprite for the tag `<sprite name="…">`. Null if not found.
  Sprite* FindSprite(std::string_view name) const;

  static void Describe(Schema<Font>&);

private:
  std::string ReadFile(bool isBold) const;

  /// Lowers the glyphs by this fraction of the font size, for fonts of capitals, which would be too high in a line.
  float m_drop = 0;
  Ref<Font> m_fallback;
  std::map<std::string, Ref<Sprite>> m_sprites;
  std::unique_ptr<FontFace> m_regular, m_bold;
};

}  // namespace Engine
