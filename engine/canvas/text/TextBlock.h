#pragma once
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/FontFace.h"
#include "engine/canvas/text/Markup.h"

namespace Engine {

/// Font size and layout options of a text.
struct TextLayoutOptions {
  float m_size = 24;        // font size, in units of the canvas
  float m_minSize = 0;      // shrinks the text down to this size so that it fits; 0: never shrinks
  float m_lineSpacing = 1;  // factor of the font's line height
  AlignX m_alignX = AlignX::Left;
  AlignY m_alignY = AlignY::Top;
  bool m_wrap = true;      // false: a single line
  bool m_ellipsis = true;  // replaces what doesn't fit by an ellipsis; false: it may extend beyond the given size

  bool operator==(const TextLayoutOptions&) const = default;
};

/// Lays out a text in two steps, of which only the necessary ones need to run again. Read converts the text to glyphs,
/// which don't depend on the available size. LayOut breaks it into lines and positions the glyphs. Right-to-left
/// scripts are supported.
///
/// The memory is reused for the next text, so a ticking clock doesn't allocate.
class TextBlock {
public:
  void Read(std::string_view text, Font& font, float size, bool isBold, bool tags, bool lineBreaks,
            const TextStyle& base = {});
  void LayOut(Vec2 room, const TextLayoutOptions& options);

  /// These return the width of the longest line if nothing wraps, and the height at a given width, as factors of the
  /// font size.
  float NaturalWidth() const { return m_naturalWidth; }
  float HeightIn(float width, const TextLayoutOptions& options);

  // Results of LayOut. Positions are relative to the upper left corner of the given area, with y pointing up.

  struct PlacedGlyph {
    FontFace* m_face;
    uint32_t m_glyph;
    Vec2 m_position;
    float m_size;
    uint32_t m_character;
    uint16_t m_style;
  };
  const std::vector<PlacedGlyph>& Glyphs() const { return m_placed; }

  /// Area of a character, or of several that form one glyph. Boxes are sorted by line, and from left to right.
  struct Box {
    Rect m_area;
    uint32_t m_character;
    uint16_t m_style;
    bool m_isRightToLeft;
  };
  const std::vector<Box>& Boxes() const { return m_boxes; }
  const MarkedText& Text() const { return m_text; }

private:
  /// The smallest unit that a line break can't split, such as a character with its accents or a ligature. Clusters are
  /// in reading order.
  struct Cluster {
    uint32_t m_firstGlyph = 0, m_glyphs = 0;
    uint32_t m_character = 0;
    float m_advance = 0;  // factor of the font size, like all lengths before LayOut
    uint16_t m_style = 0;
    uint8_t m_level = 0;  // bidirectional level; odd ones run from right to left
    bool m_isSpace = false, m_isLineBreak = false, m_mayBreakAfter = false;
    FontFace* m_face = nullptr;  // null for a sprite
  };
  struct Line {
    size_t m_begin, m_end;
    float m_width, m_ascent, m_height;
    bool m_isTruncated = false;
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
  bool Fits(Vec2 room, const TextLayoutOptions& options, float size);
  void TruncateLines(Vec2 room);
  void TruncateLine(Line& line, float width);
  void PlaceLine(const Line& line, Vec2 from, float size);
  void PlaceGlyphs(const Cluster& cluster, Vec2 pen, float size);
  float HeightOfLines() const;

  Font* m_font = nullptr;
  bool m_isBold = false;
  MarkedText m_text;
  std::vector<uint8_t> m_levels;  // bidirectional level of each character of a paragraph
  std::vector<FontFace::Glyph> m_glyphs;
  std::vector<Cluster> m_clusters;
  Cluster m_ellipsis;
  float m_naturalWidth = 0;

  std::vector<Line> m_lines;
  float m_widest = 0;
  bool m_hasSplitWord = false;
  std::vector<uint32_t> m_order;  // indices of a line's clusters, from left to right
  std::vector<PlacedGlyph> m_placed;
  std::vector<Box> m_boxes;
};

}  // namespace Engine
