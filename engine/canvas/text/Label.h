#pragma once
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Quad.h"
#include "engine/canvas/text/TextBlock.h"
#include "engine/object/IDebugText.h"

namespace Engine {

/// A text within its element. Tags in it are explained in Markup.h. Texts from other people go through Escape when they
/// are put into one that has tags, and into a label with m_tags off otherwise.
class Label : public Graphic, public IPreferredSize, public IDebugText {
public:
  void SetText(std::string_view text);
  const std::string& Text() const { return m_text; }
  /// Without its tags.
  std::string PlainText() const { return m_tags ? WithoutTags(m_text) : m_text; }

  Ref<Font> m_font;  // none: the usual one
  float m_size = 24;
  float m_smallest = 0;  // shrinks as far as this to fit; 0: doesn't
  float m_lineSpacing = 1;
  AlignX m_alignX = AlignX::Left;
  AlignY m_alignY = AlignY::Top;
  bool m_bold = false, m_italic = false, m_uppercase = false;
  bool m_tags = true;
  bool m_wrap = true;  // false: one line, whatever breaks are in it
  bool m_cut = true;   // ends in an ellipsis where there is no more room, rather than stand out of its element
  int m_visible = -1;  // shows so many characters, as if somebody were typing; -1: all

  float PreferredWidth() override;
  float PreferredHeight(float width) override;

  /// The id of the link at a pixel of the screen. Empty when there is none.
  std::string LinkAt(Vec2 pixel);
  /// As it stands in an element of that size.
  const TextBlock& Block(Vec2 room);

  void Draw(const Rect& rect, QuadList& quads) override;
  std::string DebugText() const override;
  static void Describe(Schema<Label>&);

private:
  /// What the glyphs were read for.
  struct Reading {
    Font* m_font = nullptr;
    float m_size = 0;
    bool m_bold = false, m_italic = false, m_uppercase = false, m_tags = false, m_wrap = false;
    bool operator==(const Reading&) const = default;
  };
  void Read();
  TextLook Look() const { return {m_size, m_smallest, m_lineSpacing, m_alignX, m_alignY, m_wrap, m_cut}; }
  void DrawGlyphs(Vec2 corner, QuadList& quads);
  Colour32 ColourOf(uint16_t style) const;
  bool IsVisible(uint32_t character) const { return m_visible < 0 || character < uint32_t(m_visible); }

  std::string m_text;
  TextBlock m_block;
  Reading m_readFor;
  bool m_isRead = false;

  // What the lines were set for, and how high they were for some width.
  Vec2 m_room{-1, -1};
  TextLook m_look;
  float m_measuredWidth = -1, m_measuredHeight = 0;
  TextLook m_measuredLook;

  // While something zooms, glyphs keep the size they were drawn in.
  float m_lastScale = 0, m_drawnScale = 0;
};

}  // namespace Engine
