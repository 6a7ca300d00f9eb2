#pragma once
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Quad.h"
#include "engine/canvas/text/TextBlock.h"
#include "engine/object/IDebugText.h"

namespace Engine {

/// Shows a text in its element. Markup.h explains the tags. Text from other people must go through Escape when it is
/// inserted into a text with tags. Otherwise show it in a label with m_tags off.
class Label : public Graphic, public IPreferredSize, public IDebugText {
public:
  void SetText(std::string_view text);
  const std::string& Text() const { return m_text; }
  /// Returns the text without its tags.
  std::string PlainText() const { return m_tags ? WithoutTags(m_text) : m_text; }

  Ref<Font> m_font;  // null: the default font
  float m_size = 24;
  float m_minSize = 0;  // shrinks the text down to this size so that it fits; 0: never shrinks
  float m_lineSpacing = 1;
  AlignX m_alignX = AlignX::Left;
  AlignY m_alignY = AlignY::Top;
  bool m_bold = false, m_italic = false, m_uppercase = false;
  bool m_tags = true;
  bool m_wrap = true;      // false: line breaks become spaces; only the tag <br> begins a new line
  bool m_ellipsis = true;  // ends the text with an ellipsis if it doesn't fit; false: it may extend beyond its element
  int m_visibleCharacters = -1;  // number of characters to show, for a typewriter effect; -1: all

  float PreferredWidth() override;
  float PreferredHeight(float width) override;

  /// Returns the id of the link at a pixel of the screen. Empty if there is none.
  std::string LinkAt(Vec2 pixel);
  /// Returns the text laid out for an element of this size, in units of the canvas.
  const TextBlock& Block(Vec2 room);

  void Draw(const RectTransform& transform, QuadList& quads) override;
  std::string DebugText() const override;
  static void Describe(Schema<Label>&);

private:
  /// The properties with which m_block last read the text. If they change, it is read again.
  struct Reading {
    Font* m_font = nullptr;
    float m_size = 0;
    bool m_bold = false, m_italic = false, m_uppercase = false, m_tags = false, m_wrap = false;
    bool operator==(const Reading&) const = default;
  };
  void Read();
  TextLayoutOptions LayoutOptions() const {
    return {m_size, m_minSize, m_lineSpacing, m_alignX, m_alignY, m_wrap, m_ellipsis};
  }
  void DrawGlyphs(Vec2 corner, QuadList& quads);
  Colour32 ColourOf(uint16_t style) const;
  bool IsVisible(uint32_t character) const {
    return m_visibleCharacters < 0 || character < uint32_t(m_visibleCharacters);
  }

  std::string m_text;
  TextBlock m_block;
  Reading m_readFor;
  bool m_isRead = false;

  // Cache of the last layout, and of the last measured height for a width
  Vec2 m_room{-1, -1};
  TextLayoutOptions m_options;
  float m_measuredWidth = -1, m_measuredHeight = 0;
  TextLayoutOptions m_measuredOptions;

  // While the scale changes, glyphs are stretched rather than rendered in each new size, unless they get blurred.
  float m_lastScale = 0, m_renderedScale = 0;
};

}  // namespace Engine
