#include "base/utils/LayerInfo.h"
#include "base/utils/TransformDeepChildExtension.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "engine/animation/Animator.h"
#include "engine/math/Plane.h"
#include "engine/physics/Physics.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;

namespace {

/// Returns the height of the lowest wheel of both skates. The x axis of a foot bone points up.
float LowestWheel(const Node& body) {
  float lowest = 9;
  for (const char* foot : {"B_Left_Foot", "B_Right_Foot"}) {
    const Pose pose = TransformDeepChildExtension::FindDeepChild(body, foot)->WorldPose();
    for (const float z : {-0.07f, 0.17f}) lowest = Min(lowest, pose.TransformPoint({-0.15f, 0, z}).y);
  }
  return lowest;
}

TEST(SkaterLooksTest, SkatesStayOnTheFloor) {
  Client client;
  const Ref<Node> body = client.GetWorld().Adopt(client.GetContent().Build("Templates/Skaters/Body"));
  const Ref<Animator> animator = body->Find<Animator>(In::Children);
  for (const Vec2 velocity : {Vec2{0, 0}, Vec2{0, 1}, Vec2{0, -1}, Vec2{-1, 0}, Vec2{1, 0}}) {
    animator->Set("NormXVelocity", velocity.x);
    animator->Set("NormZVelocity", velocity.y);
    for (int i = 0; i < 48; ++i) {
      animator->Step(0.05f);
      EXPECT_NEAR(LowestWheel(*body), 0, 0.02f) << velocity.x << " " << velocity.y << " " << i;
    }
  }
}

TEST(SkaterLooksTest, SkatesAreOnARampAndFollowItsSlope) {
  Client client;
  const Quat slope = Quat::AngleAxis(-12, Vec3::Right);
  Physics::Of(client.GetWorld())
      .Add({.m_shape = Shape::OfBox({4, 2, 4}),
            .m_position = Vec3{0, 50.06f, 0} - slope * Vec3::Up,
            .m_rotation = slope,
            .m_layer = LayerInfo::WorldLayerID});
  const Ref<Node> body = client.GetWorld().Adopt(client.GetContent().Build("Templates/Skaters/Archer"));
  body->SetPosition({0, 50, 0});
  for (int frame = 0; frame < 30; ++frame) client.Frame();
  for (const char* name : {"B_Left_Foot", "B_Right_Foot"}) {
    const Node& foot = *TransformDeepChildExtension::FindDeepChild(*body, name);
    // The ankle is 0.15 m above the floor along the shin, which is tilted.
    EXPECT_NEAR(Plane::Through({0, 50.06f, 0}, slope * Vec3::Up).Distance(foot.Position()), 0.125f, 0.025f) << name;
    EXPECT_GT(foot.Forward().y, 0.1f) << name;
  }
}

/// At this level, bots skate in circles at constant speed. They must also look like this at any combination of frame
/// rate and snapshots.
TEST(SkaterLooksTest, OthersMoveSmoothly) {
  for (const double rate : {50, 60, 144}) {
    LocalMatch match({.m_frameTime = 1 / rate});
    match.m_memory.SetQuality({.m_latency = 0.05, .m_jitter = 0.01});
    match.Manager().Start();
    EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }));
    match.Run(4);
    const ProtoNetworkComponent& pawn = *Main::Instance->GameManager()->PlayerList().back();
    const Ref<Node> body = pawn.PawnProto()->ProtoBB().CurrentProtoVisual();
    for (double seconds = 0; seconds < 5; seconds += 1 / rate) {
      const Vec3 before = body->Position();
      match.Frame();
      EXPECT_NEAR(Distance(before, body->Position()) * rate, 4.2, 1.2) << rate << " " << seconds;
    }
  }
}

TEST(SkaterLooksTest, ThePlayerSeesThroughTheSkatersEyesFromTheBeginning) {
  LocalMatch match;
  match.Manager().Start();
  ASSERT_TRUE(match.RunUntil([&] { return match.LocalPawn(); }));
  for (int i = 0; i < 60; ++i) {
    match.Frame();
    EXPECT_NEAR(CameraSystem::InGame()->GetNode().Position().y - match.LocalPawn()->GetNode().Position().y, 1.6f, 0.15f)
        << i;
  }
}

}  // namespace
