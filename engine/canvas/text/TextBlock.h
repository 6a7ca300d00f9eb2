#pragma once
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/FontFace.h"
#include "engine/canvas/text/Markup.h"

namespace Engine {

/// How a text is set.
struct TextLook {
  float m_size = 24;        // of its letters, in units of the canvas
  float m_smallest = 0;     // as small as it may get so that all fits; 0: keeps its size
  float m_lineSpacing = 1;  // times the font's own
  AlignX m_alignX = AlignX::Left;
  AlignY m_alignY = AlignY::Top;
  bool m_wrap = true;  // otherwise it is one line
  bool m_cut = true;   // what has no room gives way to an ellipsis; otherwise it stands out

  bool operator==(const TextLook&) const = default;
};

/// A text, set in lines. Two steps, of which only the needed ones run: Read finds the glyphs, which depend on the text
/// alone, and Set puts them in their places within some room. Right-to-left scripts run as they should.
///
/// Its memory serves the next text, so a clock that ticks doesn't allocate.
class TextBlock {
public:
  void Read(std::string_view text, Font& font, float size, bool isBold, bool tags, bool lineBreaks,
            const TextStyle& base = {});
  void Set(Vec2 room, const TextLook& look);

  /// Of the longest line, when nothing wraps. Both as parts of the size.
  float NaturalWidth() const { return m_naturalWidth; }
  float HeightIn(float width, const TextLook& look);

  // What Set has made. Places count from the upper left of the room, with y up.

  struct PlacedGlyph {
    FontFace* m_face;
    uint32_t m_glyph;
    Vec2 m_at;
    float m_size;
    uint32_t m_character;
    uint16_t m_style;
  };
  const std::vector<PlacedGlyph>& Glyphs() const { return m_placed; }

  /// One for each character, or for several that are one letter; line by line, from the left.
  struct Box {
    Area m_area;
    uint32_t m_character;
    uint16_t m_style;
    bool m_isRightToLeft;
  };
  const std::vector<Box>& Boxes() const { return m_boxes; }
  const MarkedText& Text() const { return m_text; }

private:
  /// What is never torn apart: a character with its accents, or a ligature. In reading order.
  struct Cluster {
    uint32_t m_firstGlyph = 0, m_glyphs = 0;
    uint32_t m_character = 0;
    float m_advance = 0;  // as a part of the text's size, like all lengths until Set
    uint16_t m_style = 0;
    uint8_t m_level = 0;  // odd ones run from right to left
    bool m_isSpace = false, m_isLineBreak = false, m_mayBreakAfter = false;
    FontFace* m_face = nullptr;  // of its glyphs
  };
  struct Line {
    size_t m_begin, m_end;
    float m_width, m_ascent, m_height;
    bool m_isCut = false;
  };

  void ReadParagraph(size_t begin, size_t end);
  void FindLevels(size_t begin, size_t end);
  void ReadRun(size_t begin, size_t end, uint8_t level);
  bool IsBold(uint16_t style) const;
  FontFace& FaceOf(uint16_t style) const;
  FontFace& FaceAt(size_t character) const;
  const Cluster& Ellipsis();

  void BreakLines(float width, float lineSpacing);
  void AddLine(size_t begin, size_t end, float lineSpacing);
  bool Fits(Vec2 room, const TextLook& look, float size);
  void CutLines(Vec2 room);
  void CutLine(Line& line, float width);
  void PlaceLine(const Line& line, Vec2 from, float size);
  void PlaceGlyphs(const Cluster& cluster, Vec2 pen, float size);
  float HeightOfLines() const;

  Font* m_font = nullptr;
  bool m_isBold = false;
  MarkedText m_text;
  std::vector<uint8_t> m_levels;  // of each character
  std::vector<FontFace::Glyph> m_glyphs;
  std::vector<Cluster> m_clusters;
  Cluster m_ellipsis;
  float m_naturalWidth = 0;

  std::vector<Line> m_lines;
  float m_widest = 0;
  bool m_hasTornWord = false;
  std::vector<uint32_t> m_order;  // of a line's clusters, from the left
  std::vector<PlacedGlyph> m_placed;
  std::vector<Box> m_boxes;
};

}  // namespace Engine
