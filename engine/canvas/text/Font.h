#pragma once
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/FontFace.h"

#include <map>

namespace Engine {

/// What texts are written with. The one at `Font::File` serves all that don't ask for another; without such a file it
/// is the one that comes from the system's packages.
class Font : public Asset {
public:
  static constexpr std::string_view File = "Global/Font";

  /// Read when it is first needed.
  FontFace& Face(bool isBold);
  /// The same, or that of a fallback when only that has the character.
  FontFace& FaceFor(char32_t character, bool isBold);
  /// What `<sprite name="…">` shows. None when there is no such name.
  Sprite* FindSprite(std::string_view name) const;

  static void Describe(Schema<Font>&);

private:
  // Where the system has them.
  std::string m_file = "/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed.ttf";
  std::string m_boldFile = "/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed-Bold.ttf";
  float m_drop = 0;  // a part of the size: for fonts of capitals, which would stand above the middle of a line
  Ref<Font> m_fallback;
  std::map<std::string, Ref<Sprite>> m_sprites;
  std::unique_ptr<FontFace> m_regular, m_bold;
};

}  // namespace Engine
