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

/// How a run of characters looks where that differs from its label.
struct TextStyle {
  bool m_bold = false, m_italic = false, m_uppercase = false;
  float m_size = 1;       // of the label's
  float m_monospace = 0;  // width of every character, in sizes; 0: their own
  std::optional<Colour> m_colour;
  Colour m_mark = Colour::Clear;  // behind the text
  int m_link = -1;                // in MarkedText::m_links
  Sprite* m_sprite = nullptr;     // instead of its one character

  bool operator==(const TextStyle&) const = default;
};

/// A text with its tags taken out.
///
/// | tag                                      | does                                             |
/// |------------------------------------------|--------------------------------------------------|
/// | `<b>` `<i>` `<uppercase>`                | bold, italic, capital letters                    |
/// | `<color=#RRGGBB>` `<#RRGGBB>`            | also with an alpha, or a name such as `red`      |
/// | `<size=30>` `<size=+4>` `<size=150%>`    | in units, more than the label's, or a part of it |
/// | `<mark=#RRGGBBAA>`                       | a colour behind the text                         |
/// | `<link="id">`                            | Label::LinkAt tells the id                       |
/// | `<mspace=0.6em>`                         | all characters equally wide, as for clocks       |
/// | `<sprite name="key">` `<sprite="key">`   | a picture of the font                            |
/// | `<br>`                                   | a new line                                       |
/// | `<noparse>`                              | shows tags up to `</noparse>` as they are        |
///
/// `</…>` ends the last open tag of its kind. What isn't a tag shows as text.
struct MarkedText {
  static constexpr char32_t ObjectCharacter = 0xFFFC, LineBreak = '\n';

  std::u32string m_characters;
  std::vector<uint16_t> m_styleOf;  // of each character
  std::vector<TextStyle> m_styles;
  std::vector<std::string> m_links;

  /// `size` is the label's; without a font, sprites are left out. Keeps its memory from one text to the next. Without
  /// tags, the text shows as it is; without line breaks they are spaces. Signs that turn the direction of what follows
  /// are dropped, and so are marks that pile up on one letter.
  void Read(std::string_view text, const Font* font, float size, bool tags, bool lineBreaks,
            const TextStyle& base = {});
};

/// A text without its tags, as a player reads it.
std::string WithoutTags(std::string_view text);

/// Makes a text from outside harmless, such as a name in the middle of a sentence: its tags show as text, it has no
/// line breaks, and it can't change the order of what stands around it.
std::string Escape(std::string_view text);

}  // namespace Engine
