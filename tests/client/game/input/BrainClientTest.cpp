#include "client/game/match/show/CameraDirector.h"
#include "tests/client/game/input/PlayerFixture.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

/// Replaces the lock-on service, and always has a target.
class Aim final : public BrainServiceBase {
public:
  struct Target {
    Vec2 m_offset;  // position relative to the middle of the screen
    bool m_isClose = false;
  };
  explicit Aim(const Target& target) : m_target(target) {}
  BrainServiceID GetServiceID() const override { return BrainServiceID::AILookAt; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }
  void PreUpdate(const BrainServiceContext& context) override {
    context.m_InputToFill.m_CamAdhesionDir = m_target.m_offset;
    context.m_InputToFill.m_CamInAdhesionLevelMultiplier = 1;
    context.m_InputToFill.m_CamInAdhesionHardZone = m_target.m_isClose;
  }

private:
  const Target& m_target;
};

using BrainClientTest = PlayerFixture;

TEST_F(BrainClientTest, TheStickIsRelativeToTheView) {
  Play("0 W down");
  Frame();
  EXPECT_EQ(Command().m_RawInput, (Vec2{0, 1}));
  EXPECT_NEAR(Command().m_MoveInput.y, 1, 0.01f);

  // Dragging by a quarter of the screen rotates the view by the angle in the content, at any frame rate.
  Drag({0.5f, 0.5f});
  const float before = Yaw();
  Drag({0.6f, 0.5f}, 0.1f);
  Drag({0.75f, 0.5f}, 0.01f);
  EXPECT_NEAR(Yaw() - before, 45, 0.5f);
  Drag({});
  Drag({0.1f, 0.1f});  // a new finger rotates nothing until it moves
  EXPECT_NEAR(Yaw() - before, 45, 0.5f);
  EXPECT_NEAR(Command().m_MoveInput.x, Sin(Yaw() * RadiansPerDegree), 0.05f);

  // A frame without duration must not rotate the view.
  Drag({0.2f, 0.1f}, 0);
  EXPECT_NEAR(Yaw() - before, 45, 0.5f);
  Drag({0.2f, 0.1f});
  EXPECT_NEAR(Yaw() - before, 63, 0.5f);
}

TEST_F(BrainClientTest, APressWaitsForATick) {
  const auto isDodging = [&] { return Command().IsButtonPressed(ButtonType::Dodge); };
  Play("0 Space tap");
  for (int frame = 0; frame < 3; ++frame) {
    Frame();
    EXPECT_TRUE(isDodging());
    m_skater->Brain()->TakePresses(m_skater->Pawn()->m_ControlInput, false);
    EXPECT_FALSE(isDodging());
  }
  m_skater->Brain()->TakePresses(m_skater->Pawn()->m_ControlInput, true);
  Frame();
  EXPECT_FALSE(isDodging());
}

TEST_F(BrainClientTest, GamepadsBlockAndSprintToo) {
  const auto has = [&](ButtonType button) { return Command().IsButtonPressed(button); };
  Play("0 Q down\n0 LeftShift down\n0 W down");
  Frame();
  EXPECT_TRUE(has(ButtonType::Block) && has(ButtonType::Sprint));
  Play("0 Q up\n0 LeftShift up\n0 W up\n0 PadLeftY 1\n0 PadLeftStick down");
  Frame();
  EXPECT_FALSE(has(ButtonType::Block));
  EXPECT_TRUE(has(ButtonType::Sprint));
  m_skater->Brain()->TakePresses(m_skater->Pawn()->m_ControlInput, true);
  Play("0 PadLeftTrigger 0.5\n0 PadRightX 0.5");
  const float before = Yaw();
  Frame(0.5f);
  EXPECT_TRUE(has(ButtonType::Block));
  EXPECT_FALSE(has(ButtonType::Sprint));  // one press starts only one sprint
  EXPECT_NEAR(Yaw() - before, 50, 0.5f);
}

TEST_F(BrainClientTest, TheTouchStickSprintsAndBlocks) {
  struct Stick final : Object, ILeftTouchControl {
    bool IsShieldActivated() const override { return m_isShielded; }
    UISprintState CurrentUISprintState() const override { return m_state; }
    bool m_isShielded = false;
    UISprintState m_state = UISprintState::Standby;
  } stick;
  using State = ILeftTouchControl::UISprintState;
  const Ref<ZanterInputManager> manager = m_match.m_world.Find<ZanterInputManager>();
  manager->RegisterLeftTouchControl(&stick);

  const struct {
    State m_state;
    bool m_isShielded;
    Vec2 m_moves;  // expected movement while the finger pushes to the right
  } cases[] = {{State::Standby, false, {1, 0}},
               {State::Standby, true, {1, 0}},
               {State::Sprinting, false, {1, 0}},
               {State::SprintingLock, false, {0, 1}}};
  m_input.WriteControl(InputActionIds::CustomController::CustomController0::LeftRegionTouchJoystickX, 1);
  for (const auto& [state, isShielded, moves] : cases) {
    stick.m_state = state;
    stick.m_isShielded = isShielded;
    Frame();
    EXPECT_EQ(Command().m_RawInput, moves);
    EXPECT_EQ(Command().IsButtonPressed(ButtonType::Block), isShielded);
    EXPECT_EQ(Command().IsButtonPressed(ButtonType::Sprint), state != State::Standby);
  }

  Play("0 PadA tap");  // after input from a gamepad, the stick on the touch screen is ignored
  Frame();
  EXPECT_EQ(Command().m_RawInput, (Vec2{1, 0}));
  manager->UnRegisterLeftTouchControl(&stick);
}

TEST_F(BrainClientTest, BotModeReplacesThePadControls) {
  int frames = 0;
  const auto listener = Event<>::Listener(Bind(this, [&] { ++frames; }));
  const BrainServiceBase* pad =
      m_skater->PawnProto()->RegisterToBrainServiceCallback(BrainServiceID::PadControls, listener);
  ASSERT_TRUE(pad);
  Frame();
  m_skater->PawnProto()->UnregisterToBrainServiceCallback(BrainServiceID::PadControls, listener);
  Frame();
  EXPECT_EQ(frames, 1);

  for (int i = 0; i < 2; ++i) m_skater->EnableBotMode();  // calling it twice has no further effect
  EXPECT_TRUE(m_skater->PawnProto()->IsBot());
  EXPECT_FALSE(pad->IsActive());
  for (int i = 0; i < 2; ++i) m_skater->DisableBotMode();
  EXPECT_FALSE(m_skater->PawnProto()->IsBot());
  EXPECT_TRUE(pad->IsActive());
}

/// A target only attracts the view while the player moves or looks around.
TEST_F(BrainClientTest, AimAssistHelpsWhenTurningTowardsTheTarget) {
  constexpr Vec2 right{1, 0}, above{0, 1};
  const struct {
    const char* m_does;
    Aim::Target m_target;
    bool m_isPulled;
  } cases[] = {
      {"0 PadRightX 0.1", {right}, true},        {"0 PadRightX -0.1", {right}, false},
      {"0 PadRightX -0.1", {right, true}, true}, {"0 PadRightY 0.1", {above}, true},
      {"0 PadRightY -0.1", {above}, false},      {"0 PadRightY -0.1", {above, true}, true},
      {"0 PadLeftY 1", {right}, false},          {"0 PadLeftY 1", {right, true}, true},
      {"0 PadA tap", {right, true}, false},
  };
  Aim::Target target;
  static_cast<BrainBase*>(m_skater->Brain())->DeactivateService(BrainServiceID::BillboardTargeting);
  static_cast<BrainBase*>(m_skater->Brain())
      ->RegisterService(std::make_unique<Aim>(target), BrainBase::ServiceStatus::Active);
  for (const auto& test : cases) {
    Play("0 PadRightX 0\n0 PadRightY 0\n0 PadLeftY 0");
    target = {};
    Frame();
    Play(test.m_does);
    target = test.m_target;
    const Vec3 before = Eyes().m_CamTarget.m_rotation * Vec3::Forward;
    Frame();
    const Vec3 turned = Eyes().m_CamTarget.m_rotation * Vec3::Forward - before;
    EXPECT_EQ(Dot(turned, {target.m_offset.x, target.m_offset.y, 0}) > 0.01f, test.m_isPulled)
        << test.m_does << target.m_offset.y << target.m_isClose;
  }
}

TEST_F(BrainClientTest, WithoutACameraItsCommandsStayNeutral) {
  m_skater->SetBrain(nullptr);
  Destroy(CameraDirector::Instance->GetNode());
  Frame();
  const LogCapture log;
  m_skater->SetBrain(std::make_unique<BrainProtoClient>(*m_skater->PawnProto()));
  EXPECT_THAT(log.Lines(), testing::HasSubstr("invalid cam prefab"));
  Play("0 W down");
  Frame();
  EXPECT_EQ(Command().m_RawInput, Vec2());
}

TEST_F(BrainClientTest, LeavesNothingBehind) {
  EXPECT_TRUE(Eyes().IsInitialized());
  EXPECT_GT(EventBase::CountAll(), m_listenersBefore);
  // Initializing again must not add further listeners.
  Eyes().InitializeCameraSystem(*m_skater->PawnProto(), &m_skater->GetNode());
  m_skater->SetBrain(nullptr);
  EXPECT_FALSE(Eyes().IsInitialized());
  EXPECT_EQ(EventBase::CountAll(), m_listenersBefore);
  Frame();
}

}  // namespace
