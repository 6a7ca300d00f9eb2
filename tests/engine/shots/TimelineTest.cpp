#include "engine/animation/AnimationClip.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/shots/TimelineClips.h"
#include "engine/shots/VirtualCamera.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

#include <functional>

using namespace Engine;

namespace TimelineTests {

/// Adds "a+" to the trace when it starts, and "a-" when it ends.
struct TracedClip : TimelineClip {
  struct Behaviour : Playable {
    explicit Behaviour(const TracedClip& clip) : m_clip(clip) {}
    void OnPlay() override {
      *m_clip.m_trace += m_clip.m_name + "+ ";
      if (m_clip.m_onPlay) m_clip.m_onPlay();
    }
    void OnPause() override { *m_clip.m_trace += m_clip.m_name + "- "; }
    const TracedClip& m_clip;
  };
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const override {
    return std::make_unique<Behaviour>(*this);
  }
  std::string m_name;
  std::string* m_trace = nullptr;
  std::function<void()> m_onPlay;
};

struct Bell : Component {
  void Ring() { ++m_rings; }
  int m_rings = 0;
  static void Describe(Schema<Bell>& s) { s.Calls<&Bell::Ring>(); }
};

struct TimelineTest : testing::Test {
  TimelineTest() {
    g_types.Add<Bell>();
    m_timeline.m_tracks.push_back(std::make_unique<TimelineTrack>());
    m_player = m_world.Create("Player")->Add<TimelinePlayer>();
    m_player->m_timeline = &m_timeline;
    m_player->m_stopped.Add(Bind(this, [this] { m_trace += "stopped "; }));
    m_world.Frame();
  }
  ~TimelineTest() override { m_world.Quit(); }

  template <class Clip> Clip& Add(float start, float duration) {
    auto& clip = static_cast<Clip&>(*m_timeline.m_tracks[0]->m_clips.emplace_back(std::make_unique<Clip>()));
    clip.m_start = start;
    clip.m_duration = duration;
    return clip;
  }
  TracedClip& Trace(std::string name, float start, float duration) {
    TracedClip& clip = Add<TracedClip>(start, duration);
    clip.m_name = std::move(name);
    clip.m_trace = &m_trace;
    return clip;
  }
  void Run(double seconds, int frames = 50) {
    for (int i = 0; i < std::lround(seconds * frames); ++i) {
      m_clock.Advance(1.0 / frames);
      m_world.Frame();
    }
  }
  Ref<VirtualCamera> AddShot(Vec3 position, int priority, const Ref<Node>& parent = {}) {
    const Ref<VirtualCamera> camera = m_world.Create("Shot", {parent, Pose{position}})->Add<VirtualCamera>();
    camera->m_priority = priority;
    return camera;
  }
  Ref<CameraBrain> AddBrain() {
    const Ref<Node> node = m_world.Create("Camera");
    node->Add<Camera>();
    return node->Add<CameraBrain>();
  }

  std::string m_trace;
  Timeline m_timeline;
  SteppedClock m_clock;
  World m_world{m_clock};
  Ref<TimelinePlayer> m_player;
};

TEST_F(TimelineTest, EveryClipPlaysOnceAtAnyFrameRate) {
  Trace("a", 0, 1);
  Trace("short", 1.05f, 0.03f);
  Trace("b", 1.5f, 0.5f);
  for (const int frames : {5, 144}) {
    m_trace = "";
    m_player->Play();
    Run(3, frames);
    EXPECT_EQ(m_trace, "a+ a- short+ short- b+ b- stopped ") << frames;
  }
}

TEST_F(TimelineTest, JumpsSkipTheClipsInBetween) {
  AnimationClip slide;
  slide.m_bones = {{.m_bone = "Gate", .m_positions = {{0, 0, 0, 0}, {4, 8, 0, 0}}}};
  slide.m_calls = {{.m_time = 1, .m_call = "Ring"}, {.m_time = 3.5f, .m_call = "Ring"}};
  const Ref<Node> house = m_world.Create("House");
  const Node* gate = house->AddChild("Gate");
  const Bell* bell = house->Add<Bell>();
  m_player->SetBinding("", house);
  Add<MotionClip>(0, 4).m_clip = &slide;
  Trace("a", 0, 1);
  Trace("skipped", 1, 1);
  Trace("b", 2, 2);

  m_player->Play();
  Run(0.5);
  m_player->SetTime(3);
  m_player->Evaluate();
  EXPECT_EQ(m_trace, "a+ a- b+ ");
  EXPECT_FLOAT_EQ(gate->Position().x, 6);
  Run(2);
  EXPECT_FLOAT_EQ(gate->Position().x, 8);
  EXPECT_EQ(bell->m_rings, 1);
}

TEST_F(TimelineTest, AClipMayStopJumpOrDestroyItsOwnTimeline) {
  Trace("long", 0, 3);
  TracedClip& clip = Trace("own", 1, 1);
  Trace("beside", 1, 1);
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { m_player->Stop(); }, "long+ own+ long- own- stopped "},
      {[&] { m_player->SetTime(2.5); }, "long+ own+ own- long- stopped "},
      {[&] { DestroyNow(m_player->GetNode()); }, "long+ own+ long- own- stopped "},
  };
  for (const auto& [action, trace] : cases) {
    m_trace = "";
    clip.m_onPlay = action;
    m_player->Play();
    Run(4);
    EXPECT_EQ(m_trace, trace);
  }
}

TEST_F(TimelineTest, ListenersCanRestartAndLoopsNeverStop) {
  Trace("a", 0, 1);
  m_player->m_stopped.Add(Bind(this, [this] {
    if (!std::exchange(m_player->m_loops, true)) m_player->Play();
  }));
  m_player->Play();
  Run(2.5);
  EXPECT_EQ(m_trace, "a+ a- stopped a+ a- a+ ");
  EXPECT_NEAR(m_player->Time(), 0.5, 0.03);
}

TEST_F(TimelineTest, CameraBrainBlendsByPriorityUnlessAShotClipOverridesIt) {
  const Ref<CameraBrain> brain = AddBrain();
  const auto x = [&] { return brain->GetNode().Position().x; };
  AddShot({10, 0, 0}, 11);
  const Ref<VirtualCamera> other = AddShot({20, 0, 0}, 10);
  Run(0.02);
  EXPECT_EQ(x(), 10);
  brain->m_blend = 1;
  other->m_priority = 12;
  Run(0.5);
  EXPECT_NEAR(x(), 15, 0.01);

  m_player->SetBinding("", &brain->GetNode());
  m_player->SetBinding("wide", &AddShot({-5, 0, 0}, 0)->GetNode());
  Add<ShotClip>(0, 1).m_camera = "wide";
  m_player->Play();
  Run(0.02);
  EXPECT_EQ(x(), -5);
  Run(2.1);
  EXPECT_EQ(x(), 20);
}

TEST_F(TimelineTest, ClearShotCutsToAnUnobstructedCamera) {
  const Ref<CameraBrain> brain = AddBrain();
  ClearShot* group = m_world.Create("Group")->Add<ClearShot>();
  group->m_lookAt = m_world.Create("Target");
  AddShot({10, 0, 0}, 99, &group->GetNode());
  AddShot({0, 0, 10}, 1, &group->GetNode());
  Run(0.2);
  EXPECT_EQ(brain->GetNode().Forward(), -Vec3::Right);
  m_world.Create("Wall", {.m_pose = Pose{{5, 0, 0}}})->Add<BoxCollider>();
  Run(0.5);
  EXPECT_EQ(brain->GetNode().Position().x, 10);  // another cut isn't allowed yet
  Run(0.5);
  EXPECT_EQ(brain->GetNode().Position().z, 10);
}

}  // namespace TimelineTests
