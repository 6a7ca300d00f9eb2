#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/canvas/text/Font.h"
#include "engine/canvas/text/GlyphAtlas.h"
#include "engine/canvas/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

struct LabelTest : testing::Test {
  SteppedClock m_clock;
  World m_world{m_clock};
  Ref<Node> m_canvas = m_world.Create("Canvas");
  RectTransform* m_transform = nullptr;
  Label* m_label = nullptr;

  LabelTest() {
    m_canvas->Add<Canvas>();
    Node* node = m_canvas->AddChild("Label");
    m_transform = node->Add<RectTransform>();
    m_label = node->Add<Label>();
  }

  uint32_t GlyphOf(std::string_view character) {
    TextBlock block;
    block.Read(character, Canvases::Of(m_world).DefaultFont(), 24, false, false, false);
    block.LayOut({100, 100}, {});
    return block.Glyphs()[0].m_glyph;
  }
  float WidthOf(std::string_view text) {
    m_label->SetText(text);
    return m_label->PreferredWidth();
  }
  /// Returns the visible text from left to right, as "first line|second line". `lines` is the height of the label in
  /// lines.
  std::string Lines(std::string_view text, float width = 10000, float lines = 10) {
    m_label->SetText("x");
    const float lineHeight = m_label->PreferredHeight(1000);
    m_label->SetText(text);
    const TextBlock& block = m_label->Block({width, lineHeight * lines + 0.1f});
    std::string seen;
    float lastTop = 0;
    const auto& characters = block.Text().m_characters;
    for (const TextBlock::Box& box : block.Boxes()) {
      if (box.m_area.m_max.y < lastTop) seen += '|';
      lastTop = box.m_area.m_max.y;
      AppendCharacter(seen, characters[box.m_character]);
    }
    const auto isLast = [&](const std::string& end) {
      return !block.Glyphs().empty() && block.Glyphs().back().m_glyph == GlyphOf(end);
    };
    return isLast("…") ? seen + "…" : seen;
  }
};

TEST_F(LabelTest, LinesBreakWhereWordsEnd) {
  const float width = WidthOf("seven little");
  EXPECT_EQ(Lines("seven little skaters", width), "seven little |skaters");
  EXPECT_EQ(Lines("seven little-known skaters", width), "seven |little-|known |skaters");
  EXPECT_EQ(Lines("one\ntwo\r\n\nthree<br>four"), "one|two|three|four");
  EXPECT_EQ(Lines("extraordinarilylongword", WidthOf("extraord")), "extraord|inarilylo|ngword");
  m_label->m_wrap = false;
  EXPECT_EQ(Lines("one\ntwo"), "one two");
}

TEST_F(LabelTest, TextsThatDontFitEndWithAnEllipsis) {
  EXPECT_EQ(Lines("seven little skaters", WidthOf("seven little"), 1), "seven lit…");
  EXPECT_EQ(Lines("seven little skaters", WidthOf("seven lit"), 2), "seven |little…");
  EXPECT_EQ(Lines("seven", WidthOf("seve"), 0), "se…") << "there is always a first line";
  m_label->m_ellipsis = false;
  EXPECT_EQ(Lines("seven little", WidthOf("seven"), 1), "seven |little");
}

TEST_F(LabelTest, ShrinksDownToTheMinimumSize) {
  m_label->m_size = 40;
  const float width = WidthOf("Victory"), height = m_label->PreferredHeight(width);
  m_label->m_minSize = 10;
  const auto sizeOf = [&](std::string_view text) {
    m_label->SetText(text);
    return m_label->Block({width, height}).Glyphs()[0].m_size;
  };
  EXPECT_EQ(sizeOf("Victory"), 40);
  EXPECT_NEAR(sizeOf("VictoryVictory"), 20, 1);
  EXPECT_NEAR(sizeOf("VictoryVictoryVictoryVictoryVictoryVictory"), 10, 0.5f);
}

TEST_F(LabelTest, StaysSharpWhileItGrows) {
  m_label->SetText("O");
  GlyphAtlas glyphs;
  for (float scale = 1; scale < 2; scale += 0.01f) {
    QuadList quads;
    quads.m_glyphs = &glyphs;
    quads.m_onScreen.m_x.x = quads.m_onScreen.m_y.y = scale;
    m_label->Draw(*m_transform, quads);
    const auto& [lowerLeft, lowerRight, upperRight, upperLeft] = quads.m_pieces[0].m_quad;
    const float pixels = (upperLeft.m_position.y - lowerLeft.m_position.y) * scale;
    EXPECT_LT(pixels / (lowerLeft.m_uv.y - upperLeft.m_uv.y), 1.12f) << scale;
  }
}

/// Returns the pieces of text with the same style, each followed by its differences from the default in brackets.
std::string Runs(std::string_view text) {
  MarkedText marked;
  marked.Read(text, nullptr, 20, true, true);
  std::string runs;
  for (size_t i = 0; i < marked.m_characters.size(); ++i) {
    const uint16_t index = marked.m_styleOf[i];
    AppendCharacter(runs, marked.m_characters[i]);
    if (i + 1 < marked.m_characters.size() && marked.m_styleOf[i + 1] == index) continue;
    const TextStyle& style = marked.m_styles[index];
    runs += '[';
    if (style.m_bold) runs += 'b';
    if (style.m_italic) runs += 'i';
    if (style.m_colour) runs += style.m_colour->ToText();
    if (style.m_mark.a > 0) runs += "on" + style.m_mark.ToText();
    if (style.m_size != 1) runs += "x" + std::to_string(RoundToInt(style.m_size * 100));
    if (style.m_monospace > 0) runs += "m" + std::to_string(RoundToInt(style.m_monospace * 100));
    if (style.m_link >= 0) runs += "->" + marked.m_links[size_t(style.m_link)];
    runs += ']';
  }
  return runs;
}

TEST(MarkupTest, TagsSetStylesAndUnknownTagsAreText) {
  const std::pair<const char*, const char*> cases[] = {
      {"a<b>b<i>c</b>d</i>e", "a[]b[b]c[bi]d[i]e[]"},
      {"<#ff0000>a<color=blue>b</color>c</color>d", "a[#FF0000FF]b[#0000FFFF]c[#FF0000FF]d[]"},
      {"<size=30>a</size><size=+10>b</size><size=50%>c</size><size=2em>d", "ab[x150]c[x50]d[x200]"},
      {"<size=1e9>a</size><size=0>b", "<size=1e9>a</size>[]b[x10]"},
      {"<mark=#00ff0080>a</mark><mspace=0.5em>1", "a[on#00FF0080]1[m50]"},
      {"<link=\"shop\">go</link><link=x>y", "go[->shop]y[->x]"},
      {"<uppercase>ação straße ё</uppercase>a", "AÇÃO STRAßE Ё[]a[]"},
      {"a<br>b<noparse><b>c</noparse>d", "a\nb<b>cd[]"},
      {"1 < 2 > 0 <> </> </b> <bold> <color=nothing> <b", "1 < 2 > 0 <> </> </b> <bold> <color=nothing> <b[]"},
      {"<sprite name=\"sword\">x", "x[]"},
      {"", ""},
  };
  for (const auto& [text, runs] : cases) { EXPECT_EQ(Runs(text), runs) << text; }
}

const std::string HostileNames[] = {
    "<size=500%><b>Big",
    "</noparse><b>x</b><noparse>",
    "two\nlines\r\nand\tmore\u2028of\u2029them\v\f\x01\x7f",
    "\u202Eevil\u202D\u2067\u2066",            // reverses the direction of all following text
    "\u05E9\u05DC\u05D5\u05DD 12",             // text that is really written from right to left
    "a" + std::string(2000, '\xCC') + "\x81",  // invalid bytes
    std::string(1000, 'W'),
};

TEST_F(LabelTest, HostileNamesAreHarmless) {
  std::string piled = "Z";
  for (int i = 0; i < 300; ++i) piled += "\u0301";
  std::vector<std::string> names(std::begin(HostileNames), std::end(HostileNames));
  names.push_back(piled);
  for (const std::string& name : names) {
    // In a sentence, the name must stay on one line, and must not change the position or the style of the text around
    // it.
    m_label->m_tags = true;
    const std::string sentence = Lines("won by " + Escape(name) + " 3 : 2", 1e6f);
    EXPECT_TRUE(sentence.starts_with("won by ")) << sentence;
    EXPECT_TRUE(sentence.ends_with(" 3 : 2")) << sentence;
    EXPECT_EQ(sentence.find('|'), sentence.npos);
    const TextBlock& block = m_label->Block({1e6f, 100});
    EXPECT_EQ(block.Text().m_styles.size(), 1u) << name;

    // Alone and without tags, nothing may be drawn outside of the element.
    m_label->m_tags = false;
    m_label->m_wrap = false;
    Lines(name, 300, 1);
    for (const TextBlock::PlacedGlyph& glyph : m_label->Block({300, 30}).Glyphs()) {
      EXPECT_TRUE(glyph.m_position.x > -1 && glyph.m_position.x < 300 && glyph.m_position.y < 0 &&
                  glyph.m_position.y > -40)
          << name;
      EXPECT_EQ(glyph.m_size, 24);
    }
    m_label->m_wrap = true;
  }
  EXPECT_EQ(Escape("Plain name-1 é"), "Plain name-1 é");
}

TEST_F(LabelTest, RightToLeftTextIsReordered) {
  EXPECT_EQ(Lines("a \u05D0\u05D1\u05D2 12 b"), "a 12 \u05D2\u05D1\u05D0 b");
  EXPECT_EQ(Lines("\u05D0\u05D1, \u05D2"), "\u05D2 ,\u05D1\u05D0");
}

TEST_F(LabelTest, FindsTheLinkAtAPixel) {
  m_transform->m_pivot = m_transform->m_anchorMin = m_transform->m_anchorMax = {0, 0};
  m_transform->m_size = {300, 30};
  m_label->SetText("Read <link=\"terms\">the terms</link> first");
  m_world.Frame();
  const float before = m_label->PreferredWidth();
  const float end = WidthOf("Read the terms"), start = end - WidthOf("the terms");
  m_label->SetText("Read <link=\"terms\">the terms</link> first");
  EXPECT_EQ(before, m_label->PreferredWidth());
  EXPECT_EQ(m_label->LinkAt({start - 2, 20}), "");
  EXPECT_EQ(m_label->LinkAt({start + 2, 20}), "terms");
  EXPECT_EQ(m_label->LinkAt({end - 2, 20}), "terms");
  EXPECT_EQ(m_label->LinkAt({end + 2, 20}), "");
  EXPECT_EQ(m_label->LinkAt({start + 2, -5}), "");
}

}  // namespace
