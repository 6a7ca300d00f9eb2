#pragma once
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/FontFace.h"

#include <map>

namespace Engine {

/// What texts are written with. The letters lie beside its file: `Fonts/Text.font`, and `Fonts/Text-Bold.font` when
/// bold ones differ, in any format that FreeType reads. The font at `Font::File` serves all texts that don't ask for
/// another; without letters of its own, a font has those of the system's.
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
  std::string ReadFile(bool isBold) const;

  float m_drop = 0;  // a part of the size: for fonts of capitals, which would stand above the middle of a line
  Ref<Font> m_fallback;
  std::map<std::string, Ref<Sprite>> m_sprites;
  std::unique_ptr<FontFace> m_regular, m_bold;
};

}  // namespace Engine
