#include "client/game/ui_toolkit/binders/LayoutBinders.h"
#include "client/game/ui_toolkit/styles/LocalisationManager.h"
#include "client/ui/binding/binders/LibraryBinders.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/device/Device.h"
#include "tests/common/BindingFixture.h"

using namespace Zanter;
using namespace Velk::Corvale::Orvix;
using testing::HasSubstr;

namespace {

class Binders : public BindingFixture {
protected:
  Ref<Label> LabelWith(const std::string& binder, const std::string& binding, const std::string& more = "") {
    return ShowBound(R"({ "type": "Label" }, { "type": ")" + binder + R"(", "bindings": [")" + binding + "\"]" + more +
                     "}")
        ->Find<Label>();
  }
  static std::string TextsBelow(const Ref<Node>& node) {
    std::string texts;
    for (const Ref<Label>& label : node->FindAll<Label>(In::Children, With::ActiveOnly)) texts += label->Text();
    return texts;
  }
};

TEST_F(Binders, NumbersAreConvertedToTexts) {
  const struct {
    std::string m_binder, m_value, m_text, m_more;
  } table[] = {
      {"DistanceToTextBinder", "10.5", "10m"},
      {"DistanceToTextBinder", "11.5", "12m"},
      {"DistanceToTextBinder", "42.25", "42.2m", R"(, "DistancePrecision": 1)"},
      {"GameTimeToTextBinder", "59.5", "1:00"},
      {"GameTimeToTextBinder", "900", "15:00"},
      {"GameTimeToTextBinder", "901", ""},
      {"PointsToTextBinder", "0", "+0"},
      {"IntToTextBinder", "-2147483648", "-2147483648"},
      {"FloatToTextBinder", "0.3", "0.3"},
  };
  for (const auto& [binder, value, text, more] : table)
    EXPECT_EQ(LabelWith(binder, value, more)->Text(), text) << binder;
  EXPECT_FALSE(LabelWith("DistanceToTextBinder", "9.4")->IsEnabled());
}

TEST_F(Binders, AFontStyleIsReadThroughTheManager) {
  const Ref<Label> label =
      LabelWith("FontStyleToFontBinder", "IGalleryDataManager.TeamFontStyle(IGalleryDataManager.Points)");
  EXPECT_TRUE(label->m_italic && !label->m_bold);
  m_data->SetPoints(2);
  m_app.RunFrames(1);
  EXPECT_TRUE(!label->m_italic && label->m_bold);
}

TEST_F(Binders, WidgetsShowTheDataAndChangeIt) {
  const Ref<Node> node = ShowBound(R"J({ "type": "Toggle" },
    { "type": "ToggleBinder2", "bindings": ["IGalleryDataManager.IsReady", "IGalleryDataManager.SetReady(bool)"] },
    { "type": "Slider", "maxValue": 10 },
    { "type": "SliderBinder", "bindings": ["IGalleryDataManager.Health", "IGalleryDataManager.SetPoints(int)"] },
    { "type": "TextInput" },
    { "type": "InputBoxBinder", "bindings": ["IGalleryDataManager.PlayerName", "IGalleryDataManager.SetPlayerName(string)"] })J");
  EXPECT_TRUE(node->Find<Toggle>()->IsOn());
  EXPECT_FLOAT_EQ(node->Find<Slider>()->Value(), 0.3f);
  EXPECT_EQ(node->Find<TextInput>()->Text(), "Robin");
  node->Find<Toggle>()->SetOn(false);
  node->Find<Slider>()->SetValue(3.6f);
  node->Find<TextInput>()->SetText("Kim");
  EXPECT_FALSE(m_data->IsReady());
  EXPECT_EQ(m_data->Points(), 4);
  EXPECT_EQ(m_data->PlayerName(), "Kim");
}

TEST_F(Binders, ButtonsReactOnceToEachDeviceWhileTheyAreEnabled) {
  const Ref<Node> node = ShowBound(R"({ "type": "Image" }, { "type": "Button" },
    { "type": "ButtonClickBinder", "bindings": ["IGalleryDataManager.AddPoint"], "clickOnBackButton": true },
    { "type": "ButtonInteractableBinder", "bindings": ["IGalleryDataManager.IsReady"] })");
  const auto pressInAllWays = [&] {
    const int before = m_data->Points();
    m_app.Click("bound");
    node->Find<Button>()->WhenSubmitted();
    m_app.GetInput().m_raw.Raise({.m_element = Element::Escape, .m_value = 1});
    m_app.GetInput().m_raw.Raise({.m_element = Element::Escape, .m_repeated = true, .m_value = 1});
    return m_data->Points() - before;
  };
  EXPECT_EQ(pressInAllWays(), 3);
  m_data->SetReady(false);
  m_app.RunFrames(1);
  EXPECT_EQ(pressInAllWays(), 0);
}

TEST_F(Binders, SpawnersCreateItemsInBatchesAndReuseThem) {
  m_data->SetPoints(5);
  const Ref<Node> list = Show(R"({ "components": [ { "type": "BaseModelView" } ], "children": [ {
    "components": [ { "type": "KeyTypeSpawnerBinder", "bindings": ["IGalleryDataManager.Points"],
                      "keyboundModelViewTemplate": "item", "numberToSpawnEachFrame": 2 } ],
    "children": [ { "name": "item", "components": [ { "type": "KeyBoundModelView" }, { "type": "Label" },
                                                    { "type": "IntToTextBinder", "bindings": ["key"] } ] } ] } ] })",
                              0);
  EXPECT_EQ(TextsBelow(list), "01");
  m_app.RunFrames(4);
  EXPECT_EQ(TextsBelow(list), "01234");
  list->SetActive(false);
  m_data->SetPoints(3);
  list->SetActive(true);
  m_app.RunFrames(4);
  EXPECT_EQ(TextsBelow(list), "012");
  EXPECT_EQ(list->FindAll<Label>().size(), 5u);
  EXPECT_EQ(m_log, "");
}

TEST_F(Binders, KeyBindersNextToTheirViewGetTheKeyFromTheParent) {
  const Ref<Node> tree = Show(R"J({ "components": [ { "type": "BaseModelView" } ], "children": [ { "components": [
    { "type": "KeyBoundModelView" }, { "type": "IntKeyModelViewBinder", "bindings": ["IGalleryDataManager.Points"] },
    { "type": "Label" }, { "type": "StringToTextBinder", "bindings": ["IGalleryDataManager.TeamName(key)"] } ] } ] })J");
  EXPECT_EQ(TextsBelow(tree), "Comets");
  m_data->SetPoints(0);
  m_app.RunFrames(1);
  EXPECT_EQ(TextsBelow(tree), "Falcons");
}

TEST_F(Binders, TimersStartWhenEnabledAndRestartByEvents) {
  const std::string components =
      R"J({ "type": "OnEnabledTimer", "duration": 2, "bindings": ["IGalleryDataManager.Scored"] },
    { "type": "Label" },
    { "type": "IntToTextBinder", "objects": [".:OnEnabledTimer"],
      "bindings": ["IHelperFunctions.IntRound(IHelperFunctions.MultiplyFloat(IHelperFunctions.EnabledTime($0), 10))"] })J";
  m_app.RunFrames(1);
  const Ref<Node> deaf = ShowBound(components);
  LoomarkController::UseCompiledBinder(std::make_unique<GalleryBinders>());
  const Ref<Node> listening = ShowBound(components);
  m_app.RunFrames(180);
  EXPECT_EQ(TextOn(listening), "15");
  m_data->AddPoint();
  m_app.RunFrames(60);
  EXPECT_EQ(TextOn(listening), "5");
  EXPECT_EQ(TextOn(deaf), "20");
}

TEST_F(Binders, IndicatorsStayOnTheBorderAndFadeInOutsideOfIt) {
  const Ref<Node> area =
      Show(R"({ "components": [ { "type": "RectTransform", "size": [400, 60] } ], "children": [ { "components": [
    { "type": "Group", "opacity": 0.5 }, { "type": "VectorToClampedPositionBinder", "borderSize": 10, "bindings": ["IGalleryDataManager.Marker"] } ] } ] })",
           2);
  const auto binder = area->Find<VectorToClampedPositionBinder>(In::Children);
  const auto place = [&](Vec2 position) {
    binder->m_canvasGroup->m_opacity = 0.5f;
    binder->SetPosition(position);
    const Vec3 at = binder->GetNode().LocalPose().m_position;
    return std::pair(Vec2{at.x, at.y}, binder->m_canvasGroup->m_opacity > 0.5f);
  };
  EXPECT_EQ(place({1000, 0}), std::pair(Vec2{190, 0}, true));
  EXPECT_EQ(place({0, -5}), std::pair(Vec2{0, -20}, false));
  EXPECT_EQ(place({0, 0}), std::pair(Vec2{0, 0}, false));
  binder->m_borderSize = 500;
  EXPECT_EQ(place({0, 0}).first, Vec2());
}

TEST_F(Binders, TextsByKeyChangeWithTheLanguageAndFallBackToEnglish) {
  m_app.GetPreferences().Set("Localisation_Language_name", "../klingon");
  const Ref<Label> label =
      LabelWith("LocalisationToTextBinder", "ILocalisationManager.GetString('welcome')",
                R"(, "interpolations": ["IGalleryDataManager.PlayerName", "IGalleryDataManager.Points"])");
  EXPECT_EQ(label->PlainText(), "Welcome, Robin: 3 points");
  EXPECT_THAT(label->Text(), HasSubstr("<b>3</b>"));
  const auto texts = m_injector.GetDependency<ILocalisationManager>();
  texts->ChangeLanguage("portuguese");
  texts->ChangeLanguage("klingon");
  m_data->SetPoints(7);
  m_app.RunFrames(1);
  EXPECT_EQ(label->PlainText(), "Olá, Robin: 7 pontos");
  EXPECT_EQ(m_app.GetPreferences().Get("Localisation_Language_name", ""), "portuguese");
  EXPECT_EQ(texts->GetString("nothing"), "NULL NOT FOUND");
}

TEST_F(Binders, StyleCodesBecomeTagsAndHostileTextsStayHarmless) {
  const std::string name = "[b x]<size=900>{0}";
  m_data->SetPlayerName(name);
  const auto shown = [&](const std::string& text) {
    return LabelWith("LocalisationToTextBinder", "'" + text + "'",
                     R"(, "interpolations": ["IGalleryDataManager.PlayerName"])");
  };
  const std::pair<std::string, std::string> table[] = {
      {"[b [i word]]", "<b><i>word</i></b>"},
      {"[b abba]", "<b>aa</b>"},
      {"a] [b c]", "a b c"},
      {"[nobody knows]", "nobody knows"},
      {"{9}", "{9}"},
      {"a {", "a {"},
  };
  for (const auto& [text, expected] : table) EXPECT_EQ(shown(text)->Text(), expected);
  EXPECT_EQ(shown("[b {0}]")->PlainText(), name);

  std::string nested;
  for (int i = 0; i < 1000; ++i) nested += "[i ";
  const std::string deep = shown(nested + "x" + std::string(1000, ']'))->Text();
  EXPECT_EQ(std::ranges::count(deep, '/'), 16);
  EXPECT_THAT(deep, testing::Not(testing::ContainsRegex("[][]")));
}

TEST_F(Binders, OnlyWebLinksAreOpenedAndOnlyWithoutASwipe) {
  const auto tap = [&](const std::string& link, Vec2 swipe) {
    m_app.RunFrames(30);  // otherwise it would be a double-click
    const Ref<Node> node = Show(
        R"({ "components": [ { "type": "RectTransform", "size": [900, 300] }, { "type": "UIOpenHyperlink", "ignoreDragClicks": true },
      { "type": "Label", "size": 200, "alignX": "Centre", "alignY": "Middle", "text": "<link=\")" +
        link + R"(\">WWW</link>" } ] })");
    const Vec2 at = node->Find<RectTransform>()->ScreenRect().Centre();
    Canvases::Of(m_world).m_pointers.Apply({PointerEvent::Kind::Press, 0, at});
    Canvases::Of(m_world).m_pointers.Apply({PointerEvent::Kind::Release, 0, at + swipe});
    DestroyNow(node);
    return m_app.GetDevice().OpenedAddress() == link;
  };
  EXPECT_TRUE(tap("https://example.org/a", {30, 10}));
  EXPECT_FALSE(tap("https://example.org/b", {32, 0}));
  EXPECT_FALSE(tap("file:///etc/passwd", {}));
  EXPECT_THAT(m_log, HasSubstr("no web page"));
}

TEST_F(Binders, TheGalleryPagesRunWithoutAnError) {
  LoomarkController::UseCompiledBinder(std::make_unique<GalleryBinders>());
  for (const std::string page : {"BindersOfTexts", "BindersOfGraphics", "BindersOfSwitches", "Tweens", "MeshEffects"}) {
    const Ref<Node> shown = Show(R"({ "use": "Gallery/)" + page + "\" }", 3);
    m_data->AddPoint();
    m_app.RunFrames(3);
    Canvases::Of(m_world).Draw();
    DestroyNow(shown);
  }
  std::istringstream lines(m_log);
  for (std::string line; std::getline(lines, line);) EXPECT_THAT(line, testing::EndsWith("using mock"));
}

}  // namespace
