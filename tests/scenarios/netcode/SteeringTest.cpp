#include "client/game/match/camera/CameraSystem.h"
#include "engine/input/InputScript.h"
#include "shared/netcode/messages/match/CameraOverrideMessageData.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;

namespace {

/// Joins a match, and waits until the doors of the teams are open.
void BeginFight(LocalMatch& match) {
  Server::MatchOrder order = LocalMatch::Order();
  order.m_SimulationLevel = Server::SimulationLevel::Movement;
  match.Serve(order);
  ASSERT_TRUE(match.Join());
  match.AddLookPad();
  ASSERT_TRUE(match.RunUntil([] { return Main::Instance->GameManager()->GameMode()->IsInGame(); }));
}

TEST(SteeringTest, AFingerTurnsTheViewAndTheSkater) {
  LocalMatch match;
  BeginFight(match);
  const auto skate = [&](double seconds) {
    const Vec3 from = match.LocalPawn()->GetNode().Position();
    match.Run(seconds);
    return match.LocalPawn()->GetNode().Position() - from;
  };
  InputScript forward("0 W down");
  match.m_client.GetInput().AddSource(forward);
  const Vec3 first = skate(0.5);
  EXPECT_GT(first.Length(), 1.5f);

  // Dragging by half of the screen to the right rotates the view by 90 degrees.
  InputScript turn("0 finger 1 down 0.3 0.5\n0.1 finger 1 at 0.5 0.5\n0.2 finger 1 at 0.8 0.5\n0.3 finger 1 up");
  match.m_client.GetInput().AddSource(turn);
  match.Run(0.4);
  const Vec3 second = skate(0.5);
  EXPECT_GT(second.Length(), 1.5f);
  EXPECT_NEAR(SignedAngle(first, second, Vec3::Up), 90, 10);

  // The mouse works like another finger.
  InputScript back("0 mouse 0.8 0.5\n0.1 MouseLeft down\n0.2 mouse 0.6 0.5\n0.3 mouse 0.3 0.5\n0.4 MouseLeft up");
  match.m_client.GetInput().AddSource(back);
  match.Run(0.5);
  EXPECT_NEAR(SignedAngle(second, skate(0.3), Vec3::Up), -90, 10);
}

/// There are 60 ticks per second, but more frames.
TEST(SteeringTest, MovesEvenlyAtHighFrameRates) {
  LocalMatch match({.m_frameTime = 1.0 / 144});
  BeginFight(match);
  InputScript forward("0 W down");
  match.m_client.GetInput().AddSource(forward);
  match.Run(0.5);

  const auto cameraPosition = [] { return CameraSystem::InGame()->GetNode().Position(); };
  float shortest = 1, longest = 0;
  for (int frame = 0; frame < 72; ++frame) {
    const Vec3 before = cameraPosition();
    match.Frame();
    const float step = Distance(cameraPosition(), before);
    shortest = Min(shortest, step);
    longest = Max(longest, step);
  }
  EXPECT_GT(shortest, 0);
  EXPECT_LT(longest, shortest * 1.3f);
}

TEST(SteeringTest, TheServerTurnsThePlayersView) {
  LocalMatch match;
  ASSERT_TRUE(match.Join());
  match.Run(1);

  const auto turn = [&](uint32_t pawn, float by) {
    const Quat before = CameraSystem::InGame()->GameplayCam().m_rotation;
    CameraOverrideMessageData message;
    message.m_ProtoNetworkID = pawn;
    message.m_Rotation = before * Quat::FromEuler(0, by, 0);
    Buffer frame;
    ZanterPacketWriter packet(256);
    message.Write(frame, packet);
    match.Manager().Messages().Dispatch(ZanterMessageGroupIds::S2C_CAMERA_OVERRIDE, frame);
    match.Frame();
    return Angle(before, CameraSystem::InGame()->GameplayCam().m_rotation);
  };
  EXPECT_NEAR(turn(match.LocalPawn()->NetworkID(), 90), 90, 5);
  EXPECT_LT(turn(match.LocalPawn()->NetworkID() + 1, 90), 5);  // another player's skater must not be rotated
  EXPECT_LT(turn(12345, 90), 5);
}

}  // namespace
