#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Object.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Font;
class Sprite;

/// Style of a run of characters, as far as it differs from its label.
struct TextStyle {
  bool m_bold = false, m_italic = false, m_uppercase = false;
  float m_size = 1;       // factor of the label's size
  float m_monospace = 0;  // width of every character as a fraction of the label's size; 0: natural widths
  std::optional<Colour> m_colour;
  Colour m_mark = Colour::Transparent;  // background colour
  int m_link = -1;                      // index in MarkedText::m_links; -1: no link
  Sprite* m_sprite = nullptr;           // is shown in place of the character

  bool operator==(const TextStyle&) const = default;
};

/// A text whose tags were parsed into styles.
///
/// | tag                                      | effect                                           |
/// |------------------------------------------|--------------------------------------------------|
/// | `<b>` `<i>` `<uppercase>`                | bold, italic, capital letters                    |
/// | `<color=#RRGGBB>` `<#RRGGBB>`            | text colour; also #RRGGBBAA or a name like `red` |
/// | `<size=30>` `<size=+4>` `<size=150%>`    | size in units, or relative to the label's size   |
/// | `<mark=#RRGGBBAA>`                       | background colour                                |
/// | `<link="id">`                            | a link, whose id Label::LinkAt returns           |
/// | `<mspace=0.6em>`                         | same width for all characters, e.g. for clocks   |
/// | `<sprite name="key">` `<sprite="key">`   | a sprite of the font                             |
/// | `<br>`                                   | line break                                       |
/// | `<noparse>`                              | shows tags up to `</noparse>` as they are        |
///
/// `</…>` ends the last open tag of this kind. Unknown tags are shown as text.
struct MarkedText {
  static constexpr char32_t ObjectCharacter = 0xFFFC, LineBreak = '\n';

  std::u32string m_characters;
  std::vector<uint16_t> m_styleOf;  // for each character, its index in m_styles
  std::vector<TextStyle> m_styles;
  std::vector<std::string> m_links;

  /// Parses a text. `size` is the font size of the label. Without a font, sprites are left out. `tags` off: tags are
  /// shown as text. `lineBreaks` off: line breaks become spaces. Control characters that change the text direction are
  /// dropped, and so are combining marks beyond the third on one letter. Reuses the memory of the previous text.
  void Read(std::string_view text, const Font* font, float size, bool tags, bool lineBreaks,
            const TextStyle& base = {});
};

/// Returns a text without its tags, as the player reads it.
std::string WithoutTags(std::string_view text);

/// Makes a text from another person safe to insert into a text with tags, such as a name in a sentence: its tags are
/// shown as text, its line breaks become spaces, and it can't change the order of the text around it.
std::string Escape(std::string_view text);

}  // namespace Engine
