#include "engine/canvas/text/Label.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/canvas/text/Font.h"
#include "engine/canvas/text/GlyphAtlas.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Engine {
namespace {

constexpr float MaxRenderedSize = 160;  // font size in pixels; larger glyphs are stretched
constexpr float MaxStretch = 1.1f;      // glyphs that are stretched by a larger factor look blurred
constexpr float Slant = 0.2f;

Vec2 UpperLeft(const Rect& rect) { return {rect.m_min.x, rect.m_max.y}; }

}  // namespace

void Label::SetText(std::string_view text) {
  if (m_text == text) return;
  m_text = text;
  m_isRead = false;
}

void Label::Read() {
  Font& font = m_font ? *m_font : Canvases::Of(GetWorld()).DefaultFont();
  const Reading reading{&font, m_size, m_bold, m_italic, m_uppercase, m_tags, m_wrap};
  if (m_isRead && reading == m_readFor) return;
  m_block.Read(m_text, font, m_size, m_bold, m_tags, m_wrap, {.m_italic = m_italic, .m_uppercase = m_uppercase});
  m_readFor = reading;
  m_isRead = true;
  m_room = {-1, -1};
  m_measuredWidth = -1;
}

const TextBlock& Label::Block(Vec2 room) {
  Read();
  const TextLayoutOptions options = LayoutOptions();
  if (room.x != m_room.x || room.y != m_room.y || !(options == m_options)) {
    m_block.LayOut(room, options);
    m_room = room;
    m_options = options;
  }
  return m_block;
}

float Label::PreferredWidth() {
  Read();
  return m_block.NaturalWidth() * m_size;
}

float Label::PreferredHeight(float width) {
  Read();
  const TextLayoutOptions options = LayoutOptions();
  if (width != m_measuredWidth || !(options == m_measuredOptions)) {
    m_measuredHeight = m_block.HeightIn(width, options) * m_size;
    m_measuredWidth = width;
    m_measuredOptions = options;
  }
  return m_measuredHeight;
}

std::string Label::LinkAt(Vec2 pixel) {
  const RectTransform* transform = RectTransform::Of(GetNode());
  const std::optional<Vec2> at = transform ? transform->FromScreen(pixel) : std::nullopt;
  if (!at) return {};
  const TextBlock& block = Block(transform->Size());
  for (const TextBlock::Box& box : block.Boxes()) {
    const int link = block.Text().m_styles[box.m_style].m_link;
    if (link >= 0 && box.m_area.Moved(UpperLeft(transform->LocalRect())).Contains(*at)) {
      return block.Text().m_links[size_t(link)];
    }
  }
  return {};
}

std::string Label::DebugText() const {
  std::string text = PlainText();
  // Line breaks would disturb a dump, which has one line for each node.
  std::replace_if(
      text.begin(), text.end(), [](char c) { return uint8_t(c) < ' '; }, ' ');
  return text.empty() ? text : '"' + text + '"';
}

// Drawing

Colour32 Label::ColourOf(uint16_t style) const {
  const std::optional<Colour>& own = m_block.Text().m_styles[style].m_colour;
  return (own ? *own * Colour::White.WithAlpha(m_tint.a) : m_tint) * Shade();
}

void Label::Draw(const RectTransform& transform, QuadList& quads) {
  const TextBlock& block = Block(transform.Size());
  const Vec2 corner = UpperLeft(transform.LocalRect());
  const Colour shade = Colour::White.WithAlpha(m_tint.a) * Shade();
  const auto& styles = block.Text().m_styles;
  for (const TextBlock::Box& box : block.Boxes()) {
    const TextStyle& style = styles[box.m_style];
    if (!IsVisible(box.m_character)) continue;
    const Rect rect = box.m_area.Moved(corner);
    if (style.m_mark.a > 0) quads.Add(rect, style.m_mark * shade);
    if (style.m_sprite && style.m_sprite->m_texture) {
      quads.Add(rect, shade, style.m_sprite->m_texture.Get(), style.m_sprite->TextureRect());
    }
  }
  DrawGlyphs(corner, quads);
}

/// On an unrotated canvas, aligns each glyph with whole pixels (quarters horizontally), so that it stays sharp.
void Label::DrawGlyphs(Vec2 corner, QuadList& quads) {
  const Affine& onScreen = quads.m_onScreen;
  const float scale = std::sqrt(Abs(onScreen.Determinant()));
  if (!(scale > 0)) return;
  if (scale == m_lastScale || scale > m_renderedScale * MaxStretch) m_renderedScale = scale;
  m_lastScale = scale;
  const bool isSharp = onScreen.IsUpright() && m_renderedScale == scale && NearlyEqual(onScreen.m_x.x, onScreen.m_y.y);

  uint16_t lastStyle = 0xFFFF;
  Colour32 tint;
  for (const TextBlock::PlacedGlyph& glyph : m_block.Glyphs()) {
    if (!IsVisible(glyph.m_character)) continue;
    if (glyph.m_style != lastStyle) tint = ColourOf(lastStyle = glyph.m_style);
    const float renderedSize = Clamp(Round(glyph.m_size * m_renderedScale * 4) / 4, 1, MaxRenderedSize);
    const Vec2 at = corner + glyph.m_position;
    Vec2 pen = at;
    int quarter = 0;
    float unit = glyph.m_size / renderedSize;  // units of the canvas for each rendered pixel
    if (isSharp && renderedSize < MaxRenderedSize) {
      const Vec2 pixel = onScreen.TransformPoint(at);
      const float quarters = std::floor(pixel.x * 4 + 0.5f), left = std::floor(quarters / 4);
      quarter = int(quarters - left * 4);
      pen = onScreen.Inverse({left, Round(pixel.y)});
      unit = 1 / scale;
    }
    const GlyphAtlas::Entry& entry = quads.m_glyphs->Get(*glyph.m_face, glyph.m_glyph, renderedSize, quarter);
    if (entry.m_rect.IsEmpty()) continue;
    const Vec2 upperLeft = pen + Vec2{float(entry.m_left), float(entry.m_top)} * unit,
               size = entry.m_rect.Size() * unit;
    quads.Add({upperLeft - Vec2{0, size.y}, upperLeft + Vec2{size.x, 0}}, tint, &quads.m_glyphs->GetTexture(),
              entry.m_rect);
    if (!m_block.Text().m_styles[glyph.m_style].m_italic) continue;
    for (QuadVertex& c : quads.m_pieces.back().m_quad) c.m_position.x += (c.m_position.y - pen.y) * Slant;
  }
}

void Label::Describe(Schema<Label>& s) {
  s.Fields<&Label::m_text, &Label::m_font, &Label::m_size, &Label::m_minSize, &Label::m_lineSpacing, &Label::m_alignX,
           &Label::m_alignY, &Label::m_bold, &Label::m_italic, &Label::m_uppercase, &Label::m_tags, &Label::m_wrap,
           &Label::m_ellipsis, &Label::m_visibleCharacters>();
  s.Calls<&Label::SetText>();
}

}  // namespace Engine
