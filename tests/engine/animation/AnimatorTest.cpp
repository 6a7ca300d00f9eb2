#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Constraints.h"
#include "engine/content/Content.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace Engine;

namespace AnimatorTests {

class Voice : public Component {
public:
  std::string m_said;
  void Say(float loudness, std::string_view text) {
    m_said += Format("{0}{1} ", text, loudness);
    m_weight = GetNode().Parent()->Find<Animator>()->Calling().m_weight;
  }
  void Breathe() { m_said += "."; }
  float m_weight = 0;
  static void Describe(Schema<Voice>& s) { s.Calls<&Voice::Say, &Voice::Breathe>(); }
};

struct Panel : Component {
  float m_width = 5;
  int m_count = 7;
  bool m_isOpen = false;
  Colour m_tint;
  Vec3 m_offset{1, 2, 3};
  static void Describe(Schema<Panel>& s) {
    s.Fields<&Panel::m_width, &Panel::m_count, &Panel::m_isOpen, &Panel::m_tint, &Panel::m_offset>();
  }
};

constexpr auto Graph = R"({ "type": "AnimationGraph",
  "parameters": [ { "name": "attack", "kind": "Integer" }, { "name": "hit", "kind": "Trigger" },
                  { "name": "ready", "kind": "Bool", "value": 1 }, { "name": "speed" },
                  { "name": "agrees", "kind": "Bool" } ],
  "layers": [
    { "name": "Body", "start": "Idle",
      "states": {
        "Idle":  { "clip": "Idle", "loops": true, "to": [ { "state": "Swing", "if": "attack >= 2 and ready", "fade": 0.1 } ] },
        "Swing": { "clip": "Swing", "to": [ { "state": "Pause", "exitTime": 1 } ] },
        "Pause": { "clip": "Moment", "to": [ { "state": "Idle", "exitTime": 1, "if": "not attack", "fade": 0.05 } ] },
        "Hit":   { "clip": "Moment", "to": [ { "state": "Idle", "exitTime": 1, "fade": 0.25 } ] },
        "Move":  { "x": "speed", "loops": true,
                   "blend": [ { "clip": "Idle", "position": [0, 0] }, { "clip": "Swing", "position": [2, 0] } ] } },
      "fromAny": [ { "state": "Hit", "if": "hit" } ] },
    { "name": "Head", "start": "None", "states": { "None": {}, "Nod": { "clip": "Nod" } },
      "fromAny": [ { "state": "Nod", "if": "agrees" } ] } ] })";

/// A body with a head above it. The clip Idle keeps the body at x = 0, Swing at x = 1, and Nod rotates the head.
struct AnimatorTest : testing::Test {
  AnimatorTest() {
    AddContentTypes(g_types);
    AddAnimationTypes(g_types);
    g_types.Module("AnimatorTests").Add<Voice, Panel>();
    Write("Idle",
          R"({ "type": "AnimationClip", "length": 0.4, "bones": [ { "bone": "Body", "positions": [[0, 0, 1, 0]] } ],
                       "calls": [ { "time": 0.2, "call": "Mouth:Breathe" } ] })");
    Write("Swing",
          R"({ "type": "AnimationClip", "length": 0.6, "bones": [ { "bone": "Body", "positions": [[0, 1, 1, 0]] } ],
                        "calls": [ { "time": 0.6, "call": "Mouth:Voice:Say", "number": 3, "text": "end" },
                                   { "time": 0, "call": "Mouth:Say", "number": 1, "text": "begin" } ] })");
    Write("Moment", R"({ "type": "AnimationClip", "calls": [ { "call": "Mouth:Say", "number": 2, "text": "now" } ] })");
    Write("Nod", R"({ "type": "AnimationClip", "length": 1,
                      "bones": [ { "bone": "Head", "rotations": [[0, 0, 0, 0], [1, 90, 0, 0]] } ] })");
    Write("Graph", Graph);
    m_node = m_world.Create("Skater");
    m_body = m_node->AddChild("Hips")->AddChild("Body");
    m_head = m_body->AddChild("Head");
    m_head->SetLocalPosition({0, 0.5f, 0});
    m_voice = m_node->AddChild("Mouth")->Add<Voice>();
    m_animator = m_node->Add<Animator>();
    m_animator->m_entered.Add(Bind(this, [this](const AnimationState& state) { m_states += Name(state) + "+ "; }));
    m_animator->m_left.Add(Bind(this, [this](const AnimationState& state) { m_states += Name(state) + "- "; }));
    m_animator->SetGraph(m_content.Load<AnimationGraph>("Graph"));
    m_world.Frame();
  }
  ~AnimatorTest() override { std::filesystem::remove_all(m_folder); }

  void Write(const std::string& path, std::string_view text) {
    std::filesystem::create_directories(m_folder);
    std::ofstream(m_folder / (path + ".json")) << text;
  }
  static std::string Name(const AnimationState& state) {
    for (const char* name : {"Idle", "Swing", "Pause", "Hit", "Move", "None", "Nod"}) {
      if (state.m_id == NameId(name)) return name;
    }
    return "?";
  }
  void Run(double seconds, int frames = 60) {
    for (int i = 0; i < std::lround(seconds * frames); ++i) {
      m_clock.Advance(1.0 / frames);
      m_world.Frame();
    }
  }

  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() /
      ("animator-" + std::to_string(getpid()) + "-" + testing::UnitTest::GetInstance()->current_test_info()->name());
  SteppedClock m_clock;
  Content m_content{m_folder, Content::Mode::Strict};
  World m_world{m_clock};
  Ref<Node> m_node;
  Node *m_body, *m_head;
  Voice* m_voice;
  Animator* m_animator;
  std::string m_states;
};

TEST_F(AnimatorTest, StatesAndCallsAreTheSameAtAnyFrameRate) {
  for (const int frames : {6, 30, 144}) {
    SCOPED_TRACE(frames);
    m_animator->SetGraph(m_animator->Graph());
    m_states = m_voice->m_said = "";
    Run(1, frames);
    m_animator->Set("attack", 1);
    Run(0.5, frames);
    m_animator->Set("attack", 2);
    Run(1, frames);
    m_animator->Set("attack", 0);
    Run(0.5, frames);
    m_animator->Set("hit", 1);
    Run(0.5, frames);
    EXPECT_EQ(m_states, "Idle+ None+ Swing+ Idle- Swing- Pause+ Idle+ Pause- Idle- Hit+ Idle+ Hit- ");
    EXPECT_EQ(m_voice->m_said, "....begin1 end3 now2 .now2 .");
    EXPECT_EQ(m_animator->Get("hit"), 0);
    const AnimationState now = m_animator->Now();
    EXPECT_EQ(Name(now), "Idle");
    EXPECT_TRUE(now.m_loops);
    EXPECT_FLOAT_EQ(now.m_length, 0.4f);
    EXPECT_NEAR(now.m_time, 1.25f, 1e-4f);
  }
}

TEST_F(AnimatorTest, TransitionsFromAnyStateRestartOnlyByTriggers) {
  m_states = "";
  m_animator->Set("agrees", 1);
  Run(0.5);
  m_animator->Set("hit", 1);
  Run(0.1);
  m_animator->Set("hit", 1);
  Run(0.1);
  EXPECT_EQ(m_states, "None- Nod+ Idle- Hit+ Idle+ ");
  Run(0.1);
  EXPECT_EQ(m_states, "None- Nod+ Idle- Hit+ Idle+ Hit- Idle- Hit+ Idle+ ") << "it lasts until the fade is over";
  EXPECT_NEAR(m_animator->Now(1).m_time, 0.8f, 1e-4f);
}

TEST_F(AnimatorTest, StatesCrossFadeAndLaterLayersOverrideEarlierOnes) {
  EXPECT_EQ(m_body->LocalPose().m_position, (Vec3{0, 1, 0}));
  m_animator->Play("Swing", 0.5f);
  m_animator->Play("Nod");
  Run(0.25);
  EXPECT_EQ(Name(m_animator->Now()) + Name(*m_animator->Next()), "IdleSwing");
  EXPECT_NEAR(m_body->LocalPose().m_position.x, 0.5f, 1e-4f);
  EXPECT_EQ(m_head->LocalPose().m_position, (Vec3{0, 0.5f, 0})) << "of which no clip speaks";
  EXPECT_NEAR(Angle(m_head->LocalPose().m_rotation, Quat::Identity), 22.5f, 0.1f);
  m_animator->SetLayerWeight(1, 0.5f);
  Run(0.25);
  EXPECT_FALSE(m_animator->Next());
  EXPECT_NEAR(Angle(m_head->LocalPose().m_rotation, Quat::Identity), 22.5f, 0.1f);
  m_animator->Play("None", 0, 0, 1);
  Run(0.1);
  EXPECT_EQ(m_head->LocalPose().m_rotation, Quat::Identity) << "a state without clips shows nothing";
}

TEST_F(AnimatorTest, DisabledAnimatorsKeepTheirState) {
  m_animator->Play("Swing", 0, 0.25f);
  m_animator->m_speed = 0;
  m_voice->m_said = "";
  Run(1);
  EXPECT_EQ(m_animator->Now().m_time, 0.25f);
  m_animator->m_speed = 1;
  m_animator->SetEnabled(false);
  Run(1);
  EXPECT_EQ(m_animator->Now().m_time, 0.25f);
  EXPECT_EQ(m_voice->m_said, "");
  m_animator->Step(0.15f);
  EXPECT_FLOAT_EQ(m_animator->Now().m_time, 0.5f);
  m_animator->Rebind();
  // Rotated outside of the animation, as the game bends a spine in the late frame.
  m_body->SetLocalRotation(Quat::FromEuler(0, 90, 0));
  m_animator->SetEnabled(true);
  EXPECT_EQ(m_body->LocalPose().m_rotation, Quat::FromEuler(0, 90, 0));
  Run(0.1);
  EXPECT_EQ(m_body->LocalPose().m_rotation, Quat::Identity);
}

TEST_F(AnimatorTest, StatesBlendByParameters) {
  m_animator->Play("Move");
  m_animator->Set("speed", 0.5f);
  Run(0.45);  // the length is between those of the two clips
  EXPECT_NEAR(m_body->LocalPose().m_position.x, 0.25f, 1e-4f);
  EXPECT_NEAR(m_animator->Now().m_length, 0.45f, 1e-4f);
  EXPECT_NEAR(m_voice->m_weight, 0.25f, 1e-4f);

  AnimationGraph::State plane;
  plane.m_blend = {{{}, {0, 0}}, {{}, {1, 0}}, {{}, {-1, 0}}, {{}, {0, 1}}};
  plane.m_byX = 0;
  plane.m_byY = 1;
  const std::pair<Vec2, std::vector<float>> cases[] = {
      {{0, 0}, {1, 0, 0, 0}},
      {{-0.25f, 0}, {0.75f, 0, 0.25f, 0}},
      {{0, 5}, {0, 0, 0, 1}},
      {{0.5f, 0.5f}, {1 / 3.0f, 1 / 3.0f, 0, 1 / 3.0f}},
  };
  for (const auto& [position, expected] : cases) {
    std::vector<float> weights;
    plane.UpdateWeights({position.x, position.y}, weights);
    EXPECT_THAT(weights, testing::Pointwise(testing::FloatNear(1e-5f), expected)) << position.x << " " << position.y;
  }
}

TEST_F(AnimatorTest, FieldsOfAllTypesAreAnimated) {
  Write("Open", R"({ "type": "AnimationClip", "length": 1, "fields": [
    { "field": "Title:Panel.width", "numbers": [[0, 0], [1, 8]] },
    { "field": "Title:Panel.count", "numbers": [[0, 0], [1, 10]] },
    { "field": "Title:Panel.isOpen", "numbers": [[0, 0], [0.5, 1], [1, 0]] },
    { "field": "Title:Panel.offset.y", "numbers": [[0, 0], [1, 4]] },
    { "field": "Title:Panel.tint", "colours": [ { "colour": "#FF000000" }, { "time": 1, "colour": "#0000FFFF" } ] } ] })");
  Write("Panels", R"({ "type": "AnimationGraph", "layers": [ { "name": "All", "states": {
    "Closed": {}, "Open": { "clip": "Open" } } } ] })");
  Panel* panel = m_node->AddChild("Page")->AddChild("Title")->Add<Panel>();
  m_animator->SetGraph(m_content.Load<AnimationGraph>("Panels"));
  const auto look = [&] {
    return Format("{0} {1} {2} {3} {4}", panel->m_width, panel->m_count, panel->m_isOpen, panel->m_tint.ToText(),
                  panel->m_offset.y);
  };
  const std::string rest = look();
  m_animator->Play("Open");
  m_animator->Step(0.25f);
  EXPECT_EQ(look(), "2 2 False #BF004040 1");
  m_animator->Step(0.25f);
  EXPECT_TRUE(panel->m_isOpen);
  EXPECT_EQ(panel->m_offset, (Vec3{1, 2, 3}));
  m_animator->Play("Closed");
  m_animator->Step(0);
  EXPECT_EQ(look(), rest);
}

TEST_F(AnimatorTest, InverseKinematicsMovesLimbsToTheirGoals) {
  Write("Still", R"({ "type": "AnimationGraph" })");
  Write("Man", R"({ "components": [ { "type": "Animator", "graph": "Still",
                                      "body": { "LeftHand": "Hand", "RightFoot": "Foot" } } ],
    "children": [
      { "name": "Arm", "position": [0, 1, 0], "children": [ { "name": "ForeArm", "position": [0, -0.5, 0], "children": [
        { "name": "Hand", "position": [0, -0.5, 0] } ] } ] },
      { "name": "Leg", "position": [0, 1, 0], "children": [ { "name": "Shin", "position": [0, -0.5, 0], "children": [
        { "name": "Foot", "position": [0, -0.5, 0] } ] } ] } ] })");
  const struct {
    Vec3 goal;
    float weight;
    Vec3 reached;
  } cases[] = {
      {{0, 1, 0.5f}, 1, {0, 1, 0.5f}}, {{0.3f, 0.6f, -0.2f}, 1, {0.3f, 0.6f, -0.2f}},
      {{0, 1, 9}, 1, {0, 1, 1}},       {{0, 0.8f, 0}, 0.5f, {0, 0.4f, 0}},
      {{0, 0.4f, 0}, 0, {0, 0, 0}},
  };
  for (const auto& [goal, weight, reached] : cases) {
    const Ref<Node> man = m_world.Instantiate(m_content.Load<Node>("Man"));
    const Ref<Animator> animator = man->Find<Animator>();
    const Quat turn = Quat::FromEuler(0, 90, 0);
    for (const BodyPart limb : {BodyPart::LeftHand, BodyPart::RightFoot}) {
      animator->SetGoal(limb, {.m_position = goal, .m_weight = weight, .m_rotation = turn, .m_rotationWeight = 1});
    }
    animator->Step(0);
    for (const BodyPart limb : {BodyPart::LeftHand, BodyPart::RightFoot}) {
      const Pose end = animator->Find(limb)->WorldPose();
      EXPECT_LT(Distance(end.m_position, reached), 1e-3f) << goal.x << " " << goal.y << " " << goal.z;
      EXPECT_EQ(end.m_rotation, turn);
    }
    if (goal == Vec3{0, 0.8f, 0}) {
      EXPECT_LT(man->Child("Arm/ForeArm")->Position().z, -0.1f) << "an elbow goes back";
      EXPECT_GT(man->Child("Leg/Shin")->Position().z, 0.1f) << "a knee goes forward";
    }
  }
}

TEST_F(AnimatorTest, ConstraintsRunAfterAnimations) {
  const auto follow = [&](Constraint* constraint) {
    constraint->m_sources = {{m_body, 1}, {m_head, 3}, {nullptr, 5}};
    return &constraint->GetNode();
  };
  const Node* middle = follow(m_node->AddChild("Middle")->Add<PositionConstraint>());
  const Node* turned = follow(m_node->AddChild("Turned")->Add<RotationConstraint>());
  AimConstraint* aim = m_node->AddChild("Aim")->Add<AimConstraint>();
  aim->m_axis = Vec3::Up;
  aim->m_sources = {{m_body, 1}};
  m_animator->Play("Swing");
  m_animator->Play("Nod");
  Run(0.5);
  EXPECT_EQ(middle->Position(), (Vec3{1, 1.375f, 0}));
  EXPECT_NEAR(Angle(turned->Rotation(), Quat::Identity), 45 * 0.75f, 0.1f);
  EXPECT_LT(Angle(aim->GetNode().Up(), Vec3{1, 1, 0}), 0.1f);
}

TEST(AnimationClipTest, SmoothCurvesPassThroughTheKeysAndLoopsAreContinuous) {
  using Interpolation = AnimationClip::Interpolation;
  const struct {
    Interpolation interpolation;
    float speedAtBegin, speedAtEnd;
  } cases[] = {{Interpolation::Linear, 4, 2}, {Interpolation::Smooth, 0, 0}, {Interpolation::Loop, 3, 3}};
  for (const auto& [interpolation, speedAtBegin, speedAtEnd] : cases) {
    AnimationClip clip;
    clip.m_interpolation = interpolation;
    clip.m_bones.resize(1);
    clip.m_bones[0].m_positions = {{0, 0, 0, 0}, {0.5f, 2, 0, 0}, {1.5f, -1, 0, 0}, {2, 0, 0, 0}};
    clip.WhenLoaded();
    const auto at = [&](float time) {
      Pose pose;
      clip.m_bones[0].Apply(time, pose);
      return pose.m_position.x;
    };
    EXPECT_NEAR(at(0.5f), 2, 1e-5f);
    EXPECT_NEAR(at(1.5f), -1, 1e-5f);
    EXPECT_EQ(at(-1), 0);
    EXPECT_EQ(at(9), 0);
    EXPECT_NEAR(at(0.01f) / 0.01f, speedAtBegin, 1);
    EXPECT_NEAR(-at(1.99f) / 0.01f, speedAtEnd, 1);
  }
}

}  // namespace AnimatorTests
