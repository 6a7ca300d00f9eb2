#include "base/core/ZanterBehaviourManager.h"
#include "client/game/match/pawns/ProtoBodies.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/pawn/animation/AnimationEventCommandPreset.h"
#include "client/game/pawn/animation/AnimationEventHandler.h"
#include "client/game/pawn/animation/AnimationUtils.h"
#include "client/game/pawn/animation/SwipeAttackPrecisionHandler.h"
#include "client/game/pawn/animation/SwipePadGeometry.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/FindBelow.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/AbilityPoolSettings.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "tests/common/GameContent.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

/// One of the game's characters. The tests request actions through its default animation phase, in place of abilities.
class AnimationTest : public testing::Test {
protected:
  using Mode = PlayableAction::POVPlayMode;

  AnimationTest() { m_loop.Initialize(); }
  ~AnimationTest() override { m_loop.Teardown(); }

  void Spawn(WeaponClass character = WeaponClass::SwordAndShield) {
    m_match.m_tables = PawnUtils(m_content, m_content.Load<GlobalConfigsAsset>("Global/GlobalConfigs"));
    const PawnDescriptor& descriptor = *m_match.m_tables.ResolveWeaponClass(character);
    m_actions = &descriptor.m_PawnSettings->m_DefaultaAnimationPhaseData.m_PlayableActions;
    m_actions->reserve(8);  // the controllers keep pointers to the elements
    m_skater = m_match.m_world.Instantiate(descriptor.m_PawnTemplate)->Add<ProtoNetworkComponent>();
    m_skater->InitializePawn(m_match, {}, descriptor, std::make_unique<NaiveReplicaMovementSystemHandler>());
  }
  PlayableAction& Request(const char* parameter, float value = 1) {
    return m_actions->emplace_back(PlayableAction{.m_Layer = 1, .m_Parameters = {{parameter, value}}});
  }
  void InitializeAbilities() {
    const PawnSettings* const pawns[] = {&Pawn().Settings()};
    m_match.m_abilities.InitializePools(m_match.m_tables.m_GlobalConfigs->m_AbilityStatePoolSettings.Get(), pawns);
  }
  void Start(const char* ability) {
    Pawn().AbilitySystem().PushAbilityRequest(ClientAbilityStatus::ServerInitiated, AbilityRequestType::Start,
                                              m_content.Load<BaseAbilityData>(ability).Get());
    m_match.Run(Pawn(), 1);
  }
  static void Withdraw(PlayableAction& action) { action.m_Priority = ControllerPriority::Count; }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.01f) {
      m_match.m_clock.Advance(0.01);
      m_loop.OnUpdate(0.01f);
      m_match.m_world.Frame();
      m_loop.OnLateUpdate(0.01f);
    }
  }
  PawnProto& Pawn() const { return *m_skater->PawnProto(); }
  const ProtoVisual& Visual() const { return Pawn().ProtoBB().CurrentVisual(); }
  Node& Bone(const char* name) const { return *FindBelow(*Visual().m_Root, name); }
  bool Plays(NameId state) const { return Visual().m_AnimController->Now(1).m_id == state; }

  GameContent m_content;
  ZanterBehaviourManager m_loop;
  SimulationFixture m_match;
  Ref<ProtoNetworkComponent> m_skater;
  std::vector<PlayableAction>* m_actions = nullptr;
};

// Requests

TEST_F(AnimationTest, OnlyAOneShotContinuesWhenItIsNoLongerRequested) {
  Spawn();
  const struct {
    const char *m_parameter, *m_state;
    bool m_noTimeExtension, m_playsOn;
  } cases[] = {{"Attack", "Attack1", false, true}, {"Attack", "Attack1", true, false}, {"Stun", "Stun1", false, false}};
  for (const auto& [parameter, state, noTimeExtension, playsOn] : cases) {
    PlayableAction& action = Request(parameter);
    action.m_NoTimeExtension = noTimeExtension;
    Run(0.25f);
    EXPECT_TRUE(Plays(state));
    Withdraw(action);
    Run(0.2f);
    EXPECT_EQ(Plays(state), playsOn) << state;
    Run(0.3f);
    EXPECT_TRUE(Plays("None")) << state;
  }
}

TEST_F(AnimationTest, ASecondHitRestartsItsClipAndAnAttackReplacesAFlinch) {
  Spawn();
  InitializeAbilities();
  for (int i = 0; i < 2; ++i) {
    Run(0.3f);
    Start("Abilities/hitlight");
  }
  Run(0.03f);
  EXPECT_TRUE(Plays("Hit1"));
  EXPECT_LT(Visual().m_AnimController->Now(1).m_time, 0.2f);

  m_match.Run(Pawn(), 20);  // until attacks are possible again
  Start("Abilities/hitprojectile");
  Start("Abilities/sword1");
  Run(0.2f);
  EXPECT_TRUE(Plays("Attack1"));
  DestroyNow(m_skater->GetNode());  // before the pools, to which it returns its abilities
}

TEST_F(AnimationTest, AnAbilityThatOnlyAnimatesTheOtherBodyDoesNotHideTheNextOne) {
  Spawn();
  InitializeAbilities();
  m_skater->GiveControl(true);
  Start("Abilities/respawn");
  Start("Abilities/hitprojectile");
  Run(0.1f);
  EXPECT_TRUE(Plays("Hit1"));
  DestroyNow(m_skater->GetNode());
}

TEST_F(AnimationTest, OfTwoActionsWithTheSamePriorityTheLaterOnePlays) {
  Spawn();
  Request("Attack");
  Request("Attack", 1.5f);  // halves are rounded to even, so this is Attack2
  const LogCapture log;
  Run(0.1f);
  EXPECT_TRUE(Plays("Attack2"));
  EXPECT_THAT(log.Lines(), HasSubstr("has multiple actions with same priority Primary"));
}

TEST_F(AnimationTest, ActionsMoveToTheOtherBodyIfTheyAreForIt) {
  Spawn();
  m_skater->GiveControl(true);
  Request("Block").m_POVPlayMode = Mode::First;
  Request("Dead").m_POVPlayMode = Mode::Third;
  Run(0.3f);
  EXPECT_TRUE(Plays("Block1"));
  const Ref<Animator> arms = Visual().m_AnimController;
  SwitchVisualForPOV(Pawn(), POV::ThirdPerson);
  Run(0.3f);
  EXPECT_TRUE(Plays("Dead1"));
  EXPECT_EQ(arms->Get("Block"), 0);
}

TEST_F(AnimationTest, AnArchersArrowPointsInTheViewDirectionAndTheStringIsDrawn) {
  Spawn(WeaponClass::Archer);
  const Vec3 view = Vec3{0, 0.5f, 1}.Normalized();
  Pawn().m_ControlInput.m_CameraForward = view;
  Request("Charge").m_OrientSpineToCameraDirection = true;
  Run(0.6f);
  EXPECT_LT(Angle(Bone("RightWeapon").Forward(), view), 7);
  EXPECT_LT(Distance(Bone("Nock").Position(), Bone("RightWeapon").Position()), 0.02f);
  EXPECT_GT(Distance(Bone("Nock").Position(), Bone("LeftWeapon").Position()), 0.45f);
}

// Hands

TEST_F(AnimationTest, TheSecondHandStaysOnTheLongSwordBetweenTwoClips) {
  Spawn(WeaponClass::LongSword);
  Run(0.1f);
  Request("Attack");
  for (int frame = 0; frame < 10; ++frame) {
    Run(0.005f);
    EXPECT_LT(Distance(Bone("LeftAnchor").Position(), Bone("LeftWeapon").Position()), 0.03f) << frame;
  }
}

TEST_F(AnimationTest, TheSwipeAngleIncreasesAroundThePad) {
  Spawn();
  SwipeAttackPrecisionHandler& precision = *SwipeAttackPrecisionHandler::Of(Pawn());
  const std::pair<Vec2, float> cases[] = {{{1, 0}, 270},       {{-1, 0.004f}, 90},  {{0.009f, 1}, 180},
                                          {{0, -1}, 360},      {{0.5f, 0.5f}, 225}, {{0.5f, -0.5f}, 315},
                                          {{-0.5f, -0.5f}, 45}};
  for (const auto& [swipe, angle] : cases) {
    precision.StartAttackPrecision({}, swipe);
    precision.OnUpdate(0, Pawn().Context());
    EXPECT_NEAR(Visual().m_AnimController->Get("SwipeUnitAngle"), angle, 0.01f);
  }
}

TEST_F(AnimationTest, ThePlayersBladeFollowsTheSwipeAndReturns) {
  using enum SwipeAttackPrecisionHandler::AttackPrecsionState;
  Spawn();
  m_skater->GiveControl(true);
  const SwipeAttackPrecisionHandler& precision = *SwipeAttackPrecisionHandler::Of(Pawn());
  const Quat grip = Visual().m_RightAnchor->LocalPose().m_rotation;
  Pawn().Context().m_Input.m_SwipeStartPoint = {0.8f, 0.8f};
  Pawn().Context().m_Input.m_SwipeEndPoint = {-0.8f, -0.8f};
  Request("Attack", 3);
  Run(0.1f);
  EXPECT_EQ(precision.CurrentState(), BlendIn);
  Run(0.18f);
  EXPECT_EQ(precision.CurrentState(), Active);
  const Plane strike = Plane::Through(Visual().m_Spine2Transform->Position(), precision.SwipeAttackDir());
  EXPECT_GT(Abs(strike.m_normal.x * strike.m_normal.y), 0.4f) << "the plane is diagonal";
  EXPECT_NEAR(strike.Distance(Visual().m_RightAnchor->Position()), 0, 0.001f);
  EXPECT_NEAR(Dot(strike.m_normal, Visual().m_RightAnchor->Up()), 0, 0.001f);
  Run(0.6f);
  EXPECT_EQ(precision.CurrentState(), InActive);
  EXPECT_EQ(Visual().m_RightAnchor->LocalPose().m_rotation, grip);
  EXPECT_EQ(Visual().m_RightForeArm->LocalPose().m_position, Vec3(0, -0.28f, 0));
}

TEST(SwipePadGeometryTest, ALineMeetsACircleTwiceOnceOrNever) {
  const auto meet = [](float y) { return SwipePadGeometry::FindLineCircleIntersections({}, 5, {-1, y}, {1, y}); };
  EXPECT_EQ(meet(3).m_First, Vec2(4, 3));
  EXPECT_EQ(meet(3).m_Second, Vec2(-4, 3));
  EXPECT_EQ(meet(5).m_Count, 1);
  EXPECT_EQ(meet(6).m_Count, 0);
}

// Events and commands

TEST_F(AnimationTest, OnlyTheBlendedClipWithTheLargestWeightPlaysItsEffect) {
  struct Player final : IAnimationEventVFXPlayer {
    void Play(const AnimationEventVFXPreset& preset, Animator&) override { m_played.push_back(&preset); }
    std::vector<const AnimationEventVFXPreset*> m_played;
  } player;
  AnimationEventVFXPreset ahead, right;
  for (const auto& [name, preset] : {std::pair{"Hit1Ahead", &ahead}, {"Hit1Right", &right}}) {
    m_content.Load<AnimationClip>(std::string("Animations/Classes/SwordAndShield/") + name)
        ->m_calls.push_back({0.1f, ":OnAnimEventVFX", preset, 1, ""});
  }
  Spawn();
  Visual().m_Root->Find<AnimationEventHandler>()->Setup(nullptr, &player);
  Pawn().Context().m_HitDirection = {2, 0, 1};
  Request("Hit");
  Run(0.3f);
  EXPECT_THAT(player.m_played, testing::ElementsAre(&right));
}

TEST_F(AnimationTest, ACommandHidesTheSwordUntilItIsUndoneAndTenRunAtOnce) {
  Spawn();
  AnimationEventCommandPreset preset;
  preset.m_Commands.emplace_back();
  EventCommandPreset& commands = *preset.GetCommandPreset(&Pawn());
  commands.DoActions();
  EXPECT_FALSE(Visual().m_RightHandItem->IsActive());

  for (int i = 0; i < 9; ++i) EXPECT_TRUE(preset.GetCommandPreset(&Pawn()));
  EXPECT_FALSE(preset.GetCommandPreset(&Pawn()));
  commands.UndoActions();
  EXPECT_TRUE(Visual().m_RightHandItem->IsActive());
  EXPECT_TRUE(preset.GetCommandPreset(&Pawn()));
}

TEST_F(AnimationTest, AnotherBodyTakesOverPoseAndParameters) {
  Spawn();
  Request("Attack");
  Run(0.25f);
  const Ref<Node> twin = m_match.m_world.Adopt(m_content.Build("Templates/Skaters/Body"));
  AnimationUtils::SynchAnimators(*Visual().m_Root, *twin);
  AnimationUtils::SyncHierarchyTransforms(*AnimationUtils::CacheHierarchyTransforms(Visual().m_Root, twin), true);
  EXPECT_EQ(twin->Find<Animator>()->Get("Attack"), 1);
  EXPECT_EQ(FindBelow(*twin, "RightAnchor")->Position(), Bone("RightAnchor").Position());
  EXPECT_FALSE(AnimationUtils::CacheHierarchyTransforms(twin, m_match.m_world.Create("Empty")));
}

}  // namespace
