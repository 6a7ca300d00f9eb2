#include "client/game/ui_toolkit/graphics/ScreenFit.h"
#include "client/game/ui_toolkit/motion/ScrollSnap.h"
#include "client/game/ui_toolkit/motion/Sequencer.h"
#include "engine/canvas/core/Canvases.h"
#include "tests/common/BindingFixture.h"

using namespace Zanter;
using namespace Velk::Corvale::Orvix;

namespace {

class Motion : public BindingFixture {
protected:
  Motion() { m_app.RunFrames(1); }  // the first frame has a duration of 0
  /// Shows an element at x = 1000 that a tween moves by 60 units, one in each frame.
  Ref<UITweenBase> Slide(const std::string& fields) {
    return Show(R"({ "components": [ { "type": "RectTransform", "offset": [1000, 0] },
      { "type": "UITweenPosition", "endPosition": [60, 0], )" +
                fields + "} ] }")
        ->Find<UITweenBase>();
  }
  float After(int frames, const Ref<Component>& on) {
    m_app.RunFrames(frames);
    return on->GetNode().Find<RectTransform>()->m_offset.x - 1000;
  }
  /// Returns the quads of a white element of 200 × 100 in the middle of the screen, relative to its pivot.
  std::vector<Quad> Drawn(const std::string& effect, const std::string& transform = "") {
    const Ref<Node> node = Show(R"({ "components": [ { "type": "RectTransform", "size": [200, 100])" + transform +
                                R"( }, { "type": "Image" }, )" + effect + "] }");
    std::vector<Quad> quads = Canvases::Of(m_world).Draw().front()->m_quads;
    for (Quad& quad : quads) {
      for (QuadVertex& vertex : quad) vertex.m_position = vertex.m_position - Canvases::Of(m_world).ScreenSize() / 2;
    }
    DestroyNow(node);
    return quads;
  }
};

TEST_F(Motion, TweensLoopBounceAndEnd) {
  EXPECT_NEAR(After(148, Slide(R"("tweenPlayType": "Loop")")), 30, 0.1);
  EXPECT_NEAR(After(73, Slide(R"("tweenPlayType": "PingPong")")), 45, 0.1);
  EXPECT_EQ(After(1, Slide(R"("duration": 0)")), 60);

  const auto once = Slide(R"("deactivateOnFinished": true)");
  EXPECT_EQ(After(70, once), 60);
  EXPECT_FALSE(once->GetNode().IsActive());
  once->PlayBackward();  // activates the node, which first starts playing forwards
  EXPECT_NEAR(After(29, once), 30, 0.1);
}

TEST_F(Motion, TriggeredTweensWaitForTheirDelayAndRestoreTheOriginal) {
  const auto tween = Slide(R"("tweenPlayType": "OnceTriggered")");
  EXPECT_EQ(After(10, tween), 0);
  tween->PlayForward();
  EXPECT_EQ(After(70, tween), 60);
  tween->PlayForwardDelay(0.49f);
  EXPECT_EQ(After(30, tween), 0);
  EXPECT_EQ(After(70, tween), 60);
}

TEST_F(Motion, TweensCreatedDuringAFrameShowTheirStartValue) {
  Write("Fading",
        R"({ "components": [ { "type": "Group" }, { "type": "UITweenAlpha", "startAlpha": 0, "endAlpha": 1 } ] })");
  Ref<Node> made;
  m_world.At(FramePhase::Animation).Add(Bind(m_canvas.Get(), [&] {
    if (!made) made = m_world.Adopt(m_app.GetContent().Build("Fading"), {m_canvas});
  }));
  m_app.RunFrames(1);
  EXPECT_LT(made->Find<Group>()->m_opacity, 0.1f);
}

TEST_F(Motion, SequencersPlayProvidersForwardsAndBackwards) {
  const Ref<Node> tree = Show(R"({ "components": [ { "type": "UIAnimationSequencer", "playOnEnable": true,
      "animations": [ { "provider": "late", "startTime": 0.5 }, {} ] } ],
    "children": [ { "name": "late", "components": [ { "type": "RectTransform", "offset": [1000, 0] },
      { "type": "UITweenPosition", "startPosition": [-60, 0], "manuallyUpdated": true },
      { "type": "UIAnimationProviderTween", "inactiveAtEnd": true } ] } ] })",
                              0);
  const auto sequencer = tree->Find<UIAnimationSequencer>();
  const auto provider = tree->Find<UIAnimationProvider>(In::Children);
  EXPECT_EQ(sequencer->GetDuration(), 1.5f);
  EXPECT_EQ(After(0, provider), -60);
  EXPECT_NEAR(After(45, provider), -45, 0.1);
  EXPECT_EQ(After(60, provider), 0);
  EXPECT_TRUE(sequencer->FinishedTransition());
  EXPECT_FALSE(provider->IsActive());
  sequencer->AnimateToTime(1, false);
  EXPECT_NEAR(After(60, provider), -30, 1.1);
  EXPECT_TRUE(provider->IsActive());
  sequencer->AnimateToStart(true);
  sequencer->AnimateToEnd(true);
  EXPECT_FALSE(provider->IsActive()) << "also when it jumps over all of it";
}

TEST_F(Motion, MeshEffectsMoveAndTintVertices) {
  const auto isAt = [](const QuadVertex& vertex, Vec2 position) {
    return Distance(vertex.m_position, position) < 0.01f;
  };
  const Quad skewed = Drawn(R"({ "type": "UISkew", "skewAngle": 45 })")[0];
  EXPECT_TRUE(isAt(skewed[0], {-100, -50}) && isAt(skewed[3], {0, 50}));
  EXPECT_TRUE(isAt(Drawn(R"({ "type": "UISkew", "enabled": false })")[0][3], {-100, 50}));
  EXPECT_TRUE(isAt(Drawn(R"({ "type": "UIRotate", "rotateBy": "Rotate90" })")[0][0], {-100, 50}));
  EXPECT_TRUE(isAt(Drawn(R"({ "type": "UIRotate", "rotateBy": "Rotate270" })")[0][0], {100, -50}));
  EXPECT_TRUE(
      isAt(Drawn(R"({ "type": "UIRotate", "rotateBy": "Rotate90" })", R"(, "pivot": [0, 0])")[0][2], {200, 100}));

  const Quad shaded = Drawn(R"({ "type": "UIGradient", "angle": 90, "color1": "#FF0000", "color2": "#0000FF" })")[0];
  EXPECT_EQ(shaded[0].m_tint, Colour32(0, 0, 255, 255));
  EXPECT_EQ(shaded[2].m_tint, Colour32(255, 0, 0, 255));
  EXPECT_EQ(Drawn(R"({ "type": "UIMultiGradient", "colorGradient": { "colours": [ { "time": 0 }, { "time": 1 } ],
                                                                     "alphas": [ { "time": 0 }, { "time": 1 } ] } })")
                .size(),
            3u);
}

TEST_F(Motion, MarginsOfTheLayoutCountTowardsTheSafeArea) {
  const Ref<Node> node = Show(
      R"({ "components": [ { "type": "RectTransform" }, { "type": "UISafeArea", "rectTransformDefault": "margins" } ],
    "children": [ { "name": "margins", "components": [ { "type": "RectTransform", "dock": "Fill", "size": [-40, -40] } ] } ] })");
  const Ref<RectTransform> transform = node->Find<RectTransform>();
  EXPECT_TRUE(transform->m_anchorMin == Vec2() && transform->m_anchorMax == (Vec2{1, 1}));
  node->Find<UISafeArea>()->DebugPreview({80.0f / 1280, 0}, {1270.0f / 1280, 1});
  EXPECT_FLOAT_EQ(transform->m_anchorMin.x * 1280, 60);
  EXPECT_FLOAT_EQ(transform->m_anchorMax.x, 1);
}

TEST_F(Motion, PagesSnapBackAfterASlowDragAndAdvanceAfterASwipe) {
  const Ref<Node> page = Show(R"({ "use": "Gallery/Tweens" })", 2);
  const auto snap = page->Find<UIScrollViewSnap>(In::Children);
  const auto drag = [&](float by, int frames) {
    const Vec2 from = snap->GetNode().Find<RectTransform>()->ScreenRect().Centre();
    PointerRouter& pointers = Canvases::Of(m_world).m_pointers;
    pointers.Apply({PointerEvent::Kind::Press, 0, from});
    for (int i = 1; i <= frames; ++i) {
      pointers.Apply(
          {PointerEvent::Kind::Move, 0, from + Vec2{by * float(i) / float(frames), 0}, {by / float(frames), 0}});
      m_app.RunFrames(1);
    }
    pointers.Apply({PointerEvent::Kind::Release, 0, from + Vec2{by, 0}});
    m_app.RunFrames(60);
    return snap->scrollRect()->Position().x * 3;
  };
  EXPECT_NEAR(drag(-70, 60), 0, 0.01);
  EXPECT_NEAR(drag(-70, 4), 1, 0.01);

  const auto pips = [&] {
    std::string shown;
    for (const auto& pip : snap->GetNode().Child("../pipParent")->Children()) {
      if (pip->IsActive()) shown += pip->Name() == "Pip" ? '.' : 'o';
    }
    return shown;
  };
  EXPECT_EQ(pips(), ".o..");
  for (const char* card : {"card1", "card2", "card3"}) snap->GetNode().Child("content")->Child(card)->SetActive(false);
  snap->SnapToWidget(0);
  m_app.RunFrames(2);
  EXPECT_EQ(pips(), "o");
}

}  // namespace
