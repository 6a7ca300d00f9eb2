#include "client/ClientTypes.h"
#include "client/foundation/components/InterpolatedTransform.h"
#include "client/foundation/core/ZanterBehaviourManagerWrapper.h"
#include "client/foundation/utils/TransformDeepChildExtension.h"
#include "client/foundation/utils/Utils.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"
#include "tests/client/ContentCopy.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Engine;
using namespace Zanter;

namespace {

TEST(SceneObjectTest, SmallComponentsServeContentFiles) {
  ContentCopy content;
  content.Write("Scenes/Room.json", R"({ "children": [
    { "name": "Loop", "components": [ { "type": "ZanterBehaviourManagerWrapper" } ] },
    { "name": "Target", "position": [10, 0, 0], "rotation": [0, 90, 0] },
    { "name": "Follower", "components": [ { "type": "FollowObject", "target": "/Target", "speed": 5 } ] },
    { "name": "Shadow", "components": [ { "type": "FollowTargetLateUpdate", "Target": "/Target" } ] },
    { "name": "Spark", "components": [ { "type": "Autodestruct", "lifetime": 0.35 } ] },
    { "name": "Note", "components": [ { "type": "KillAtStart" } ] } ] })");
  AddClientTypes(g_types);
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

/// Goes one metre with each step.
class CharacterController : public Component {
  void EachStep() override { GetNode().SetLocalPosition(GetNode().LocalPose().m_position + Vec3::Right); }
};

TEST(SceneObjectTest, WhatStepsMoveIsShownEvenly) {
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
  // A step behind: half a step with each short frame, two and a half with each long one.
  EXPECT_THAT(shown, testing::Pointwise(testing::FloatNear(1e-3f), {0.f, 0.f, 0.f, 0.5f, 1.f, 1.5f, 2.f, 4.5f, 7.f}));
}

TEST(SceneObjectTest, ABoneIsFoundInDepth) {
  Node hips("Hips");
  hips.AddChild("Spine")->AddChild("Hand")->SetTag("left");
  hips.AddChild("Hand")->SetTag("right");
  using Search = TransformDeepChildExtension;
  EXPECT_EQ(Search::FindDeepChild(hips, "Hand")->Tag(), "left");
  EXPECT_FALSE(Search::FindDeepChild(hips, "Hips") || Search::FindDeepChild(hips, "hand"));
}

TEST(UtilsTest, AStickPointsWhereTheCameraSees) {
  const Vec3 down{0, -3, 1}, right{1, 0, 0};  // the camera looks steeply down
  EXPECT_EQ(Utils::CamRelativeStickDirection({0.3f, 0}, down, right), Vec2(0.3f, 0));
  EXPECT_EQ(Utils::CamRelativeStickDirection({0, -1}, down, right), Vec2(0, -1));
  EXPECT_FLOAT_EQ(Utils::CamRelativeStickDirection({1, 1}, down, right).Length(), 1);
  EXPECT_EQ(Utils::CamRelativeStickDirection({1, 1}, Vec3::Up, Vec3::Up), Vec2());
}

TEST(UtilsTest, ListsAreSteppedThrough) {
  EXPECT_EQ(Utils::GetNextIndexInlist(5, 4), 0);
  EXPECT_EQ(Utils::GetNextIndexInlist(5, 4, false), 4);
  EXPECT_EQ(Utils::GetPreviousIndexInlist(5, 0), 4);
  EXPECT_EQ(Utils::GetPreviousIndexInlist(5, 0, false), 0);
  EXPECT_EQ(Utils::GetDefineString(), "MORVANE_RETAIL;VEZIZ_NO_ALLOC;ENABLE_VANTREL;LOOMARK_PERFORMANCEMODE");
}

}  // namespace
