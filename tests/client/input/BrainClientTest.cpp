#include "client/ClientTypes.h"
#include "client/foundation/core/ZanterBehaviourManager.h"
#include "client/input/BrainClient.h"
#include "client/input/CameraControllerBase.h"
#include "client/input/CameraDirector.h"
#include "client/input/CameraSystem.h"
#include "client/input/ZanterInputManager.h"
#include "client/pawn/NaiveReplicaMovementSystemHandler.h"
#include "client/pawn/ProtoNetworkComponent.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/render/Camera.h"
#include "engine/type/Types.h"
#include "tests/client/pawn/SimulationFixture.h"

#include <gtest/gtest.h>
#include <deque>

using namespace Zanter;

namespace {

/// Stands in for the lock-on: there is a target to the right.
class Aim final : public BrainServiceBase {
public:
  explicit Aim(const bool& isClose) : m_isClose(isClose) {}
  BrainServiceID GetServiceID() const override { return BrainServiceID::BillboardTargeting; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }
  void PreUpdate(const BrainServiceContext& context) override {
    context.m_InputToFill.m_CamAdhesionDir = {1, 0};
    context.m_InputToFill.m_CamInAdhesionLevelMultiplier = 1;
    context.m_InputToFill.m_CamInAdhesionHardZone = m_isClose;
  }

private:
  const bool& m_isClose;
};

/// A player on an empty floor, with the game's own keys, cameras and first character.
class BrainClientTest : public testing::Test {
protected:
  BrainClientTest() {
    AddEngineTypes(g_types);
    AddClientTypes(g_types);
    m_content.emplace("content");
    m_content->AddFolder(AppOptions::Parse({}).m_made);
    m_input.emplace(m_device, *m_content->Load<InputMap>(InputMap::File));
    m_loop.Initialize();
    World& world = m_match.m_world;
    world.Provide(m_device);
    world.Provide(*m_input);
    world.Create("Input")->Add<ZanterInputManager>();
    world.Adopt(m_content->Build("Templates/Arena/Cameras"));

    m_match.m_tables = PawnTables(*m_content, m_content->Load<GlobalConfigsAsset>("Global/GlobalConfigs"));
    const PawnDescriptor& descriptor = *m_match.m_tables.ResolveWeaponClass(WeaponClass::SwordAndShield);
    m_skater = world.Instantiate(descriptor.m_PawnTemplate)->Add<ProtoNetworkComponent>();
    m_skater->InitializePawn(m_match, {}, descriptor, std::make_unique<NaiveReplicaMovementSystemHandler>());
    m_skater->GiveControl(true);
    m_listenersBefore = EventBase::CountAll();
    m_skater->SetBrain(std::make_unique<BrainProtoClient>(*m_skater->PawnProto()));
  }
  ~BrainClientTest() override { m_loop.Teardown(); }

  void Frame(float seconds = 1.0f / 60) {
    m_match.m_clock.Advance(seconds);
    m_input->Update(m_match.m_clock.Now());
    m_match.m_world.Frame();
    m_loop.OnUpdate(seconds);
    m_loop.OnLateUpdate(seconds);
  }
  /// The player does this from the next frame on.
  void Play(std::string_view script) { m_input->AddSource(m_scripts.emplace_back(script)); }
  /// The finger on the right side of the screen; none at 0.
  void Drag(Vec2 finger, float seconds = 1.0f / 60) {
    m_input->WriteControl(Element::Control2, finger.x);
    m_input->WriteControl(Element::Control3, finger.y);
    Frame(seconds);
  }
  const ControlInputClass& Command() const { return m_skater->PawnProto()->m_ControlInput; }
  CameraSystem& Eyes() const {
    return *CameraDirector::Instance->GetCameraByType(MainCameraType::InGame)->GetNode().Find<CameraSystem>();
  }
  float Yaw() const { return ComputeCorrectedAngle(Eyes().m_CamTarget.m_rotation.ToEuler().y); }

  std::optional<Content> m_content;
  Device m_device;
  std::optional<Input> m_input;
  std::deque<InputScript> m_scripts;
  ZanterBehaviourManager m_loop;
  SimulationFixture m_match;
  Ref<ProtoNetworkComponent> m_skater;
  size_t m_listenersBefore = 0;
  bool m_isTargetClose = false;
};

TEST_F(BrainClientTest, TheStickCountsAsSeenByThePlayer) {
  Play("0 W down");
  Frame();
  EXPECT_EQ(Command().m_RawInput, (Vec2{0, 1}));
  EXPECT_NEAR(Command().m_MoveInput.y, 1, 0.01f);

  // A quarter of the screen to the right turns by as much as the content says, at any frame rate.
  Drag({0.5f, 0.5f});
  const float before = Yaw();
  Drag({0.6f, 0.5f}, 0.1f);
  Drag({0.75f, 0.5f}, 0.01f);
  EXPECT_NEAR(Yaw() - before, 45, 0.5f);
  Drag({});
  Drag({0.1f, 0.1f});  // a new finger turns nothing by coming
  EXPECT_NEAR(Yaw() - before, 45, 0.5f);
  EXPECT_NEAR(Command().m_MoveInput.x, Sin(Yaw() * RadiansPerDegree), 0.05f);

  // Time may stand still under the finger.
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
  }
  m_skater->OnCommandTick(m_match.m_time);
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
  m_skater->OnCommandTick(m_match.m_time);
  Play("0 PadLeftTrigger 0.5\n0 PadRightX 1");
  const float before = Yaw();
  Frame(0.5f);
  EXPECT_TRUE(has(ButtonType::Block));
  EXPECT_FALSE(has(ButtonType::Sprint));  // one press, one sprint
  EXPECT_NEAR(Yaw() - before, 50, 0.5f);
}

/// A target to the right pulls the view only when the player does something.
TEST_F(BrainClientTest, AimAssistHelpsWhoTurnsTowardsTheTarget) {
  const struct {
    const char* m_does;
    bool m_isClose, m_isPulled;
  } cases[] = {
      {"0 PadRightX 0.1", false, true}, {"0 PadRightX -0.1", false, false}, {"0 PadRightX -0.1", true, true},
      {"0 PadLeftY 1", false, false},   {"0 PadLeftY 1", true, true},       {"0 PadA tap", true, false},
  };
  static_cast<BrainBase*>(m_skater->Brain())
      ->RegisterService(std::make_unique<Aim>(m_isTargetClose), BrainBase::ServiceStatus::Active);
  for (const auto& test : cases) {
    Play("0 PadRightX 0\n0 PadLeftY 0");
    Frame();
    Play(test.m_does);
    m_isTargetClose = test.m_isClose;
    const float before = Yaw();
    Frame();
    EXPECT_EQ(Yaw() - before > 0.5f, test.m_isPulled) << test.m_does << test.m_isClose;
  }
}

TEST_F(BrainClientTest, LeavesNothingBehind) {
  EXPECT_TRUE(Eyes().IsInitialized());
  EXPECT_GT(EventBase::CountAll(), m_listenersBefore);
  m_skater->SetBrain(nullptr);
  EXPECT_FALSE(Eyes().IsInitialized());
  EXPECT_EQ(EventBase::CountAll(), m_listenersBefore);
  Frame();
}

TEST_F(BrainClientTest, CamerasTakeOverSoftly) {
  for (int frame = 0; frame < 60; ++frame) Frame();
  const Node& camera = Eyes().GetNode();
  const Node& body = *m_skater->PawnProto()->Blackboard().CurrentProtoVisual();
  EXPECT_NEAR(camera.Position().y - body.Position().y, 1.65f, 0.15f);  // in its eyes
  EXPECT_LT(Angle(camera.Forward(), body.Forward()), 8);               // it sways with its head

  Eyes().SetCameraType(CameraSystem::CameraType::Regular, 0.5f, true);
  Frame();
  EXPECT_LT(Distance(camera.Position(), body.Position()), 2);
  for (int frame = 0; frame < 60; ++frame) Frame();
  EXPECT_NEAR(Distance(camera.Position(), Eyes().m_CamTarget.m_position), 5, 0.01f);
  EXPECT_LT(Dot(camera.Position() - body.Position(), body.Forward()), -4);  // from behind
}

TEST_F(BrainClientTest, AHitTurnsTheViewToWhereItCameFrom) {
  for (int frame = 0; frame < 60; ++frame) Frame();
  PawnContext& context = m_skater->PawnProto()->Context();
  context.m_IsFollowingHitDirection = true;
  context.m_FollowingHitDirectionSpeed = 1;
  context.m_HitDirection = {-10, 0, 0};
  const float before = Yaw();
  Frame();
  EXPECT_LT(Abs(Yaw() - before), 10);  // it begins softly
  for (int frame = 0; frame < 60; ++frame) Frame();
  EXPECT_NEAR(Yaw(), 90, 8);
  context.m_IsFollowingHitDirection = false;
  context.m_IsCameraControlDisabled = true;
  Drag({0.2f, 0.5f});
  Drag({0.8f, 0.5f});
  EXPECT_NEAR(Yaw(), 90, 8);
}

}  // namespace
