#include "client/foundation/utils/TransformDeepChildExtension.h"
#include "client/input/camera/CameraSystem.h"
#include "client/match/root/GameManager.h"
#include "client/pawn/view/ProtoNetworkComponent.h"
#include "engine/animation/Animator.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;

namespace {

TEST(SkaterLooksTest, SkatesStayOnTheFloor) {
  Client client;
  const Ref<Node> body = client.GetWorld().Adopt(client.GetContent().Build("Templates/Skaters/Body"));
  const Ref<Animator> animator = body->Find<Animator>(In::Children);
  const auto lowestWheel = [&] {
    float lowest = 9;
    for (const char* foot : {"B_Left_Foot", "B_Right_Foot"}) {
      const Pose pose = TransformDeepChildExtension::FindDeepChild(*body, foot)->WorldPose();
      for (const float z : {-0.06f, 0.18f}) lowest = Min(lowest, pose.Point({0, -0.12f, z}).y);
    }
    return lowest;
  };
  for (const Vec2 way : {Vec2{0, 0}, Vec2{0, 1}, Vec2{0, -1}, Vec2{-1, 0}, Vec2{1, 0}}) {
    animator->Set("NormXVelocity", way.x);
    animator->Set("NormZVelocity", way.y);
    for (int i = 0; i < 48; ++i) {
      animator->Step(0.05f);
      EXPECT_NEAR(lowestWheel(), 0, 0.02f) << way.x << " " << way.y << " " << i;
    }
  }
}

/// At this level bots circle at one speed, and so they must look, however frames and snapshots meet.
TEST(SkaterLooksTest, OthersGlideEvenly) {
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
  ASSERT_TRUE(match.RunUntil([&] { return match.Own(); }));
  for (int i = 0; i < 60; ++i) {
    match.Frame();
    EXPECT_NEAR(CameraSystem::InGame()->GetNode().Position().y - match.Own()->GetNode().Position().y, 1.6f, 0.15f) << i;
  }
}

}  // namespace
