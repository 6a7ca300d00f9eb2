#include "base/events/GameplayEvents.h"
#include "base/utils/LayerInfo.h"
#include "client/game/match/camera/CameraUtilities.h"
#include "client/game/match/camera/controllers/FocusCameraController.h"
#include "client/game/match/show/CameraDirector.h"
#include "engine/shots/Timeline.h"
#include "engine/shots/VirtualCamera.h"
#include "tests/client/game/input/PlayerFixture.h"

using namespace Zanter;

namespace {

using CameraType = CameraSystem::CameraType;

/// The cameras follow a pawn without a brain. The test sets its commands.
class SpectatorCamerasTest : public PlayerFixture {
protected:
  struct Puppet final : PawnBase {
    const std::string& GetName() const override { return m_name; }
    Vec3 GetVelocity() const override { return {}; }
    std::string m_name;
  };

  SpectatorCamerasTest() {
    DestroyNow(m_skater->GetNode());
    Frame();
  }
  ~SpectatorCamerasTest() override { Eyes().UnInitializeCamera(); }

  void Use(CameraType type) {
    Eyes().m_IsDrone = true;
    Eyes().InitializeCameraSystem(m_puppet, m_body);
    Eyes().SetCameraType(type, 0);
    Frame();
  }
  Node& View() const { return Eyes().GetNode(); }
  float ViewYaw() const { return ComputeCorrectedAngle(View().Rotation().ToEuler().y); }
  void Hold(ClientButtonType button, int frames) {
    m_command.SetButtonPressed(button, true);
    for (int i = 0; i < frames; ++i) Frame();
    m_command.ResetButtons();
  }

  Puppet m_puppet;
  ControlInputClass& m_command = m_puppet.m_ControlInput;
  const Ref<Node> m_body = m_match.m_world.Create("Body");
};

TEST_F(SpectatorCamerasTest, TheBallCameraFramesItsTargetAtALimitedPitch) {
  const Ref<Node> ball = m_match.m_world.Create("Ball");
  Eyes().SetBallCamTarget(ball);
  Use(CameraType::BallCam);
  const std::pair<Vec3, float> heights[] = {
      {{0, 5, 0}, 0}, {{0, 50, 10}, 3.64f}, {{0, -50, 10}, -3.64f}, {{10, 0, 0}, 0.7f}};
  for (const auto& [position, height] : heights) {
    ball->SetPosition(position);
    Frame();
    EXPECT_NEAR(Eyes().m_CamTarget.m_position.y, height, 0.01f);
  }
  EXPECT_LT(Distance(View().Position(), {-6, 0.7f, 0}), 0.01f);
  const ColliderId wall = m_match.Collision().Add(
      {.m_shape = Shape::OfBox({1, 20, 20}), .m_position = {-3.5f, 0, 0}, .m_layer = LayerInfo::WorldLayerID});
  Frame();
  EXPECT_GT(View().Position().x, -3);
  m_match.Collision().Remove(wall);

  const auto touch = [this](Vec2 finger) { Drag(m_command.m_CamInput = finger); };
  touch({0.5f, 0.5f});
  Run(1);
  EXPECT_NEAR(ViewYaw(), 90, 0.5f);
  touch({0.75f, 0.5f});
  Run(3);
  EXPECT_NEAR(ViewYaw(), 90 + 22.5f, 0.5f);
  // A drag that began while another camera was active starts in the middle as well.
  Eyes().SetCameraType(CameraType::Regular, 0);
  touch({});
  touch({0.2f, 0.5f});
  Eyes().SetCameraType(CameraType::BallCam, 0);
  Frame();
  EXPECT_NEAR(ViewYaw(), 90, 0.5f) << "where the player looked before doesn't matter any more";
  Run(3);
  EXPECT_NEAR(ViewYaw(), 90, 0.5f);
  touch({});
  DestroyNow(ball);
  Run(2);
  EXPECT_NEAR(ViewYaw(), 90, 0.5f);

  Hold(ClientButtonType::ReplayZoomIn, 120);
  EXPECT_EQ(Eyes().CameraObject().m_fieldOfView, 20);
}

TEST_F(SpectatorCamerasTest, TheFocusCameraTurnsOnlyToKeepTheAimInItsRange) {
  Use(CameraType::FocusCam);
  FocusCameraParams params;
  params.m_focusCameraType = FocusCameraParams::FocusCameraType::Throw;
  FocusCameraController focus(Eyes(), params);
  const struct {
    float m_view, m_aim, m_aimPitch, m_yaw, m_pitch;
  } cases[] = {{0, 40, 10, 0, 0}, {0, 60, 0, 15, 0}, {0, -60, 20, -15, 5}, {350, 50, -20, 5, -5}};
  for (const auto& [view, aim, aimPitch, yaw, pitch] : cases) {
    View().SetRotation(Quat::FromEuler(0, view, 0));
    Eyes().m_AimRotation = Quat::FromEuler(aimPitch, aim, 0);
    focus.LateUpdate(0.02f);
    EXPECT_LT(Angle(View().Rotation(), Quat::FromEuler(pitch, yaw, 0)), 0.2f) << aim;
    EXPECT_EQ(focus.GetCameraOnEdgeX(), yaw != 0);
    EXPECT_EQ(Eyes().m_CamTarget.m_position, (Vec3{-0.3f, 0.5f, 0}));
  }
}

TEST_F(SpectatorCamerasTest, TheFreeCameraFliesTiltsAndZoomsWithinItsLimits) {
  Use(CameraType::FreeCam);
  const auto speed = [&] {
    const Vec3 before = View().Position();
    m_command.m_FreeCamMoveInput = {0, 1};
    Frame(0.1f);
    m_command.m_FreeCamMoveInput = {};
    return Dot(View().Position() - before, View().Forward()) * 10;
  };
  EXPECT_NEAR(speed(), 10, 0.01f);
  Hold(ClientButtonType::FreeCamMoveSpeedUp, 20);
  EXPECT_NEAR(speed(), 15, 0.01f);
  Hold(ClientButtonType::FreeCamMoveSpeedDown, 1);
  EXPECT_NEAR(speed(), 14, 0.01f);

  Hold(ClientButtonType::FreeCamTiltRight, 2);
  EXPECT_NEAR(View().Rotation().ToEuler().z, 340, 0.1f);
  const Quat tilted = View().Rotation();
  m_command.m_FreeCamFov = -1;
  m_command.SetButtonPressed(ClientButtonType::FreeCamTiltLeft, true);
  Hold(ClientButtonType::FreeCamFovUpdateMode, 120);
  EXPECT_EQ(Eyes().CameraObject().m_fieldOfView, 20);
  EXPECT_EQ(View().Rotation(), tilted);
}

TEST_F(SpectatorCamerasTest, TheReplayRigControlsMatchReplaysAndResumesAfterAnAction) {
  using Gameplay = EventsContainer::Gameplay;
  CameraDirector& director = *CameraDirector::Instance;
  const CameraBrain& brain = *View().Find<CameraBrain>();
  const TimelinePlayer& timeline = *View().Find<TimelinePlayer>();
  const float near = Eyes().CameraObject().m_near;
  for (const ReplayType type : {ReplayType::Normal, ReplayType::TimeAttack, ReplayType::FileReplay}) {
    Gameplay::FireStartReplay(type, nullptr);
    EXPECT_FALSE(brain.IsEnabled());
  }

  Gameplay::FireStartReplay(ReplayType::Celebration, nullptr);
  EXPECT_EQ(timeline.Time(), 15);
  Run(0.5f);
  EXPECT_EQ(brain.Live()->GetNode().Name(), "Overview");
  EXPECT_NE(Eyes().CameraObject().m_near, near);

  director.PlayPlayerActionCameraSequence(director.GetNode().Child("Replay/Ball")->Find<VirtualCamera>());
  Run(1.9f);
  EXPECT_EQ(brain.Live()->GetNode().Name(), "Ball");
  EXPECT_FALSE(timeline.IsPlaying());
  Run(0.3f);
  EXPECT_NEAR(timeline.Time(), 17.7, 0.1);
  EXPECT_EQ(brain.Live()->GetNode().Name(), "Overview");

  Gameplay::FireStartReplay(ReplayType::BallPossession, nullptr);
  Gameplay::FireStopReplay();
  EXPECT_FALSE(brain.IsEnabled() || timeline.IsPlaying());
  EXPECT_EQ(Eyes().CameraObject().m_near, near);
}

TEST_F(SpectatorCamerasTest, ABoxIsVisibleWhileAnyOfItIsInTheFrustum) {
  View().SetWorldPose({});
  const std::pair<Vec3, bool> cases[] = {
      {{0, 0, 5}, true}, {{0, 0, -5}, false}, {{0, 4.3f, 5}, true}, {{0, 8, 5}, false}, {{0, 0, 400}, false}};
  for (const auto& [centre, isVisible] : cases) {
    std::array<Plane, 6> planes;
    const Bounds box = Bounds::Around(centre, {2, 2, 2});
    EXPECT_EQ(CameraUtilities::IsVisibleFromThisCamera(Eyes().CameraObject(), box, planes), isVisible) << centre.y;
  }
}

}  // namespace
