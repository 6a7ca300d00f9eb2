#include "engine/canvas/text/TextBlock.h"

#include "engine/canvas/text/Font.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>

namespace Engine {
namespace {

constexpr float Unlimited = 1e9f, Tolerance = 1e-3f;
constexpr char32_t FirstRightToLeft = 0x590;

bool IsSpace(char32_t c) { return c == ' ' || c == 0x3000 || (c >= 0x2000 && c <= 0x200A && c != 0x2007); }
bool MayBreakAfter(char32_t c) { return IsSpace(c) || c == '-' || c == 0x200B || c == 0x2013 || c == 0x2014; }

/// Characters shared by several scripts, such as digits and marks, take the script of those before them.
hb_script_t ScriptOf(char32_t c, hb_script_t before) {
  if (c < 0x80) return before == HB_SCRIPT_INVALID || (c | 32) - U'a' < 26 ? HB_SCRIPT_LATIN : before;
  const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), c);
  const bool isShared = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN;
  return isShared ? before : script;
}

float ProportionsOf(const Sprite& sprite) {
  const Vec2 size = sprite.TextureRect().Size();
  return size.y > 0 ? size.x / size.y : 1;
}

}  // namespace

// Converting characters to glyphs

void TextBlock::Read(std::string_view text, Font& font, float size, bool isBold, bool tags, bool lineBreaks,
                     const TextStyle& base) {
  m_font = &font;
  m_isBold = isBold;
  m_text.Read(text, m_font, size, tags, lineBreaks, base);
  m_glyphs.clear();
  m_clusters.clear();
  m_ellipsis = {};
  const std::u32string& all = m_text.m_characters;
  for (size_t begin = 0; begin < all.size();) {
    const size_t end = std::min(all.find(MarkedText::LineBreak, begin), all.size());
    ReadParagraph(begin, end);
    if (end < all.size()) {
      m_clusters.push_back({.m_character = uint32_t(end), .m_style = m_text.m_styleOf[end], .m_isLineBreak = true});
    }
    begin = end + 1;
  }
  BreakLines(Unlimited, 1);
  m_naturalWidth = m_widest;
}

bool TextBlock::IsBold(uint16_t style) const {
  return m_isBold || (style < m_text.m_styles.size() && m_text.m_styles[style].m_bold);
}

FontFace& TextBlock::FaceOf(uint16_t style) const { return m_font->Face(IsBold(style)); }

FontFace& TextBlock::FaceAt(size_t character) const {
  return m_font->FaceFor(m_text.m_characters[character], IsBold(m_text.m_styleOf[character]));
}

void TextBlock::FindLevels(size_t begin, size_t end) {
  const std::u32string& all = m_text.m_characters;
  m_levels.assign(end - begin, 0);
  const auto turns = [](char32_t c) { return c >= FirstRightToLeft; };
  if (std::none_of(all.begin() + ptrdiff_t(begin), all.begin() + ptrdiff_t(end), turns)) return;

  const auto length = FriBidiStrIndex(end - begin);
  const auto* text = reinterpret_cast<const FriBidiChar*>(all.data() + begin);
  std::vector<FriBidiCharType> types(end - begin);
  std::vector<FriBidiBracketType> brackets(end - begin);
  std::vector<FriBidiLevel> levels(end - begin);
  fribidi_get_bidi_types(text, length, types.data());
  fribidi_get_bracket_types(text, length, types.data(), brackets.data());
  FriBidiParType direction = FRIBIDI_PAR_WLTR;
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data())) return;
  std::copy(levels.begin(), levels.end(), m_levels.begin());
}

/// Splits a paragraph into runs of one style, font face, direction and script.
void TextBlock::ReadParagraph(size_t begin, size_t end) {
  FindLevels(begin, end);
  const std::u32string& all = m_text.m_characters;
  for (size_t from = begin; from < end;) {
    const uint8_t level = m_levels[from - begin];
    hb_script_t script = ScriptOf(all[from], HB_SCRIPT_INVALID);
    const FontFace* face = &FaceAt(from);
    size_t to = from + 1;
    for (; to < end; ++to) {
      const hb_script_t next = ScriptOf(all[to], script);
      const bool isFirstReal = script == HB_SCRIPT_INVALID;
      if (m_levels[to - begin] != level || m_text.m_styleOf[to] != m_text.m_styleOf[from]) break;
      if ((next != script && !isFirstReal) || &FaceAt(to) != face) break;
      script = next;
    }
    ReadRun(from, to, level);
    from = to;
  }
}

void TextBlock::ReadRun(size_t begin, size_t end, uint8_t level) {
  const uint16_t styleIndex = m_text.m_styleOf[begin];
  const TextStyle& style = m_text.m_styles[styleIndex];
  const size_t firstCluster = m_clusters.size();
  if (style.m_sprite) {
    for (size_t i = begin; i < end; ++i) {
      m_clusters.push_back({.m_character = uint32_t(i),
                            .m_advance = style.m_size * ProportionsOf(*style.m_sprite),
                            .m_style = styleIndex,
                            .m_level = level});
    }
    return;
  }
  const size_t firstGlyph = m_glyphs.size();
  const bool isRightToLeft = level & 1;
  FontFace& face = FaceAt(begin);
  face.Shape(m_text.m_characters, begin, end, isRightToLeft, m_glyphs);
  for (size_t i = firstGlyph; i < m_glyphs.size(); ++i) {
    const uint32_t character = m_glyphs[i].m_character;
    if (i == firstGlyph || character != m_glyphs[i - 1].m_character) {
      const char32_t c = m_text.m_characters[character];
      m_clusters.push_back({.m_firstGlyph = uint32_t(i),
                            .m_character = character,
                            .m_style = styleIndex,
                            .m_level = level,
                            .m_isSpace = IsSpace(c),
                            .m_mayBreakAfter = MayBreakAfter(c),
                            .m_face = &face});
    }
    Cluster& cluster = m_clusters.back();
    ++cluster.m_glyphs;
    cluster.m_advance += m_glyphs[i].m_advance * style.m_size;
  }
  if (style.m_monospace > 0) {
    for (size_t i = firstCluster; i < m_clusters.size(); ++i) m_clusters[i].m_advance = style.m_monospace;
  }
  if (isRightToLeft) std::reverse(m_clusters.begin() + ptrdiff_t(firstCluster), m_clusters.end());
}

/// Returns the ellipsis, which is created on the first call, in the style of the text's beginning.
const TextBlock::Cluster& TextBlock::Ellipsis() {
  if (m_ellipsis.m_glyphs) return m_ellipsis;
  m_ellipsis.m_firstGlyph = uint32_t(m_glyphs.size());
  m_ellipsis.m_face = &FaceOf(0);
  m_ellipsis.m_face->Shape(U"…", 0, 1, false, m_glyphs);
  m_ellipsis.m_glyphs = uint32_t(m_glyphs.size()) - m_ellipsis.m_firstGlyph;
  const float size = m_text.m_styles[0].m_size;
  for (size_t i = m_ellipsis.m_firstGlyph; i < m_glyphs.size(); ++i) {
    m_ellipsis.m_advance += m_glyphs[i].m_advance * size;
  }
  return m_ellipsis;
}

// Breaking glyphs into lines

void TextBlock::BreakLines(float width, float lineSpacing) {
  m_lines.clear();
  m_widest = 0;
  m_hasSplitWord = false;
  size_t begin = 0;
  bool isOpen = true;  // there is at least one line, even if it is empty
  while (isOpen) {
    float x = 0;
    size_t end = begin, lastBreak = begin;
    for (; end < m_clusters.size() && !m_clusters[end].m_isLineBreak; ++end) {
      const Cluster& cluster = m_clusters[end];
      x += cluster.m_advance;
      if (x > width + Tolerance && !cluster.m_isSpace && end > begin) {
        m_hasSplitWord |= lastBreak == begin;
        if (lastBreak > begin) end = lastBreak;
        break;
      }
      if (cluster.m_mayBreakAfter) lastBreak = end + 1;
    }
    AddLine(begin, end, lineSpacing);
    const bool atLineBreak = end < m_clusters.size() && m_clusters[end].m_isLineBreak;
    begin = end + atLineBreak;
    isOpen = atLineBreak || begin < m_clusters.size();
  }
}

void TextBlock::AddLine(size_t begin, size_t end, float lineSpacing) {
  Line line{begin, end, 0, 0, 0};
  const auto makeRoom = [&](const FontFace& face, float size) {
    const float ascent = face.Ascent() * size * lineSpacing, descent = face.Descent() * size * lineSpacing;
    line.m_height = Max(line.m_height - line.m_ascent, descent) + Max(line.m_ascent, ascent);
    line.m_ascent = Max(line.m_ascent, ascent);
  };
  if (begin == end) makeRoom(m_font->Face(m_isBold), 1);
  float x = 0;
  uint16_t style = 0xFFFF;
  for (size_t i = begin; i < end; ++i) {
    const Cluster& cluster = m_clusters[i];
    x += cluster.m_advance;
    if (!cluster.m_isSpace) line.m_width = x;  // so that trailing spaces don't count
    if (cluster.m_style == style) continue;
    style = cluster.m_style;
    makeRoom(FaceOf(style), m_text.m_styles[style].m_size);
  }
  m_widest = Max(m_widest, line.m_width);
  m_lines.push_back(line);
}

float TextBlock::HeightOfLines() const {
  float height = 0;
  for (const Line& line : m_lines) height += line.m_height;
  return height;
}

float TextBlock::HeightIn(float width, const TextLayoutOptions& options) {
  if (!(options.m_size > 0)) return 0;
  BreakLines(options.m_wrap ? width / options.m_size : Unlimited, options.m_lineSpacing);
  return HeightOfLines();
}

bool TextBlock::Fits(Vec2 room, const TextLayoutOptions& options, float size) {
  BreakLines(options.m_wrap ? room.x / size : Unlimited, options.m_lineSpacing);
  return !m_hasSplitWord && m_widest * size <= room.x + Tolerance && HeightOfLines() * size <= room.y + Tolerance;
}

void TextBlock::LayOut(Vec2 room, const TextLayoutOptions& options) {
  m_placed.clear();
  m_boxes.clear();
  float size = options.m_size;
  if (!(size > 0) || !m_font) return;
  if (!Fits(room, options, size) && options.m_minSize > 0 && options.m_minSize < size) {
    float small = options.m_minSize;
    for (float large = size; large - small > 0.25f;) {
      size = (small + large) / 2;
      (Fits(room, options, size) ? small : large) = size;
    }
    size = small;
    Fits(room, options, size);
  }
  if (options.m_ellipsis) TruncateLines(room / size);
  Vec2 corner{0, -(room.y - HeightOfLines() * size) * (1 - FractionBelow(options.m_alignY))};
  for (const Line& line : m_lines) {
    corner.x = (room.x - line.m_width * size) * FractionBefore(options.m_alignX);
    PlaceLine(line, corner, size);
    corner.y -= line.m_height * size;
  }
}

/// Removes lines and clusters that don't fit. The first line always stays.
void TextBlock::TruncateLines(Vec2 room) {
  if (m_clusters.empty()) return;
  float height = m_lines[0].m_height;
  size_t kept = 1;
  while (kept < m_lines.size() && height + m_lines[kept].m_height <= room.y + Tolerance)
    height += m_lines[kept++].m_height;
  const bool isTruncated = kept < m_lines.size();
  m_lines.resize(kept, m_lines[0]);
  for (Line& line : m_lines) {
    if (line.m_width > room.x + Tolerance || (isTruncated && &line == &m_lines.back())) TruncateLine(line, room.x);
  }
}

void TextBlock::TruncateLine(Line& line, float width) {
  line.m_isTruncated = true;
  line.m_width = 0;
  for (size_t i = line.m_begin; i < line.m_end; ++i) line.m_width += m_clusters[i].m_advance;
  const float room = Max(width - Ellipsis().m_advance, 0) + Tolerance;
  while (line.m_end > line.m_begin && (line.m_width > room || m_clusters[line.m_end - 1].m_isSpace)) {
    line.m_width -= m_clusters[--line.m_end].m_advance;
  }
  line.m_width += Ellipsis().m_advance;
}

/// Reorders right-to-left parts by the standard algorithm: reverses the parts of the highest level first, then those of
/// each lower level and above.
void TextBlock::PlaceLine(const Line& line, Vec2 from, float size) {
  m_order.clear();
  uint8_t highest = 0;
  for (size_t i = line.m_begin; i < line.m_end; ++i) {
    m_order.push_back(uint32_t(i));
    highest = std::max(highest, m_clusters[i].m_level);
  }
  for (uint8_t level = highest; level > 0; --level) {
    const auto isInside = [&](uint32_t i) { return m_clusters[i].m_level >= level; };
    for (auto begin = m_order.begin(); (begin = std::find_if(begin, m_order.end(), isInside)) != m_order.end();) {
      const auto end = std::find_if_not(begin, m_order.end(), isInside);
      std::reverse(begin, end);
      begin = end;
    }
  }
  const float baseline = from.y - line.m_ascent * size;
  const float top = from.y, bottom = from.y - line.m_height * size;
  float x = from.x;
  for (const uint32_t i : m_order) {
    const Cluster& cluster = m_clusters[i];
    const float end = x + cluster.m_advance * size;
    m_boxes.push_back({{{x, bottom}, {end, top}}, cluster.m_character, cluster.m_style, bool(cluster.m_level & 1)});
    if (!cluster.m_isSpace) PlaceGlyphs(cluster, {x, baseline}, size);
    x = end;
  }
  if (!line.m_isTruncated) return;
  Cluster ellipsis = Ellipsis();
  if (line.m_end < m_clusters.size()) ellipsis.m_character = m_clusters[line.m_end].m_character;
  PlaceGlyphs(ellipsis, {x, baseline}, size);
}

void TextBlock::PlaceGlyphs(const Cluster& cluster, Vec2 pen, float size) {
  const TextStyle& style = m_text.m_styles[cluster.m_style];
  const float letters = size * style.m_size;
  if (style.m_monospace > 0) {
    float natural = 0;
    for (uint32_t i = 0; i < cluster.m_glyphs; ++i) natural += m_glyphs[cluster.m_firstGlyph + i].m_advance * letters;
    pen.x += (cluster.m_advance * size - natural) / 2;
  }
  for (uint32_t i = 0; i < cluster.m_glyphs; ++i) {
    const FontFace::Glyph& glyph = m_glyphs[cluster.m_firstGlyph + i];
    m_placed.push_back({cluster.m_face, glyph.m_index, pen + Vec2{glyph.m_x, glyph.m_y} * letters, letters,
                        cluster.m_character, cluster.m_style});
    pen.x += glyph.m_advance * letters;
  }
}

}  // namespace Engine
