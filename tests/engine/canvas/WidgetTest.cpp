#include "engine/app/Dump.h"
#include "engine/app/TestApp.h"
#include "engine/canvas/CanvasTypes.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/OnScreenInput.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/device/Device.h"
#include "engine/input/InputScript.h"
#include "engine/render/Renderer.h"
#include "engine/text/Format.h"
#include "engine/type/Json.h"
#include "engine/type/Types.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

enum { MoveX, MoveY, Confirm, Back };

const InputMap& Map() {
  static const InputMap& map = *[] {
    auto* made = new InputMap;
    const std::string errors = ReadJson(R"({
      "actions": [ { "id": 0, "type": "Axis" }, { "id": 1, "type": "Axis" }, { "id": 2 }, { "id": 3 } ],
      "bindings": [ { "id": 1, "action": 0, "element": "PadLeftX" }, { "id": 2, "action": 1, "element": "PadLeftY" },
                    { "id": 3, "action": 2, "element": "PadA" }, { "id": 4, "action": 2, "element": "Enter" },
                    { "id": 5, "action": 3, "element": "PadB" } ] })",
                                        *made);
    EXPECT_EQ(errors, "");
    return made;
  }();
  return map;
}

/// A page of the gallery on its own screen, used by a player who follows input scripts.
struct WidgetTest : testing::Test {
  SteppedClock m_clock;
  Device m_device;
  Input m_input{m_device, Map()};
  Content m_content{AppOptions::Parse({}).m_content, Content::Mode::Strict};
  World m_world{m_clock};
  Node* m_page = nullptr;

  void Open(const std::string& page) {
    for (const auto add : {AddContentTypes, AddInputTypes, AddRenderTypes, AddCanvasTypes}) add(g_types);
    m_content.AddFolder(AppOptions::Parse({}).m_generated);
    m_world.Provide(m_device);
    m_world.Provide(m_input);
    m_world.Provide(m_content);
    m_world.At(FramePhase::Input).Add(Bind(this, [this] { m_input.Update(m_clock.Now()); }));
    Canvases::Of(m_world).m_selection.m_actions = {MoveX, MoveY, Confirm, Back};
    const Ref<Node> canvas = m_world.Create("Canvas");
    canvas->Add<Canvas>();
    m_page = m_world.Adopt(m_content.Build("Gallery/" + page), {canvas}).Get();
    EXPECT_EQ(m_content.Problems(), std::vector<std::string>());
    Frames(2);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      m_clock.Advance(1.0 / 60);
      m_world.Frame();
    }
  }
  /// Performs these actions one after the other, a few frames apart.
  void Do(std::initializer_list<std::string> things) {
    for (const std::string& thing : things) {
      InputScript script("0 " + thing);
      ASSERT_EQ(script.Error(), "") << thing;
      m_input.AddSource(script);
      Frames(3);
      m_input.RemoveSource(script);
    }
  }
  /// Returns the middle of an element as a position for scripts. `aside` moves it by fractions of the element's size.
  std::string At(const std::string& path, Vec2 aside = {}) {
    const Node* node = m_page->Child(path);
    if (!node) ADD_FAILURE() << path;
    const Rect rect = node ? RectTransform::Of(*node)->ScreenRect() : Rect();
    const Vec2 at = rect.Centre() + Scale(rect.Size(), aside);
    return Format("{0:0.0####} {1:0.0####}", at.x / 1280, at.y / 720);
  }
  template <class T> T& Find(const std::string& path) { return *m_page->Child(path)->Find<T>(); }
};

TEST_F(WidgetTest, OptionsAreSetWithAnyDevice) {
  Open("Choices");
  auto &subtitles = Find<Toggle>("subtitles"), &music = Find<Toggle>("music");
  auto &volume = Find<Slider>("volume"), &players = Find<Slider>("players");
  auto& quality = Find<DropDown>("quality");
  std::string heard;
  subtitles.m_changed.Add(Bind(&heard, [&](bool on) { heard += on ? "on " : "off "; }));
  players.m_changed.Add(Bind(&heard, [&](float count) { heard += Format("{0} ", count); }));
  quality.m_changed.Add(Bind(&heard, [&](int choice) { heard += quality.Options()[size_t(choice)] + " "; }));
  const auto result = [&] {
    const std::string all = Format("{0} {1} {2:0.00} {3} {4}| ", music.IsOn(), subtitles.IsOn(), volume.Value(),
                                   players.Value(), quality.Choice());
    const std::string told = all + heard;
    music.SetOn(true);
    subtitles.SetOn(false);
    volume.SetValue(0.3f);
    players.SetValue(6);
    quality.Choose(2);
    heard.clear();
    return told;
  };
  const std::string expected = "False True 0.35 7 1| on 7 Medium ";
  // The second option in the list that opens below the box.
  const Vec2 medium{0, -2.25f};

  const auto click = [&](const std::string& at) { Do({"mouse " + at, "MouseLeft tap"}); };
  click(At("music"));
  click(At("subtitles"));
  click(At("volume/track", {-0.15f, 0}));
  Do({"mouse " + At("players/track/handle"), "MouseLeft down", "mouse " + At("players/track", {0.24f, 5}),
      "MouseLeft up"});
  click(At("quality"));
  click(At("quality", medium));
  EXPECT_EQ(result(), expected) << "with the mouse";

  const auto tap = [&](const std::string& at) { Do({"finger 5 down " + at, "finger 5 up"}); };
  tap(At("music"));
  tap(At("subtitles"));
  Do({"finger 5 down " + At("volume/track/handle"), "finger 5 at " + At("volume/track", {-0.15f, 9}), "finger 5 up"});
  tap(At("players/track", {0.26f, 0}));
  tap(At("quality"));
  tap(At("quality", medium));
  EXPECT_EQ(result(), expected) << "with a finger";

  Canvases::Of(m_world).m_selection.Select(nullptr);
  const auto push = [&](const char* how) { Do({how, "PadLeftX 0", "PadLeftY 0"}); };
  push("PadLeftY -1");  // selects the first widget
  Do({"PadA tap"});
  push("PadLeftY -0.8");
  Do({"PadA tap"});
  push("PadLeftY -1");
  push("PadLeftX 1");
  push("PadLeftY -1");
  push("PadLeftX 1");
  push("PadLeftY -1");
  Do({"PadA tap"});
  push("PadLeftY 1");
  push("PadLeftX 1");  // stays inside of the list
  Do({"PadA tap"});
  EXPECT_EQ(result(), expected) << "with a pad";
  EXPECT_EQ(Canvases::Of(m_world).m_selection.Get(), m_page->Child("quality"));
}

TEST_F(WidgetTest, KeysActOnTheHighlightedWidget) {
  Open("Choices");
  Selection& selection = Canvases::Of(m_world).m_selection;
  selection.Select(m_page->Child("subtitles"));
  EXPECT_EQ(selection.Highlighted(), m_page->Child("subtitles"));
  const bool hadMusic = Find<Toggle>("music").IsOn();
  Do({"mouse " + At("music")});
  EXPECT_EQ(selection.Highlighted(), m_page->Child("music"));
  Do({"Enter tap"});
  EXPECT_NE(Find<Toggle>("music").IsOn(), hadMusic);
  EXPECT_FALSE(Find<Toggle>("subtitles").IsOn());
}

TEST_F(WidgetTest, AGamepadPressesTheSelectedWidgetAfterTheMouseWasNudged) {
  Open("Choices");
  Selection& selection = Canvases::Of(m_world).m_selection;
  Do({"PadY tap"});
  selection.Select(m_page->Child("subtitles"));
  const bool hadMusic = Find<Toggle>("music").IsOn(), hadSubtitles = Find<Toggle>("subtitles").IsOn();
  Do({"MouseX 1", "mouse " + At("music"), "PadA tap"});
  EXPECT_EQ(Find<Toggle>("music").IsOn(), hadMusic);
  EXPECT_NE(Find<Toggle>("subtitles").IsOn(), hadSubtitles);
  Do({"MouseX 30", "mouse " + At("music", {0.1f, 0})});
  EXPECT_EQ(selection.Highlighted(), m_page->Child("music"));
}

TEST_F(WidgetTest, EachOfTwoQuickTapsNavigatesAtALowFrameRate) {
  Open("Choices");
  Selection& selection = Canvases::Of(m_world).m_selection;
  selection.Select(m_page->Child("music"));
  InputScript taps("0.01 PadLeftY -1\n0.05 PadLeftY 0\n0.11 PadLeftY -1\n0.15 PadLeftY 0");
  m_input.AddSource(taps);
  for (int i = 0; i < 3; ++i) {
    m_clock.Advance(0.1);
    m_world.Frame();
  }
  EXPECT_EQ(selection.Get(), m_page->Child("volume"));
}

TEST_F(WidgetTest, TextInputsAreEditedWithTheKeyboard) {
  Open("Writing");
  auto& name = Find<TextInput>("name");
  std::string entered;
  name.m_entered.Add(Bind(&entered, [&](const std::string& text) { entered += text; }));
  int confirmed = 0;
  m_input.WhenPressed(Confirm).Add(Bind(&confirmed, [&](int) { ++confirmed; }));

  Do({"finger 1 down " + At("name"), "finger 1 up", "text Zo\u00eb ", "text <b>", "Backspace tap", "Left tap",
      "Delete tap"});
  EXPECT_EQ(name.Text(), "Zo\u00eb <");
  Do({"Home tap", "text \u00c9", "End tap", "text 0123456789012345678901234567890"});
  EXPECT_EQ(name.Text(), "\u00c9Zo\u00eb <01234567890123") << "no more than 20 characters";
  m_device.SetClipboard("two\nlines\t!");
  Do({"LeftControl down", "Backspace tap", "V tap", "LeftControl up"});
  EXPECT_EQ(name.Text(), "twolines!");
  EXPECT_EQ(entered, "");
  Do({"Enter tap"});
  EXPECT_EQ(entered, "twolines!");
  EXPECT_FALSE(name.IsWriting());
  EXPECT_EQ(confirmed, 0) << "the key that ends the writing does nothing else";
  Do({"Enter tap"});
  EXPECT_EQ(confirmed, 1);
  EXPECT_TRUE(name.IsWriting()) << "it is still selected";
  m_input.m_raw.Raise({.m_element = Element::Enter, .m_repeated = true, .m_value = 1});
  EXPECT_TRUE(name.IsWriting()) << "the player still holds the key";

  m_input.m_raw.Raise({.m_kind = InputKind::Unfinished, .m_text = "vi\u1ec7t"});
  m_input.m_raw.Raise({.m_element = Element::Enter, .m_value = 1});
  EXPECT_TRUE(name.IsWriting()) << "the input method finishes its word with this key";

  // After tapping another text field, the player can continue to type there.
  Do({"finger 1 down " + At("password"), "finger 1 up", "text !", "Enter tap"});
  EXPECT_EQ(name.Text(), "twolines!vi\u1ec7t");
  EXPECT_EQ(confirmed, 1);
  EXPECT_EQ(Find<TextInput>("password").Text(), "sesame!");
  EXPECT_EQ(Dump(m_world).find("sesame"), std::string::npos);

  Do({"PadA tap"});
  EXPECT_TRUE(Find<TextInput>("password").IsWriting());
  Do({"PadLeftY 1", "PadLeftY 0"});
  EXPECT_FALSE(Find<TextInput>("password").IsWriting()) << "a gamepad, which can't write, isn't held there";
}

TEST_F(WidgetTest, TheCaretStandsWhereThePlayerWrites) {
  Open("Writing");
  auto& name = Find<TextInput>("name");
  name.Begin();
  const auto caret = [&] { return name.m_caret->m_offset.x; };
  for (const char* text : {"Sofi", "Zoe\u0308", "\u0644\u0627"}) {  // the last characters share a glyph
    name.SetText(text);
    Do({"End tap"});
    const float end = caret();
    Do({"Left tap"});
    const float inside = caret();
    Do({"Home tap"});
    EXPECT_NE(end, caret()) << text;
    EXPECT_TRUE(inside > std::min(end, caret()) && inside < std::max(end, caret())) << text;
  }

  name.m_hasLines = true;
  name.m_text->m_alignY = AlignY::Top;
  RectTransform::Of(name.GetNode())->m_size.y = 208;
  name.SetText("one\ntwo\nthree");
  Frames(2);
  Do({"finger 1 down " + At("name/window/text", {-0.5f, 0.3f}), "finger 1 up", "text >"});
  Do({"finger 1 down " + At("name/window/text", {0.4f, 0.3f}), "finger 1 up", "text <"});
  EXPECT_EQ(name.Text(), "one\n>two<\nthree");
}

TEST_F(WidgetTest, ScrollViewsScrollWithEveryDevice) {
  Open("Lists");
  auto& view = Find<ScrollView>("matches");
  int clicks = 0;
  Find<Button>("matches/content/row2").m_clicked.Add(Bind(&clicks, [&] { ++clicks; }));
  const auto position = [&] { return RoundToInt(view.Position().y * 100); };
  const auto isSeen = [&](const char* row) {
    const Rect seen = Find<RectTransform>(row).ScreenRect(), window = Find<RectTransform>("matches").ScreenRect();
    return seen.m_min.y > window.m_min.y - 0.1f && seen.m_max.y < window.m_max.y + 0.1f;
  };
  EXPECT_EQ(position(), 100);

  const std::string row = At("matches/content/row2");
  Do({"finger 1 down " + row, "finger 1 at " + At("matches/content/row2", {0, 0.5f}),
      "finger 1 at " + At("matches/content/row2", {0, 2})});
  const int dragged = position();
  EXPECT_TRUE(dragged > 60 && dragged < 90) << dragged;
  Do({"finger 1 up"});
  EXPECT_EQ(clicks, 0) << "a drag is no click";
  EXPECT_LT(position(), dragged) << "it glides on";
  Frames(300);
  const int rest = position();
  Frames(10);
  EXPECT_EQ(position(), rest);

  Do({"mouse " + At("matches"), "MouseWheel 50"});
  EXPECT_EQ(position(), 100);
  Do({"MouseWheel -1"});
  EXPECT_EQ(position(), 86);
  Do({"finger 1 down " + At("matches/verticalBar/handle"), "finger 1 at 0.5 0", "finger 1 up"});
  EXPECT_EQ(position(), 0);

  Canvases::Of(m_world).m_selection.Select(m_page->Child("matches/content/row12"));
  for (int i = 0; i < 9; ++i) Do({"PadLeftY 1", "PadLeftY 0"});
  EXPECT_EQ(Canvases::Of(m_world).m_selection.Get(), m_page->Child("matches/content/row3"));
  EXPECT_TRUE(isSeen("matches/content/row3"));
  EXPECT_FALSE(isSeen("matches/content/row12"));

  const RectTransform& far = Find<RectTransform>("matches/content/row9");
  view.ScrollTo(far);
  const int shown = position();
  view.ScrollTo(far);
  EXPECT_EQ(position(), shown) << "asked twice in one frame, it scrolls once";

  const auto drag = [&](std::initializer_list<std::string> fingers) {
    view.SetPosition({0, 1});
    Frames(1);
    const std::string from = At("matches", {0, -0.3f}), to = At("matches", {0, 0.3f});
    for (const std::string& finger : fingers) Do({"finger " + finger + " down " + from});
    for (const std::string& finger : fingers) Do({"finger " + finger + " at " + to});
    const int reached = position();
    for (const std::string& finger : fingers) Do({"finger " + finger + " up"});
    return reached;
  };
  EXPECT_EQ(drag({"1", "2"}), drag({"1"})) << "a second finger doesn't double the speed";
  const std::string from = At("matches", {0, -0.3f}), to = At("matches");
  Do({"finger 1 down " + from, "finger 1 at " + to, "finger 2 down " + from, "finger 2 at " + to, "finger 1 up"});
  view.SetPosition({0, 1});
  Do({"finger 2 at " + At("matches", {0, 0.3f}), "finger 2 up"});
  EXPECT_LT(position(), 100) << "it goes on when the first one is lifted";

  // If all rows fit, the first one is at the top.
  for (int i = 3; i <= 12; ++i) m_page->Child("matches/content/row" + std::to_string(i))->SetActive(false);
  Frames(2);
  EXPECT_TRUE(isSeen("matches/content/row1"));
}

TEST_F(WidgetTest, AFlickedListGlidesAboutAsFarAtEveryFrameRate) {
  Open("Lists");
  auto& view = Find<ScrollView>("matches");
  const auto flick = [&](int framesPerEvent) {  // the screen reports the finger 60 times a second
    view.SetPosition({0, 1});
    for (int i = 0; i < 200; ++i) {
      const std::string at = At("matches", {0, 0.03f * float(i)});
      InputScript script("0 finger 1 " + (i == 0 ? "down " + at : i < 6 ? "at " + at : "up"));
      m_input.AddSource(script);
      for (int frame = 0; frame < framesPerEvent; ++frame) {
        m_clock.Advance(1.0 / 60 / framesPerEvent);
        m_world.Frame();
      }
      m_input.RemoveSource(script);
    }
    return view.Position().y;
  };
  EXPECT_NEAR(flick(5), flick(1), 0.1f);
}

TEST_F(WidgetTest, TouchOperatesTheOnScreenController) {
  Open("Touch");
  const auto values = [&] {
    return Format("{0:0.0#} {1:0.0#} {2}", m_input.Value(Element::Control0), m_input.Value(Element::Control1),
                  m_input.Value(Element::Control4));
  };
  Do({"finger 3 down " + At("stick"), "finger 8 down " + At("attack"), "finger 3 at " + At("stick", {0.175f, 0})});
  EXPECT_EQ(values(), "0.5 0.0 1");
  Do({"finger 3 at 0.9 0.9"});
  EXPECT_GT(m_input.Value(Element::Control1), 0.4f) << "also outside of it";
  m_page->Child("attack")->SetActive(false);
  Frames(1);
  EXPECT_EQ(m_input.Value(Element::Control4), 0) << "a button that vanishes isn't held";
  Do({"finger 8 up", "finger 3 up"});
  EXPECT_EQ(values(), "0.0 0.0 0");
}

TEST_F(WidgetTest, ContentFilesDefineClickHandlers) {
  Open("Choices");
  const Ref<Button> button = m_page->Child("below")->Find<Button>();
  button->m_locked = true;
  Do({"finger 1 down " + At("below"), "finger 1 up"});
  EXPECT_EQ(Find<Slider>("volume").Value(), 0.3f);
  button->m_locked = false;
  Do({"finger 1 down " + At("below"), "finger 1 up"});
  EXPECT_EQ(Find<Slider>("volume").Value(), 0.5f);
}

TEST_F(WidgetTest, DumpsContainTheStateOfWidgets) {
  Open("Choices");
  Canvases::Of(m_world).m_selection.Select(m_page->Child("music"));
  Find<Toggle>("music").m_locked = true;
  Find<DropDown>("quality").Open();
  const std::string dump = Dump(m_world);
  for (const char* line : {
           "  Canvas: Canvas order 0, RectTransform\n",
           "      music: RectTransform, Toggle on locked\n",
           "        caption: RectTransform, Label \"Music\"\n",
           "      volume: RectTransform, Slider 0.3\n",
           "      quality: RectTransform, Image, DropDown open\n",
           "        caption: RectTransform, Label \"High\"\n",
           "        list: RectTransform, Canvas order 100, Image, Column\n",
           "          item: RectTransform, Image, Button <- selected\n",
           "            caption: RectTransform, Label \"Like a film\"\n",
       }) {
    EXPECT_NE(dump.find(line), std::string::npos) << line << dump;
  }
}

TEST(TestAppTest, ClicksAndFindsTextsLikeAPlayer) {
  TestApp app;
  app.Load("Gallery");
  const Ref<Node> page = app.GetWorld().Adopt(app.GetContent().Build("Gallery/Choices"),
                                              {app.GetScenes().Find("Gallery")->Root().Child("canvas/page")});
  app.RunFrames(1);
  EXPECT_TRUE(app.Shows("High"));
  EXPECT_FALSE(app.Shows("Medium"));
  EXPECT_TRUE(app.Click("quality"));
  app.RunFrames(1);
  EXPECT_TRUE(app.Shows("Medium"));
  EXPECT_FALSE(app.Click("below")) << "the list is in front of it";
  EXPECT_FALSE(app.Click("nowhere"));
  page->SetActive(false);
  EXPECT_FALSE(app.Shows("High"));
}

}  // namespace
