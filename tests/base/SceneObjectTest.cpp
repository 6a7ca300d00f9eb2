#include "base/BaseTypes.h"
#include "base/components/EngineEventDispatcher.h"
#include "base/components/InterpolatedTransform.h"
#include "base/components/PolyLine.h"
#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "base/math/GeometryHelper.h"
#include "base/utils/SceneObjectExtension.h"
#include "base/utils/TransformDeepChildExtension.h"
#include "base/utils/Utils.h"
#include "engine/app/TestApp.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/type/Types.h"
#include "tests/common/ContentCopy.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Engine;
using namespace Zanter;

namespace {

TEST(SceneObjectTest, ComponentsWorkFromContentFiles) {
  ContentCopy content;
  content.Write("Scenes/Room.json", R"({ "children": [
    { "name": "Loop", "components": [ { "type": "ZanterBehaviourManagerWrapper" } ] },
    { "name": "Target", "position": [10, 0, 0], "rotation": [0, 90, 0] },
    { "name": "Follower", "components": [ { "type": "FollowObject", "target": "/Target", "isEnabled": true, "speed": 5 } ] },
    { "name": "Shadow", "components": [ { "type": "FollowTargetLateUpdate", "Target": "/Target" } ] },
    { "name": "Spark", "components": [ { "type": "Autodestruct", "lifetime": 0.35 } ] },
    { "name": "Note", "components": [ { "type": "KillAtStart" } ] } ] })");
  AddBaseTypes(g_types);
  g_types.Add<ZanterBehaviourManagerWrapper>();
  TestApp app({.m_step = 0.1, .m_content = content.Folder()});
  const Node& room = app.Load("Room")->Root();
  EXPECT_FALSE(room.Child("Note"));

  const Vec3 before = room.Child("Follower")->Position();
  app.RunFrames(1);
  EXPECT_EQ(room.Child("Follower")->Position(), Lerp(before, {10, 0, 0}, 0.5f));
  EXPECT_EQ(room.Child("Shadow")->Position(), Vec3(10, 0, 0));
  EXPECT_EQ(room.Child("Shadow")->Rotation(), room.Child("Target")->Rotation());
  app.RunFrames(1);
  EXPECT_TRUE(room.Child("Spark"));
  app.RunFrames(2);
  EXPECT_FALSE(room.Child("Spark"));
}

class Bell : public Component {
public:
  void Ring() { ++m_rings; }
  static void Describe(Schema<Bell>& schema) { schema.Calls<&Bell::Ring>(); }
  int m_rings = 0;
};

TEST(SceneObjectTest, PolyLinesAndDispatchersWorkFromContentFiles) {
  ContentCopy content;
  content.Write("square.json", R"({ "type": "PolyLineData", "points": [[0,0,0], [1,0,0], [1,0,1], [0,0,1]] })");
  content.Write("Scenes/Room.json", R"({ "children": [
    { "name": "Loop", "components": [ { "type": "ZanterBehaviourManagerWrapper" } ] },
    { "name": "Track", "position": [0, 5, 0], "components": [ { "type": "PolyLine", "lineDataContainer": "square" } ] },
    { "name": "Tower", "components": [ { "type": "Bell" }, { "type": "EngineEventDispatcher",
      "Callbacks": [ [], [ { "call": ".:Ring" }, { "call": ".:Ring" } ] ] } ] } ] })");
  AddBaseTypes(g_types);
  g_types.Add<Bell>();
  TestApp app({.m_content = content.Folder()});
  const Node& room = app.Load("Room")->Root();
  for (const int index : {0, 1, 2}) room.Child("Tower")->Find<EngineEventDispatcher>()->Dispatch(index);
  EXPECT_EQ(room.Child("Tower")->Find<Bell>()->m_rings, 2);

  const Ref<PolyLine> line = room.Child("Track")->Find<PolyLine>();
  const std::tuple<int, float, bool, Vec3> table[] = {{0, 0.25f, false, {1, 5, 0}},    {0, 0.125f, false, {0.5f, 5, 0}},
                                                      {0, 0.125f, true, {0, 5, 0.5f}}, {0, 3, false, {0, 5, 0}},
                                                      {0, -0.25f, false, {1, 5, 0}},   {-1, 0, true, {0, 5, 1}},
                                                      {5, 1.375f, true, {0, 5, 0.5f}}};
  for (const auto& [offset, rounds, reversed, point] : table) {
    line->m_offset = offset;
    EXPECT_EQ(line->GetPoint(rounds, reversed), point) << offset << " " << rounds;
  }
}

TEST(SceneObjectTest, FrustumContainsVisibleObjects) {
  TestApp app;
  const Ref<Node> eye = app.GetWorld().Create("Eye"), thing = app.GetWorld().Create("Thing");
  eye->SetWorldPose({{3, 2, 1}, Quat::FromEuler(20, 130, 10)});
  const Camera& camera = *SceneObjectExtension::AddComponentIfNone<Camera>(*eye);
  GeometryHelper::PlaneArray whole, planes;
  GeometryHelper::ExtractPlanesFromCamera(whole, camera);
  GeometryHelper::AdjustCullingPlanesNearFar(whole, planes, camera, 4, 15);
  Random random(1);
  const auto any = [&] { return float(random.Int(-2000, 2000)) / 100; };
  int seen = 0;
  for (int i = 0; i < 5000; ++i) {
    const Vec3 point{any(), any(), any()}, v = camera.GetView().ToViewport(point);
    const bool isShown = v.x > 0 && v.x < 1 && v.y > 0 && v.y < 1 && v.z > 4 && v.z < 15;
    ASSERT_EQ(GeometryHelper::SphereIntersectFrustum(planes, point, 0), isShown);
    if (!isShown) continue;
    ++seen;
    const Vec3 beside = point + Vec3{2, -2, 2};  // a point near a box and a sphere that only just reach it
    EXPECT_TRUE(GeometryHelper::BoundsIntersectFrustum(planes, Bounds::Around(beside, {4, 4, 4})));
    EXPECT_TRUE(GeometryHelper::SphereIntersectFrustum(planes, beside, 3.47f));
    thing->SetPosition(point);
    EXPECT_TRUE(TransformExtensions::IsVisibleFrom(*thing, camera));
  }
  EXPECT_GT(seen, 50);
  thing->SetPosition(eye->Position() - eye->Forward() * 3);
  EXPECT_FALSE(TransformExtensions::IsVisibleFrom(*thing, camera));
  EXPECT_FALSE(GeometryHelper::BoundsIntersectFrustum(planes, Bounds::Around(thing->Position(), {4, 4, 4})));
}

/// Moves one metre with each fixed step.
class CharacterController : public Component {
  void EachStep() override { GetNode().SetLocalPosition(GetNode().LocalPose().m_position + Vec3::Right); }
};

TEST(SceneObjectTest, InterpolatesMovementOfFixedSteps) {
  SteppedClock clock;
  World world(clock);
  world.GetTime().SetStep(0.1f);
  const Ref<Node> node = world.Create("CharacterController");
  node->Add<CharacterController>();
  node->Add<InterpolatedTransform>();
  std::vector<float> shown;
  for (int frame = 0; frame < 9; ++frame) {
    world.Frame();
    shown.push_back(node->Position().x);
    clock.Advance(frame < 6 ? 0.05 : 0.25);
  }
  // The visible position is one step behind: it advances by half a step in short frames, and by two and a half in long
  // ones.
  EXPECT_THAT(shown, testing::Pointwise(testing::FloatNear(1e-3f), {0.f, 0.f, 0.f, 0.5f, 1.f, 1.5f, 2.f, 4.5f, 7.f}));
}

TEST(SceneObjectTest, FindsNestedBones) {
  Node hips("Hips");
  hips.AddChild("Spine")->AddChild("Hand")->SetTag("left");
  hips.AddChild("Hand")->SetTag("right");
  using Search = TransformDeepChildExtension;
  EXPECT_EQ(Search::FindDeepChild(hips, "Hand")->Tag(), "left");
  EXPECT_FALSE(Search::FindDeepChild(hips, "Hips") || Search::FindDeepChild(hips, "hand"));
}

TEST(UtilsTest, StickDirectionIsRelativeToTheCamera) {
  const Vec3 down{0, -3, 1}, right{1, 0, 0};  // the camera looks down steeply
  EXPECT_EQ(Utils::CamRelativeStickDirection({0.3f, 0}, down, right), Vec2(0.3f, 0));
  EXPECT_EQ(Utils::CamRelativeStickDirection({0, -1}, down, right), Vec2(0, -1));
  EXPECT_FLOAT_EQ(Utils::CamRelativeStickDirection({1, 1}, down, right).Length(), 1);
  EXPECT_EQ(Utils::CamRelativeStickDirection({1, 1}, Vec3::Up, Vec3::Up), Vec2());
}

TEST(UtilsTest, StepsThroughLists) {
  EXPECT_EQ(Utils::GetNextIndexInlist(5, 4), 0);
  EXPECT_EQ(Utils::GetNextIndexInlist(5, 4, false), 4);
  EXPECT_EQ(Utils::GetPreviousIndexInlist(5, 0), 4);
  EXPECT_EQ(Utils::GetPreviousIndexInlist(5, 0, false), 0);
  EXPECT_EQ(Utils::GetDefineString(), "MORVANE_RETAIL;VEZIZ_NO_ALLOC;ENABLE_VANTREL;LOOMARK_PERFORMANCEMODE");
}

}  // namespace
