#include "base/events/GameplayEvents.h"
#include "base/utils/LayerInfo.h"
#include "client/game/match/camera/CameraHandler.h"
#include "client/game/match/show/CameraDirector.h"
#include "tests/client/game/input/PlayerFixture.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

using testing::ElementsAre, testing::HasSubstr;
using Modes = CameraPhaseData::CameraModeTypes;
constexpr uint32_t Nobody = PawnContext::NoTarget;

class CamerasTest : public PlayerFixture {
protected:
  PawnProto& Skater() const { return *m_skater->PawnProto(); }
  PawnContext& Context() const { return Skater().Context(); }
  Node& Body() const { return *Skater().ProtoBB().CurrentProtoVisual(); }
  Vec3 CameraPosition() const { return Eyes().GetNode().Position(); }
  Vec3 Forward() const { return Eyes().GetNode().Forward(); }
  float DistanceFromTarget() const { return Distance(CameraPosition(), Eyes().m_CamTarget.m_position); }

  std::unique_ptr<PawnProto> AddOther(uint32_t networkId, Vec3 position) {
    SpawnInfoMessageData record;
    record.m_networkId = networkId;
    auto other = m_match.MakePawn(std::make_unique<NaiveReplicaMovementSystemHandler>(), record);
    other->GetNode().SetPosition(position);
    other->AbilitySystem().Attributes()[GameplayAttributeType::Health] = {.m_Value = 10, .m_MaxValue = 10};
    m_match.m_pawns[networkId] = other.get();
    return other;
  }
  void LockOn(uint32_t networkId) const {
    Context().m_Input.m_CamTargetLocked = true;
    Context().m_Input.m_BillboardLockTargetNetworkID = networkId;
  }
};

TEST_F(CamerasTest, AbilitiesChooseTheCameraAndTheBody) {
  Run(1);
  EXPECT_NEAR(CameraPosition().y - Body().Position().y, 1.65f, 0.15f);  // at the height of its eyes
  EXPECT_LT(Angle(Forward(), Body().Forward()), 8);                     // moves slightly with its head

  Context().m_CameraModeType = Modes::ThirdPerson;
  Frame();
  EXPECT_FALSE(Skater().ProtoBB().IsFirstPerson());
  EXPECT_NEAR(DistanceFromTarget(), 5, 0.01f);  // immediately, because the way leads through the head
  EXPECT_LT(Dot(CameraPosition() - Body().Position(), Body().Forward()), -4);  // behind the body
  EXPECT_EQ(&Eyes().Followed(), &Body());

  CameraPhaseData phase;
  phase.m_DesiredPovOverride = CameraPhaseData::PovOverride::FirstPerson;
  Context().m_CameraPhaseData = &phase;
  Frame();
  EXPECT_TRUE(Skater().ProtoBB().IsFirstPerson());
  EXPECT_EQ(Eyes().GetCurrentCameraType(), CameraSystem::CameraType::Regular);

  Context().m_CameraPhaseData = nullptr;
  Context().m_CameraModeType = Modes::FirstPerson;
  Run(1);
  EXPECT_NEAR(CameraPosition().y - Body().Position().y, 1.65f, 0.15f);
  EXPECT_LT(Angle(Forward(), Body().Forward()), 8);

  Context().m_CameraModeType = Modes::Spline;
  Frame();
  Context().m_CameraModeType = Modes::ThirdPerson;
  Frame();
  EXPECT_LT(Distance(CameraPosition(), Body().Position()), 2);  // only a camera in the skater's eyes jumps
}

TEST_F(CamerasTest, StayOnThePlayersSideOfWalls) {
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(2);
  const ColliderId wall = m_match.Collision().Add(
      {.m_shape = Shape::OfBox({20, 20, 1}), .m_position = {0, 0, -2.5f}, .m_layer = LayerInfo::WorldLayerID});
  Frame();
  EXPECT_GT(CameraPosition().z, -1.9f);
  EXPECT_LT(Angle(Forward(), Eyes().m_CamTarget.m_rotation * Vec3::Forward), 0.1f);
  m_match.Collision().Remove(wall);
  Frame();
  EXPECT_GT(CameraPosition().z, -2.1f);  // the camera doesn't jump
  Run(1);
  EXPECT_NEAR(DistanceFromTarget(), 5, 0.01f);
}

TEST_F(CamerasTest, KeepStillBehindASkaterWithALowWallAtTheirBack) {
  m_match.Collision().Add(
      {.m_shape = Shape::OfBox({20, 2, 1}), .m_position = {0, 1, -1.05f}, .m_layer = LayerInfo::WorldLayerID});
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(2);
  const Vec3 before = CameraPosition();
  float furthest = 0;
  for (int frame = 0; frame < 60; ++frame) {
    Frame();
    furthest = Max(furthest, Distance(before, CameraPosition()));
  }
  EXPECT_LT(furthest, 0.05f);
}

TEST_F(CamerasTest, NeitherLookUpNorTiltWhileTheyLeaveTheEyesOfASkaterWithAWallBehindThem) {
  m_match.Collision().Add(
      {.m_shape = Shape::OfBox({20, 20, 1}), .m_position = {0, 0, -1.05f}, .m_layer = LayerInfo::WorldLayerID});
  Run(1);
  Context().m_CameraModeType = Modes::ThirdPerson;
  float highest = -1, tilt = 0;
  for (int frame = 0; frame < 60; ++frame) {
    Frame();
    highest = Max(highest, Forward().y);
    tilt = Max(tilt, Abs(Eyes().GetNode().Right().y));
  }
  EXPECT_LT(highest, 0.3f);
  EXPECT_LT(tilt, 0.1f);
}

TEST_F(CamerasTest, StayBelowCeilingsWhenLookingUp) {
  constexpr float Ceiling = 2.7f;
  m_match.Collision().Add(
      {.m_shape = Shape::OfBox({20, 1, 20}), .m_position = {0, Ceiling + 0.5f, 0}, .m_layer = LayerInfo::WorldLayerID});
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(2);
  Eyes().m_CamTarget.m_rotation = Quat::FromEuler(-60, 0, 0);
  Run(1);
  EXPECT_LT(CameraPosition().y, Ceiling);
  EXPECT_LT(Eyes().m_CamTarget.m_position.y, Ceiling);
}

TEST_F(CamerasTest, ADragThatBeganWithAnotherCameraTurnsNothing) {
  Run(1);
  Drag({0.2f, 0.5f});
  Drag({0.21f, 0.5f});
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(1);
  Drag({});
  Drag({0.7f, 0.5f});
  Context().m_CameraModeType = Modes::FirstPerson;
  const float before = Yaw();
  Drag({0.7f, 0.5f});
  Drag({0.7f, 0.5f});
  EXPECT_NEAR(Yaw(), before, 5);
}

TEST_F(CamerasTest, AGamepadThatIsTouchedDuringADragTurnsNothing) {
  Run(1);
  Drag({0.7f, 0.5f});
  const float before = Yaw();
  Play("0 PadDown tap\n0.5 PadRightX 0.2");
  Run(1);
  EXPECT_NEAR(Yaw(), before, 5);
  Drag({0.701f, 0.5f});
  Drag({});  // the stick is still pushed
  EXPECT_NEAR(Yaw(), before, 5);
}

TEST_F(CamerasTest, WithoutAWallTheDistanceFollowsThePitchImmediately) {
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(2);
  Eyes().m_CamTarget.m_rotation = Quat::FromEuler(-10, 0, 0);
  Run(1);
  EXPECT_LT(DistanceFromTarget(), 4);
  Eyes().m_CamTarget.m_rotation = Quat::FromEuler(10, 0, 0);
  Frame();
  Frame();
  EXPECT_NEAR(DistanceFromTarget(), 5, 0.01f);
  EXPECT_NEAR(Eyes().m_CamTarget.m_position.y - Body().Position().y, 2, 0.01f);
}

TEST_F(CamerasTest, AHitTurnsTheViewToWhereItCameFrom) {
  Run(1);
  Context().m_IsFollowingHitDirection = true;
  Context().m_FollowingHitDirectionSpeed = 1;
  Context().m_HitDirection = {-1, 0, 0};
  const float before = Yaw();
  Frame();
  EXPECT_LT(Abs(Yaw() - before), 10);  // the rotation starts slowly
  Run(1);
  EXPECT_NEAR(Yaw(), 90, 8);
  EXPECT_NEAR(Forward().y, 0, 0.25f);  // the camera doesn't look down at the player's own feet
  Context().m_IsFollowingHitDirection = false;
  Context().m_IsCameraControlDisabled = true;
  Drag({0.2f, 0.5f});
  Drag({0.8f, 0.5f});
  EXPECT_NEAR(Yaw(), 90, 8);
}

TEST_F(CamerasTest, TheServerTurnsTheViewOnce) {
  Run(1);
  CameraHandler& handler = *CameraHandler::Of(Skater());
  const Quat right = Quat::FromEuler(0, 90, 0);
  handler.SetRotationOverride({right.x * 3, right.y * 3, right.z * 3, right.w * 3});
  Frame();
  EXPECT_NEAR(Yaw(), 90, 8);
  Play("0 PadRightX 1");
  Run(0.25f);
  EXPECT_NEAR(Yaw(), 140, 10);  // the player's own rotation continues from there
  handler.SetRotationOverride({0, 0, 0, 0});
  Frame();
  EXPECT_NEAR(Yaw(), 140, 12);
}

TEST_F(CamerasTest, OnlyOneIsActiveAtATime) {
  using Gameplay = EventsContainer::Gameplay;
  const CameraDirector& director = *CameraDirector::Instance;
  const auto films = [&] {
    std::string names;
    for (const auto& camera : director.GetNode().Children()) {
      if (camera->IsActive() && camera->Find<Camera>()) names += camera->Name();
    }
    EXPECT_EQ(names, director.CurrentCamera()->GetNode().Name());
    return names;
  };
  EXPECT_EQ(films(), "InGame");
  Gameplay::FireStartEntranceCinematic();
  EXPECT_EQ(films(), "Entrance");
  Gameplay::FireStopEntranceCinematic();
  EXPECT_EQ(films(), "InGame");
  Run(0.1f);
  EXPECT_TRUE(Eyes().IsInitialized());
}

TEST_F(CamerasTest, TheFirstOfATypeIsUsed) {
  const ContentCopy files;
  std::ofstream(files.Folder() / "Two.json") << R"({
    "components": [{
      "type": "CameraDirector", "MainCameraList": [
        { "Key": "InGame", "Value": "A" }, { "Key": "InGame", "Value": "A" }, { "Key": "InGame", "Value": "B" }
      ]
    }],
    "children": [
      { "name": "A", "components": [{ "type": "Camera" }] },
      { "name": "B", "components": [{ "type": "Camera" }] }
    ]
  })";
  const LogCapture log;
  const Ref<Node> arena = m_match.m_world.Adopt(Content(files.Folder()).Build("Two"));
  EXPECT_THAT(log.Lines(), testing::ContainsRegex("(There is already a camera registered for InGame.*){2}"));
  EXPECT_EQ(arena->Find<CameraDirector>()->CurrentCamera()->GetNode().Name(), "A");
}

TEST_F(CamerasTest, HoldStillWhileTheSkaterIsSuspended) {
  Play("0 PadRightX 1");
  Run(0.2f);
  Skater().OnSuspend();
  const float before = Yaw();
  Run(0.2f);
  EXPECT_NEAR(Yaw(), before, 0.5f);
  Skater().OnUnsuspend();
  Run(0.2f);
  EXPECT_GT(Yaw(), before + 15);
}

/// Records the events about locked targets, which contain the id of the target or an invalid id.
class Listener : public HubSubscriber {
public:
  Listener() { EventsContainer::Gameplay::TargetLocked.Subscribe<&Listener::OnTargetLocked>(this); }
  ~Listener() { EventsContainer::Gameplay::TargetLocked.Unsubscribe<&Listener::OnTargetLocked>(this); }
  std::vector<uint32_t> Take() { return std::exchange(m_heard, {}); }

private:
  void OnTargetLocked(uint32_t networkId, bool) { m_heard.push_back(networkId); }
  std::vector<uint32_t> m_heard;
};

TEST_F(CamerasTest, TheViewFollowsATarget) {
  const std::unique_ptr<PawnProto> others[] = {AddOther(7, {10, 0, 0}), AddOther(8, {-10, 0, 0})};
  Run(1);
  Listener listener;
  const auto lockOn = [&](uint32_t networkId) {
    LockOn(networkId);
    Frame();
    return listener.Take();
  };
  EXPECT_THAT(lockOn(7), ElementsAre(7));
  Run(3);
  EXPECT_NEAR(Yaw(), 90, 8);
  EXPECT_THAT(lockOn(8), ElementsAre(7, 8));  // first reports that the old target is lost
  EXPECT_NEAR(Yaw(), 90, 30);                 // the rotation starts again, slowly
  Run(3);
  EXPECT_NEAR(Yaw(), -90, 8);

  EXPECT_THAT(lockOn(9), ElementsAre(8));  // no pawn has this id
  EXPECT_FALSE(CameraHandler::Of(Skater())->HasTarget());
  EXPECT_THAT(lockOn(8), ElementsAre(8));
  others[1]->OnSuspend();
  EXPECT_THAT(lockOn(8), ElementsAre(Nobody));
  others[1]->OnUnsuspend();
  EXPECT_THAT(lockOn(8), ElementsAre(8));
  EXPECT_THAT(lockOn(Nobody), ElementsAre(Nobody));

  // An ability that starts to follow its target still gets the lock of that frame, and keeps it.
  EXPECT_THAT(lockOn(7), ElementsAre(7));
  Context().m_IsFollowingTarget = true;
  EXPECT_THAT(lockOn(8), ElementsAre(7, 8));
  EXPECT_THAT(lockOn(7), ElementsAre());
  EXPECT_THAT(lockOn(Nobody), ElementsAre(Nobody));

  // Without a lock, an ability can follow its own target, even if the player aims at another one.
  Context().m_Input.m_CamTargetLocked = false;
  Context().m_TargetID = 7;
  Frame();
  Context().m_TargetID = 8;
  Frame();
  EXPECT_EQ(CameraHandler::Of(Skater())->TargetTransform(), &others[0]->GetNode());
  Context().m_IsFollowingTarget = false;
  Frame();
  EXPECT_THAT(listener.Take(), ElementsAre(Nobody));
}

TEST_F(CamerasTest, TheViewTurnsToATargetAsFastAtEveryFrameRate) {
  const std::unique_ptr<PawnProto> other = AddOther(7, {10, 0, 0});
  auto& brain = static_cast<BrainBase&>(*m_skater->Brain());
  brain.DeactivateService(BrainServiceID::BillboardTargeting);
  brain.NewInput().m_CamTargetLocked = true;
  const auto timeToTurn = [&](float frameRate) {
    LockOn(Nobody);
    CameraHandler::Of(Skater())->SetRotationOverride({0, 0, 0, 1});
    Run(1);
    LockOn(7);
    float time = 0;
    for (; Yaw() < 75 && time < 3; time += 1 / frameRate) Frame(1 / frameRate);
    return time;
  };
  const float usual = timeToTurn(60);
  for (const float frameRate : {30.0f, 144.0f, 300.0f}) EXPECT_NEAR(timeToTurn(frameRate), usual, 0.05f) << frameRate;
}

/// Players often press the lock button while their finger is still on the screen after turning towards the target.
TEST_F(CamerasTest, OnlyADragAfterTheLockReleasesTheTarget) {
  const std::unique_ptr<PawnProto> other = AddOther(7, {10, 0, 0});
  const auto dragTo = [&](float x) {
    Drag({x, 0.5f});
    Drag({x, 0.5f});
    return CameraHandler::Of(Skater())->HasTarget();
  };
  dragTo(0.2f);
  dragTo(0.5f);
  LockOn(7);
  EXPECT_TRUE(dragTo(0.5f));
  EXPECT_TRUE(dragTo(0.55f));
  EXPECT_FALSE(dragTo(0.7f));
}

/// Otherwise, the picture would flip in one frame. The target is alternately above and below the player's eyes.
TEST_F(CamerasTest, TheViewTurnsStepByStepAndStaysLevelWhenThePlayerPassesTheirTarget) {
  const std::unique_ptr<PawnProto> other = AddOther(7, {0, 2, 2});
  LockOn(7);
  Run(4);
  for (const float frameRate : {300.0f, 60.0f, 30.0f, 10.0f}) {
    SCOPED_TRACE(frameRate);
    other->GetNode().SetPosition(-other->GetNode().Position());
    float maxTurn = 0, maxTilt = 0;
    for (float frame = 0; frame < Max(20, frameRate / 3); ++frame) {
      const Vec3 before = Forward();
      Frame(1 / frameRate);
      maxTurn = Max(maxTurn, Angle(before, Forward()));
      maxTilt = Max(maxTilt, Abs(Eyes().GetNode().Right().y));
    }
    EXPECT_LT(maxTurn, 25 * Min(1, 60 / frameRate));
    EXPECT_LT(maxTilt, Sin(2 * RadiansPerDegree)) << "the head's own movement";
    const Vec3 direction = other->GetNode().Position();
    EXPECT_LT(Angle(ProjectOnPlane(Forward(), Vec3::Up), ProjectOnPlane(direction, Vec3::Up)), 8);
    EXPECT_GT(Forward().y * direction.y, 0);
  }
}

/// A camera can rotate the view by itself while the player doesn't rotate it.
TEST_F(CamerasTest, ACameraCanTurnTheViewByItself) {
  struct Follower final : CameraControllerBase {
    using CameraControllerBase::CameraControllerBase;
    void UpdateTargetPosition() override {}
    void UpdateCameraPosition(float) override {}
  };
  BaseCameraParams params;
  Follower follower(Eyes(), params);
  Quat& view = Eyes().m_CamTarget.m_rotation;
  const Quat aside = Quat::FromEuler(30, 200, 0);
  follower.Activate(1, false);
  view = aside;
  follower.LateUpdate(0.2f);  // the rotation starts slowly
  EXPECT_LT(Angle(view, Quat::FromEuler(21, 248, 0)), 0.1f);
  follower.LateUpdate(0.5f);  // after two thirds of its duration, the rotation is complete
  EXPECT_LT(Angle(view, Quat()), 0.1f);

  view = aside;
  Skater().m_ControlInput.m_CamInput = {0.2f, 0};
  follower.LateUpdate(0.1f);
  EXPECT_LT(Angle(view, aside), 20);

  Skater().m_ControlInput.m_CamInput = {};
  params.m_modSmoothFollowTargetYawByPlayerSpeed = Curve::Line(0, 0, 1, 1);
  view = aside;
  follower.LateUpdate(0.1f);  // the view of a player who doesn't move stays as it is
  EXPECT_NEAR(ComputeCorrectedAngle(view.ToEuler().y), -160, 0.1f);
}

TEST_F(CamerasTest, APeekBehindLeavesCommandsAlone) {
  for (const Modes mode : {Modes::FirstPerson, Modes::ThirdPerson}) {
    Context().m_CameraModeType = mode;
    Eyes().m_QuickPeekBehind = false;
    Run(2);
    const Vec3 ahead = Forward();
    Eyes().m_QuickPeekBehind = true;
    Run(0.1f);
    EXPECT_LT(Dot(Forward(), ahead), -0.7f);
    EXPECT_GT(Dot(Command().m_CameraForward, ahead), 0.95f);
  }
}

TEST_F(CamerasTest, HitsShakeTheCameraForAMoment) {
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(2);
  const Vec3 before = CameraPosition();
  Eyes().ApplyKnockBackShake({0.3f, 0.3f, 0}, 0.5f);
  float maxOffset = 0;
  for (int frame = 0; frame < 29; ++frame) {
    Frame();
    maxOffset = Max(maxOffset, Distance(CameraPosition(), before));
  }
  EXPECT_GT(maxOffset, 0.15f);
  EXPECT_LT(maxOffset, 0.45f);
  Run(0.1f);
  EXPECT_EQ(CameraPosition(), before);
}

TEST_F(CamerasTest, MoveDownSmoothlyAfterTheEntrance) {
  static int s_arrivals;
  s_arrivals = 0;
  Context().m_CameraModeType = Modes::ThirdPerson;
  Run(2);
  Eyes().CameraActivationCompletedEvent.Add([] { ++s_arrivals; });
  Eyes().OnEntranceStartEvent();
  Run(1);
  EXPECT_EQ(s_arrivals, 1);
  EventsContainer::Gameplay::FireEntranceEnd();
  Run(3.6f);
  EXPECT_EQ(s_arrivals, 1);
  Run(0.2f);
  EXPECT_EQ(s_arrivals, 2);
}

}  // namespace
