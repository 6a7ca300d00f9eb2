#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// A canvas on a screen of 1280 × 720, with elements that are placed by their lower left corner.
struct CanvasTest : testing::Test {
  std::string m_trace;
  SteppedClock m_clock;
  World m_world{m_clock};
  Canvases& m_canvases = Canvases::Of(m_world);
  Node* m_top = MakeCanvas();

  Node* MakeCanvas(int order = 0) {
    const Ref<Node> node = m_world.Create("Canvas");
    node->Add<Canvas>()->m_order = order;
    return node.Get();
  }
  static RectTransform* Put(Node* parent, const char* name, Vec2 corner, Vec2 size) {
    RectTransform* transform = parent->AddChild(name)->Add<RectTransform>();
    transform->m_anchorMin = transform->m_anchorMax = transform->m_pivot = {};
    transform->m_offset = corner;
    transform->m_size = size;
    return transform;
  }
  std::string Tell(const RectTransform* transform) {
    const Rect rect = transform->ScreenRect();
    return std::to_string(RoundToInt(rect.m_min.x)) + " " + std::to_string(RoundToInt(rect.m_min.y)) + " " +
           std::to_string(RoundToInt(rect.m_max.x)) + " " + std::to_string(RoundToInt(rect.m_max.y));
  }
  template <class... R> std::string LayOut(const R*... rects) {
    m_canvases.Layout();
    std::string all;
    ((all += (all.empty() ? "" : ", ") + Tell(rects)), ...);
    return all;
  }
};

// Positions and sizes

TEST_F(CanvasTest, AnchorsPivotAndOffsetPositionAnElementInItsParent) {
  RectTransform* parent = Put(m_top, "Parent", {100, 100}, {400, 200});
  const struct {
    Vec2 anchorMin, anchorMax, pivot, offset, size;
    const char* rect;
  } cases[] = {
      {{0, 0}, {0, 0}, {0, 0}, {10, 20}, {30, 40}, "110 120 140 160"},
      {{1, 1}, {1, 1}, {1, 1}, {-10, -10}, {30, 40}, "460 250 490 290"},
      {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {100, 100}, "250 150 350 250"},
      {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -20}, "110 110 490 290"},
      {{0, 1}, {1, 1}, {0.5f, 1}, {0, 5}, {0, 50}, "100 255 500 305"},
  };
  RectTransform* child = Put(&parent->GetNode(), "Child", {}, {});
  for (const auto& [anchorMin, anchorMax, pivot, offset, size, rect] : cases) {
    child->m_anchorMin = anchorMin;
    child->m_anchorMax = anchorMax;
    child->m_pivot = pivot;
    child->m_offset = offset;
    child->m_size = size;
    EXPECT_EQ(LayOut(child), rect);
  }
}

TEST_F(CanvasTest, NodeTransformsApplyToElements) {
  RectTransform* transform = Put(m_top, "Element", {100, 100}, {40, 20});
  EXPECT_EQ(LayOut(transform), "100 100 140 120");
  EXPECT_EQ(transform->GetNode().Position(), Vec3(100, 100, 0));
  transform->GetNode().SetPosition({300, 200, 0});
  EXPECT_EQ(LayOut(transform), "300 200 340 220");
  transform->GetNode().SetLocalScale({2, 2, 1});
  transform->GetNode().SetLocalRotation(Quat::FromEuler(0, 0, 90));
  EXPECT_EQ(LayOut(transform), "260 200 300 280");
  EXPECT_EQ(transform->FromScreen({270, 220}), Vec2(10, 15));
}

TEST_F(CanvasTest, ADivisionByZeroAffectsNoOtherElement) {
  RectTransform *broken = Put(m_top, "Broken", {0, 0}, {100, 100}), *other = Put(m_top, "Other", {10, 10}, {20, 20});
  RectTransform* child = Put(&broken->GetNode(), "Child", {5, 5}, {10, 10});
  broken->m_size.x /= 0.0f;
  EXPECT_EQ(LayOut(broken, child, other), "0 0 1280 720, 5 5 15 15, 10 10 30 30");
  broken->m_offset.y = std::nanf("");
  EXPECT_EQ(LayOut(broken, child, other), "0 0 1280 720, 5 5 15 15, 10 10 30 30");
}

TEST_F(CanvasTest, UnitsDependOnTheReferenceSize) {
  m_top->Find<Canvas>()->m_referenceSize = {640, 720};
  RectTransform* transform = Put(m_top, "Element", {100, 100}, {40, 20});
  const std::pair<float, const char*> cases[] = {{0, "200 200 280 240"}, {1, "100 100 140 120"}};
  for (const auto& [matchHeight, rect] : cases) {
    m_top->Find<Canvas>()->m_matchHeight = matchHeight;
    EXPECT_EQ(LayOut(transform), rect);
  }
}

TEST_F(CanvasTest, BleedingElementsIgnoreTheSafeArea) {
  RectTransform& root = *RectTransform::Of(*m_top);
  root.m_anchorMin = {0.25f, 0};
  root.m_anchorMax = {1, 0.5f};
  const RectTransform *corner = Put(m_top, "Corner", {10, 20}, {30, 40}),
                      *panel = Put(m_top, "Panel", {100, 100}, {200, 100});
  panel->GetNode().SetLocalScale({2, 2, 1});
  RectTransform* background = Put(&panel->GetNode(), "Background", {}, {});
  background->Fill();
  EXPECT_EQ(LayOut(&root, corner, background), "320 0 1280 360, 330 20 360 60, 420 100 820 300");
  background->m_bleeds = true;
  EXPECT_EQ(LayOut(corner, background), "330 20 360 60, 0 0 1280 720");
}

TEST_F(CanvasTest, RowsColumnsAndGridsLayOutTheirElements) {
  RectTransform* around = Put(m_top, "Around", {0, 0}, {200, 100});
  Node* node = &around->GetNode();
  const RectTransform *a = Put(node, "a", {}, {20, 10}), *b = Put(node, "b", {}, {30, 20}),
                      *c = Put(node, "c", {}, {10, 10});
  RectTransform *hidden = Put(node, "hidden", {}, {50, 50}), *badge = Put(node, "badge", {1, 2}, {3, 3});
  hidden->GetNode().SetActive(false);
  badge->m_floats = true;

  Row* row = node->Add<Row>();
  row->m_padding = {5, 5, 5, 5};
  row->m_spacing = 10;
  EXPECT_EQ(LayOut(a, b, c, badge), "5 85 25 95, 35 75 65 95, 75 85 85 95, 1 2 4 5");
  row->m_alignX = AlignX::Right;
  row->m_alignY = AlignY::Bottom;
  EXPECT_EQ(LayOut(a, b, c), "115 5 135 15, 145 5 175 25, 185 5 195 15");
  const_cast<RectTransform*>(b)->m_share = 1;
  row->m_stretch = true;
  EXPECT_EQ(LayOut(a, b, c), "5 5 25 95, 35 5 175 95, 185 5 195 95");

  // The outer element is as large as its content.
  around->m_fitWidth = around->m_fitHeight = true;
  row->m_stretch = false;
  EXPECT_EQ(LayOut(around), "0 0 90 30");
  around->m_fitWidth = false;

  DestroyNow(*row);
  Column* column = node->Add<Column>();
  column->m_spacing = 5;
  EXPECT_EQ(LayOut(around, a, b, c), "0 0 200 50, 0 40 200 50, 0 15 200 35, 0 0 200 10");

  DestroyNow(*column);
  Grid* grid = node->Add<Grid>();
  grid->m_cell = {90, 20};
  grid->m_spacing = 10;
  EXPECT_EQ(LayOut(around, a, b, c), "0 0 200 50, 0 30 90 50, 100 30 190 50, 0 0 90 20");
}

// Fingers

/// Records the calls that it receives: + pressed, - released, ! clicked, [ d ] dragged, ( ) entered and left, *
/// selected.
class Spy : public Component, public IPress, public IHover, public ISelect {
public:
  explicit Spy(std::string* trace) : m_trace(trace) {}
  std::function<void()> m_act;

private:
  void Note(const char* what) { *m_trace += GetNode().Name() + what + " "; }
  void WhenPressed(const PointerEvent&) override { Note("+"); }
  void WhenReleased(const PointerEvent&) override { Note("-"); }
  void WhenClicked(const PointerEvent&) override {
    Note("!");
    if (m_act) m_act();
  }
  void WhenEntered(const PointerEvent&) override { Note("("); }
  void WhenLeft(const PointerEvent&) override { Note(")"); }
  void WhenSelected() override { Note("*"); }
  void WhenDisabled() override { Note(" off"); }
  std::string* m_trace;
};
class Dragged : public Component, public IDrag {
public:
  explicit Dragged(std::string* trace) : m_trace(trace) {}

private:
  void WhenDragBegins(const PointerEvent&) override { *m_trace += "[ "; }
  void WhenDragged(const PointerEvent&) override { *m_trace += "d "; }
  void WhenDragEnds(const PointerEvent&) override { *m_trace += "] "; }
  std::string* m_trace;
};

struct PointerTest : CanvasTest {
  using Kind = PointerEvent::Kind;
  Node* m_panel = &Put(m_top, "panel", {}, {600, 600})->GetNode();
  Node *m_a = Button("a", {100, 100}), *m_b = Button("b", {160, 100});

  Node* Button(const char* name, Vec2 corner) {
    Node* node = &Put(m_panel, name, corner, {100, 50})->GetNode();
    node->Add<Spy>(&m_trace);
    return node;
  }
  std::string Do(int finger, Kind kind, Vec2 at, bool isMouse = false) {
    m_trace.clear();
    m_canvases.Layout();
    m_canvases.m_pointers.Apply({kind, finger, at, {}, isMouse});
    return m_trace;
  }
  /// Taps a second after the last tap, so that the two aren't a double-click.
  std::string Tap(Vec2 at, bool isMouse = false) {
    m_clock.Advance(1);
    m_world.Frame();
    return TapAgain(at, isMouse);
  }
  std::string TapAgain(Vec2 at, bool isMouse = false) {
    const std::string pressed = Do(0, Kind::Press, at, isMouse);
    return pressed + Do(0, Kind::Release, at, isMouse);
  }
};

TEST_F(PointerTest, TheTopmostElementIsHit) {
  EXPECT_EQ(Tap({120, 120}), "a( a* a+ a- a) a! ");
  EXPECT_EQ(Tap({170, 120}), "b( b* b+ b- b) b! ") << "later ones are on top";
  m_b->Add<Group>()->m_stopsPointer = false;
  EXPECT_EQ(Tap({170, 120}), "a( a* a+ a- a) a! ");
  m_b->Find<Group>()->m_stopsPointer = true;
  m_b->Find<Group>()->m_takesInput = false;
  EXPECT_EQ(Tap({170, 120}), "") << "what takes no input still stands in the way";

  // Input on an image goes to the handler above it in the tree. Another canvas in front receives all input.
  Put(m_a, "label", {}, {20, 20})->GetNode().Add<Image>();
  EXPECT_EQ(Tap({110, 110}), "a( a* a+ a- a) a! ");
  Node* popup = MakeCanvas(1);
  EXPECT_NE(Tap({110, 110}), "") << "an empty one is no obstacle";
  popup->Add<Image>();
  EXPECT_EQ(Tap({110, 110}), "");
  EXPECT_EQ(m_canvases.m_selection.Get(), nullptr);
}

TEST_F(PointerTest, ClippedElementsCannotBeHit) {
  m_panel->Add<Clip>();
  m_panel->Find<RectTransform>()->m_size = {180, 600};
  EXPECT_NE(Tap({170, 120}), "");
  EXPECT_EQ(Tap({190, 120}), "");
}

TEST_F(PointerTest, PressAndReleaseMakeAClickOnlyTogether) {
  Do(0, Kind::Press, {120, 120});
  EXPECT_EQ(Do(0, Kind::Release, {500, 500}), "a- a) ") << "who got the press gets the release";
  Do(0, Kind::Press, {120, 120});
  EXPECT_EQ(Do(0, Kind::Cancel, {120, 120}), "a- a) ");

  // A list around the button takes over the finger after it has moved a little.
  m_panel->Add<Dragged>(&m_trace);
  Do(0, Kind::Press, {120, 120});
  EXPECT_EQ(Do(0, Kind::Move, {122, 120}), "");
  EXPECT_EQ(Do(0, Kind::Move, {140, 120}), "a- [ d ");
  EXPECT_EQ(Do(0, Kind::Move, {900, 700}), "a) d ") << "wherever the finger is";
  EXPECT_EQ(Do(0, Kind::Release, {120, 120}), "] ");

  // An element that can be dragged itself reacts immediately, and can still be clicked.
  m_a->Add<Dragged>(&m_trace);
  Do(0, Kind::Press, {120, 120});
  EXPECT_EQ(Do(0, Kind::Move, {121, 120}), "[ d ");
  EXPECT_EQ(Do(0, Kind::Release, {121, 120}), "] a- a) a! ");
}

TEST_F(PointerTest, ADisabledElementIsReleasedFirst) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"destroyed", [&] { DestroyNow(*m_a); }},
      {"switched off with its panel", [&] { m_panel->SetActive(false); }},
      {"disabled alone", [&] { m_b->Find<Spy>()->SetEnabled(false); }},
  };
  const char* const traces[] = {"a- a) a off ", "b- b) b off ", "b- b) b off "};
  for (int i = 0; i < 3; ++i) {
    Do(0, Kind::Press, i == 0 ? Vec2{120, 120} : Vec2{220, 120});
    m_trace.clear();
    ways[i].second();
    EXPECT_EQ(m_trace, traces[i]) << ways[i].first;
    m_panel->SetActive(true);
    EXPECT_EQ(Do(0, Kind::Release, {220, 120}), "") << "and not again";
  }
}

TEST_F(PointerTest, AClickMayDestroyItsScreenUnderAnotherFinger) {
  Do(1, Kind::Press, {220, 120});
  m_a->Find<Spy>()->m_act = [&] { DestroyNow(*m_top); };
  m_a->Add<Spy>(&m_trace);
  Do(0, Kind::Press, {120, 120});
  EXPECT_EQ(Do(0, Kind::Release, {120, 120}), "a- a- a) a) a! b- b) b off a off a off ");
  m_world.Frame();
  m_world.Frame();
  EXPECT_EQ(Do(1, Kind::Move, {230, 120}), "");
  EXPECT_EQ(Do(1, Kind::Release, {220, 120}), "");
  EXPECT_EQ(Tap({120, 120}), "");
}

TEST_F(PointerTest, ADoubleClickNeverReachesAnElementThatItsFirstClickHasUncovered) {
  EXPECT_EQ(Tap({170, 120}), "b( b* b+ b- b) b! ");
  EXPECT_EQ(TapAgain({170, 120}), "b( b+ b- b) b! ");
  m_b->Find<Spy>()->m_act = [&] { m_b->SetActive(false); };
  Tap({170, 120});
  EXPECT_EQ(TapAgain({172, 120}), "");
  EXPECT_EQ(TapAgain({110, 120}), "a( a* a+ a- a) a! ") << "far from the first click";
  m_b->SetActive(true);
  Tap({170, 120});
  EXPECT_EQ(Tap({170, 120}), "a( a* a+ a- a) a! ") << "a second later";
  m_b->SetActive(true);
  Tap({170, 120}, true);
  EXPECT_EQ(TapAgain({172, 120}, true), "");
  EXPECT_EQ(TapAgain({140, 120}, true), "a( a* a+ a- a! ") << "a mouse is more exact than a finger";
}

TEST_F(PointerTest, TheMouseHoversOnlyWhereItHasMoved) {
  EXPECT_EQ(Do(0, Kind::Move, {170, 120}, true), "b( ");
  EXPECT_EQ(Tap({170, 120}, true), "b* b+ b- b! ");
  m_trace.clear();
  m_b->SetActive(false);
  m_world.Frame();
  m_world.Frame();
  EXPECT_EQ(m_trace, "b) b off ") << "a has come under the resting mouse";
  EXPECT_EQ(Do(0, Kind::Move, {171, 120}, true), "a( ");
}

TEST_F(PointerTest, NavigationReachesOnlyWhatPointersCanReach) {
  Node *c = Button("c", {100, 300}), *d = Button("d", {320, 310});
  m_canvases.Layout();
  const auto navigate = [&](Vec2 direction) {
    m_canvases.Layout();
    m_canvases.m_selection.Navigate(direction);
    const Ref<Node> chosen = m_canvases.m_selection.Get();
    return chosen ? chosen->Name() : "none";
  };
  EXPECT_EQ(navigate({0, 1}), "a") << "the first one begins";
  EXPECT_EQ(navigate({0, 1}), "c");
  EXPECT_EQ(navigate({1, 0}), "d");
  EXPECT_EQ(navigate({1, 0}), "d");
  EXPECT_EQ(navigate({0, -1}), "b");
  EXPECT_EQ(navigate({0, 1}), "d") << "back, although c is nearer";
  EXPECT_EQ(navigate({0, -1}), "b");
  m_canvases.m_selection.Select(m_a);
  m_canvases.m_selection.Select(m_b);
  EXPECT_EQ(navigate({0, 1}), "c") << "b was selected in another way since";
  EXPECT_EQ(navigate({0, -1}), "b");
  c->Find<RectTransform>()->m_offset.y = 20;
  EXPECT_EQ(navigate({0, 1}), "d") << "c is no longer above b";
  c->Find<RectTransform>()->m_offset.y = 300;
  EXPECT_EQ(navigate({0, -1}), "b");

  // A window covers all buttons except d.
  Put(m_panel, "window", {0, 0}, {300, 600})->GetNode().Add<Image>();
  EXPECT_EQ(navigate({0, 1}), "d");
  EXPECT_EQ(navigate({-1, 0}), "d");
  c->SetActive(false);
  d->SetActive(false);
  EXPECT_EQ(navigate({-1, 0}), "none");
}

}  // namespace
