// Lays out arbitrary texts in labels, as other players could write them. Whatever tags and characters they contain,
// they must stay within the label.
#include "engine/canvas/text/Font.h"
#include "engine/canvas/text/TextBlock.h"
#include "engine/text/Utf8.h"

#include <cstdlib>

using namespace Engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static Font& font = *new Font;
  if (size < 2) return 0;
  const std::string_view text(reinterpret_cast<const char*>(data) + 2, size - 2);
  const Vec2 area{float(data[0]) * 4 - 8, float(data[1]) - 8};

  TextBlock block;
  block.Read(text, font, 24, data[0] & 1, data[0] & 2, data[0] & 4);
  block.LayOut(area, {.m_minSize = float(data[1] & 16), .m_alignX = AlignX::Centre, .m_wrap = bool(data[1] & 1)});
  for (const TextBlock::PlacedGlyph& glyph : block.Glyphs()) {
    if (!std::isfinite(glyph.m_position.x) || !std::isfinite(glyph.m_position.y)) std::abort();
  }
  for (const TextBlock::Box& box : block.Boxes()) {
    if (box.m_character >= block.Text().m_characters.size()) std::abort();
  }

  // A name that was escaped must be one piece of plain text.
  MarkedText marked;
  marked.Read("a" + Escape(text) + "b", nullptr, 24, true, true);
  if (marked.m_styles.size() != 1 || marked.m_characters.find(MarkedText::LineBreak) != std::u32string::npos) {
    std::abort();
  }
  return 0;
}
