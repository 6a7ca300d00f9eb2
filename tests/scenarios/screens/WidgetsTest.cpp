#include "client/ui/flow/screens/TabPanels.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/PlacementWidgets.h"
#include "client/ui/widgets/RaycastMaskFilter.h"
#include "client/ui/widgets/UITabsDynamic.h"
#include "client/ui/widgets/UiRotatingText.h"
#include "client/ui/widgets/UiZanterVideoPlayer.h"
#include "client/ui/widgets/ZanterComboBox.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/data/Picture.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Video.h"
#include "engine/sound/Sounds.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

using WidgetsTest = ScreensFixture;

struct DeviceWalk {
  const char* m_device;
  const char* m_script;
};
class WidgetsPageTest : public ScreensFixture, public testing::WithParamInterface<DeviceWalk> {};

// Each script moves the slider, turns the toggle on, changes the combo box and the stepper, selects an item of the
// list, enters a name, and presses the button that asks for confirmation. Keys and gamepad start with the slider.
const DeviceWalk Walks[] = {
    {"Mouse", R"(+ mouse 0.9 0.645
                 + MouseLeft tap
                 + click toggle
                 + click rightSelectorBtn
                 + click NextButton
                 + click drop
                 + mouse 0.8 0.15
                 + MouseLeft tap
                 + click input
                 + text Bo
                 + click btnQuit)"},
    {"Finger", R"(+ finger 1 down 0.83 0.645
                  + finger 1 at 0.9 0.645
                  + finger 1 up
                  + touch toggle
                  + touch rightSelectorBtn
                  + touch NextButton
                  + touch drop
                  + finger 2 down 0.8 0.15
                  + finger 2 up
                  + touch input
                  + text Bo
                  + touch btnQuit)"},
    {"Keys", R"(+ Right tap
                + Down tap
                + Enter tap
                + Down tap
                + Right tap
                + Down tap
                + Right tap
                + Down tap
                + Enter tap
                + text mar
                + see mar...
                + Enter tap
                + Down tap
                + Enter tap
                + text Bo
                + Enter tap
                + Digit3 tap)"},
    {"Pad", R"(+ PadRight tap
               + PadDown tap
               + PadA tap
               + PadDown tap
               + PadRight tap
               + PadDown tap
               + PadRight tap
               + PadDown tap
               + PadA tap
               + PadDown tap
               + PadA tap
               + PadDown tap
               + wait btnQuit/controllerIcon
               + PadA tap
               + text Bo
               + Enter tap
               + PadY tap)"},
};

TEST_P(WidgetsPageTest, EveryWidgetWorksAndFollowsTheLanguage) {
  ShowFile("Templates/Kit/Pages/Widgets");
  // Starting to use the gamepad clears the selection.
  if (std::string_view(GetParam().m_device) == "Pad") Play("+ PadX tap");
  GetSelection().Select(m_page->Child("right/rowSlider/slider"));
  EXPECT_TRUE(m_client.Shows("Play now"));
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  EXPECT_TRUE(m_client.Shows("Jogar agora"));
  Play(GetParam().m_script);
  EXPECT_GT(At<Slider>("right/rowSlider/slider").Value(), 0.5f);
  EXPECT_FALSE(At<Toggle>("right/rowToggle/toggle").IsOn());
  EXPECT_EQ(At<ZanterComboBox>("right/rowCombo/combo").Value(), 1);
  EXPECT_TRUE(m_client.Shows("Média"));
  EXPECT_EQ(At<Label>("right/rowDrop/drop/caption").Text(), "Marlow");
  EXPECT_EQ(At<TextInput>("right/rowInput/input").Text(), "Bo");
  EXPECT_TRUE(m_client.Shows("Quer sair do jogo?"));
}

INSTANTIATE_TEST_SUITE_P(By, WidgetsPageTest, testing::ValuesIn(Walks),
                         [](const auto& walk) { return walk.param.m_device; });

TEST_F(WidgetsTest, AComboBoxHasPipsForUpToFiveOptionsAndDoesNotWrap) {
  Show(R"({ "use": "Templates/Kit/ComboBox" })");
  auto& combo = At<ZanterComboBox>(".");
  for (const auto& [options, pips] : {std::pair(5u, 5u), std::pair(6u, 0u)}) {
    combo.Options().assign(options, {"a"});
    combo.RefreshComboBoxIndicator();
    EXPECT_EQ(m_page->Child("pips")->Children().size(), pips);
  }
  combo.WhenNavigated({-1, 0});
  EXPECT_EQ(combo.Value(), 0);
  combo.SetValue(5);
  combo.WhenNavigated({1, 0});
  EXPECT_EQ(combo.Value(), 5);
  EXPECT_TRUE(At<Button>("rightSelectorBtn").m_locked);
}

constexpr std::string_view TabbedPage = R"({ "children": [
  { "name": "strip", "use": "Templates/Kit/TabStrip" },
  { "name": "carousel", "use": "Templates/Kit/Carousel", "components": [{ "type": "RectTransform", "dock": "Top" }] },
  { "name": "a", "use": "Templates/Kit/Fading", "components": [{ "type": "UiPanelTabDynamic", "nameLocId": 182 }] },
  { "name": "b", "components": [{ "type": "UiPanelTabDynamic", "nameLocId": 183 }] },
  { "name": "c", "use": "Templates/Kit/Fading", "components": [{ "type": "UiPanelTabDynamic", "nameLocId": 184 }] } ] })";

TEST_F(WidgetsTest, TabsPageThroughAGroupOfPanels) {
  Show(TabbedPage);
  const std::vector<Ref<UiPanelTabDynamic>> pages = {&At<UiPanelTabDynamic>("a"), &At<UiPanelTabDynamic>("b"),
                                                     &At<UiPanelTabDynamic>("c")};
  UIPanelManager manager;
  UIPanelManager::UiPanelGroup group{{pages.begin(), pages.end()}}, other{{pages[1]}};
  manager.RegisterGroupPanel(group);
  EXPECT_THROW(manager.RegisterGroupPanel(other), std::logic_error);
  auto& strip = At<UIPanelGenericTabButtons>("strip");
  for (const auto& page : pages) {
    strip.AddNewTab(page->PanelIndex(), page->m_nameLocId, [&, page] { manager.ChangePanel(group, page); });
  }
  strip.InitializeTabs();
  const auto shown = [&] {
    std::string names;
    for (const auto& page : pages) names += page->IsActive() ? page->GetNode().Name() : "";
    return names;
  };
  EXPECT_EQ(shown(), "a");
  const std::pair<const char*, const char*> steps[] = {{"+ PadLeftTrigger tap\n+ wait leftImageIcon", "c"},
                                                       {"+ PadRightTrigger tap", "a"},
                                                       {"+ PageDown tap\n+0.05 PageUp tap", "a"},
                                                       {"+ PageDown tap", "b"}};
  for (const auto& [input, expected] : steps) {
    Play(input);
    EXPECT_EQ(shown(), expected) << input;
  }

  At<UITabsDynamic>("carousel").Initialize(pages);
  Play("+ mouse 0.4 0.9\n+ MouseLeft tap");  // on the title of the previous tab
  EXPECT_EQ(At<Label>("carousel/txtCurrentTab").Text(), "High");
  EXPECT_EQ(At<Label>("carousel/txtNextTab").Text(), "Low");
}

TEST_F(WidgetsTest, TheNavigationBarSkipsScreensThatCannotBeEntered) {
  struct Menus : IMenuNavigation {
    bool CanGoToScreen(ScreenType type) const override { return type == ScreenType::Career && m_entered.empty(); }
    void GoToScreen(ScreenType type) override { m_entered.push_back(type); }
    void Back() override {}
    std::vector<ScreenType> m_entered;
  } menus;
  IMenuNavigation* const original = std::exchange(m_screens.m_menuNavigation, &menus);
  Show(
      R"({ "components": [{ "type": "Row" }, { "type": "UIPanelOverlayNavigation", "tabItemTemplate": "Templates/Kit/Tab",
            "tabItems": [{ "screenType": "LoadingMenu" }, { "screenType": "Shop" }, { "screenType": "Career" }] }] })");
  const auto& bar = At<UIPanelOverlayNavigation>(".");
  Play("+ PadRightShoulder tap\n+ PadRightShoulder tap");
  EXPECT_THAT(menus.m_entered, ElementsAre(ScreenType::Career));
  EXPECT_EQ(bar.GetNextTab().screenType, ScreenType::Career);  // returns the current tab if there is no other one
  m_screens.OpenScreen(ScreenType::LoadingMenu);
  EXPECT_EQ(bar.GetNextTab().screenType, ScreenType::LoadingMenu);
  m_screens.m_menuNavigation = original;
}

TEST_F(WidgetsTest, AnItemContainerShowsOnlyItsLastData) {
  struct Item : Label, IUiItem<const char*> {
    void SetData(const char* const& text) override { SetText(text); }
  };
  struct Container : UiItemContainer<Label, const char*> {
    explicit Container(Ref<Label> item) { m_itemTemplate = item; }
  };
  g_types.Add<Item>();
  Write("Item.json", R"({ "components": [{ "type": "Item" }] })");
  auto* container = Show("{}")->Add<Container>(m_client.GetContent().Load<Label>("Item"));
  int calls = 0;
  container->SetData({"old"});
  container->SetData({"one", nullptr, "two"}, [&](Ref<Label>) { ++calls; });
  m_client.Frame();
  EXPECT_EQ(calls, 3);
  EXPECT_EQ(m_page->Children().size(), 2u);
  EXPECT_TRUE(m_client.Shows("two") && !m_client.Shows("old"));
  EXPECT_THAT(m_log.Lines(), HasSubstr("Item null."));
}

TEST_F(WidgetsTest, OnlyATextThatIsTooWideScrolls) {
  Show(R"({ "components": [{ "type": "RectTransform", "size": [200, 40] }, { "type": "UiRotatingText" }], "children": [
    { "name": "textComponent", "components": [{ "type": "RectTransform", "dock": "Left", "fitWidth": true },
                                              { "type": "Label", "text": "short", "wrap": false }] }] })");
  Settle();
  EXPECT_EQ(At<RectTransform>("textComponent").m_offset.x, 0);
  EXPECT_FALSE(At<Label>("textComponent/textComponent").IsEnabled());
  At<Label>("textComponent").SetText("a text that is much wider than its window");
  m_client.RunFrames(62);
  EXPECT_NEAR(At<RectTransform>("textComponent").m_offset.x, -50, 2);
  EXPECT_TRUE(At<Label>("textComponent/textComponent").IsEnabled());
}

TEST_F(WidgetsTest, AMaskIgnoresThePointerWhereItIsTransparent) {
  Write("Mask.json", R"({ "type": "Texture" })");
  // The upper pixel is opaque, the lower one transparent.
  Write("Mask.png", TextOf(WritePng({1, 2, {0, 0, 0, 255, 0, 0, 0, 0}})));
  Show(
      R"({ "components": [{ "type": "RectTransform" }, { "type": "Image" }, { "type": "RaycastMaskFilter", "MaskTexture": "Mask" }] })");
  const Rect rect = At<RectTransform>(".").ScreenRect();
  const Canvases& canvases = Canvases::Of(m_client.GetWorld());
  EXPECT_TRUE(canvases.HitAt(rect.At({0.5f, 0.75f})).m_transform == &At<RectTransform>("."));
  EXPECT_FALSE(canvases.HitAt(rect.At({0.5f, 0.25f})).m_transform == &At<RectTransform>("."));
}

TEST_F(WidgetsTest, AVideoShowsItsFramesInOrderAndEnds) {
  const auto grey = [](uint8_t level) { return std::string(TextOf(WriteJpeg({8, 8, Buffer(8 * 8 * 4, level)}))); };
  Write("Film.json", R"({ "type": "VideoClip", "framesPerSecond": 2, "sound": "Match_Horn" })");
  Write("Film.mjpeg", grey(40) + grey(200));
  Show(R"({ "components": [{ "type": "Image" }, { "type": "VideoPlayer" },
                           { "type": "UiZanterVideoPlayer", "videoPlayer": ".", "rawImage": "." }] })");
  Sounds& sounds = Sounds::Of(m_client.GetWorld());
  const size_t playing = sounds.CountPlaying();
  At<UiZanterVideoPlayer>(".").PlayVideo(m_client.GetContent().Load<VideoClip>("Film"));
  EXPECT_EQ(sounds.CountPlaying(), playing + 1);
  for (const int level : {40, 200}) {
    Settle();
    EXPECT_NEAR(At<Image>(".").m_texture->Pixels().at(0), level, 3);
  }
  EXPECT_TRUE(m_client.RunUntil([&] { return !At<VideoPlayer>(".").IsPlaying(); }, 0.5));
}

TEST_F(WidgetsTest, AnchorsAreSwitchedInOrder) {
  Show(R"({ "components": [{ "type": "UIAnchorSelector", "StaticAnchorRectTransforms": ["a", "b"],
                             "DynamicAnchorRectTransform": "free", "AttachedObjectRectTransform": "a/thing" }],
    "children": [{ "name": "a", "components": [{ "type": "RectTransform" }], "children": [{ "name": "thing", "components": [{ "type": "RectTransform" }] }] },
                 { "name": "b", "components": [{ "type": "RectTransform" }] }, { "name": "free", "components": [{ "type": "RectTransform" }] }] })");
  for (const std::string anchor : {"b", "free", "a"}) {
    At<UIAnchorSelector>(".").SwitchAnchor();
    EXPECT_TRUE(m_page->Child(anchor + "/thing")) << anchor;
  }
}

TEST_F(WidgetsTest, ADraggedElementFollowsItsTargetFromWhereItWasDropped) {
  Show(
      R"({ "components": [{ "type": "RectTransform" }, { "type": "FollowObjectUIComponent" }, { "type": "DragUIComponent" }] })");
  const Node& camera = Renderer::Of(m_client.GetWorld()).MainCamera()->GetNode();
  At<FollowObjectUIComponent>(".").m_target =
      m_client.GetWorld().Create("target", {.m_pose = Pose{camera.Position() + camera.Forward() * 5}});
  Play("+ finger 1 down 0.5 0.5\n+ finger 1 at 0.75 0.25\n+ finger 1 up");
  const Vec2 screen = Canvases::Of(m_client.GetWorld()).ScreenSize();
  EXPECT_LT(Distance(At<RectTransform>(".").ScreenRect().Centre(), Scale(screen, {0.75f, 0.25f})), 2);
  EXPECT_TRUE(At<FollowObjectUIComponent>(".").m_following);
}

}  // namespace
