#include "engine/app/TestApp.h"
#include "engine/particles/Particles.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/Light.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

struct ParticlesTest : testing::Test {
  TestApp m_app;
  ParticlesTest() {
    m_app.GetWorld().AddScene("Scene", std::make_unique<Node>("Scene"));
    m_app.RunFrames(1);
  }

  /// Creates a particle system that plays from the next frame on.
  template <class F> Particles& Make(F fill, const Placement& placement = {}) {
    auto tree = std::make_unique<Node>("Effect");
    auto* particles = tree->Add<Particles>();
    particles->m_seed = 5;
    fill(*particles);
    m_app.GetWorld().Adopt(std::move(tree), placement);
    return *particles;
  }
};

// Each line tests another way in which particles are emitted and move.
TEST_F(ParticlesTest, ResultIsIndependentOfTheFrameRate) {
  using P = Particles;
  const std::pair<const char*, void (*)(P&)> effects[] = {
      {"a fountain",
       [](P& p) {
         p.m_loops = true, p.m_rate = 300, p.m_gravity = 1, p.m_lifetime = {0.3f, 1.7f};
       }},
      {"it ends early",
       [](P& p) {
         p.m_duration = 1.2f, p.m_rate = 77, p.m_lifetime = {1, 3};
       }},
      {"bursts",
       [](P& p) {
         p.m_loops = true, p.m_duration = 0.7f, p.m_bursts = {{0, 20}, {0.33f, 7}};
       }},
      {"too many",
       [](P& p) {
         p.m_loops = true, p.m_rate = 2000, p.m_maxCount = 150, p.m_lifetime = {0.05f, 4};
       }},
      {"a slow ball",
       [](P& p) {
         p.m_shape = P::Shape::Sphere, p.m_radius = 2, p.m_speed = {1, 6}, p.m_spin = {-90, 90};
         p.m_speeds = Curve::Line(0, 1, 1, 0), p.m_widths = Curve::Line(0, 0, 1, 2), p.m_lifetime = {1, 3};
       }},
      {"rain",
       [](P& p) {
         p.m_shape = P::Shape::Box, p.m_size = {9, 0, 9}, p.m_staysInWorld = false;
         p.m_loops = true, p.m_trail = 1;
       }},
  };
  for (const auto& [name, fill] : effects) {
    SCOPED_TRACE(name);
    const Placement placement{.m_pose = Pose{{1, 2, 3}, Quat::FromEuler(-90, 20, 0), {1, 2, 1}}};
    Particles &inFrames = Make(fill, placement), &atOnce = Make(fill, placement);
    m_app.RunFrames(120);
    atOnce.Clear();
    atOnce.Play();
    atOnce.Simulate(2);
    EXPECT_GT(inFrames.Count(), 5);
    EXPECT_EQ(inFrames.Count(), atOnce.Count());
    const Bounds a = inFrames.GetBounds(), b = atOnce.GetBounds();
    EXPECT_LT(Distance(a.m_min, b.m_min) + Distance(a.m_max, b.m_max), 0.01f);
    EXPECT_GT(a.Size().Length(), 1);
    DestroyNow(inFrames.GetNode());
    DestroyNow(atOnce.GetNode());
  }
}

TEST_F(ParticlesTest, PlaysForItsDurationAndEnds) {
  Particles& sparks = Make([](Particles& p) { p.m_playsWhenEnabled = false, p.m_lifetime = {0.5f, 0.5f}; });
  m_app.RunFrames(2);
  EXPECT_FALSE(sparks.IsAlive());
  sparks.Play();
  EXPECT_TRUE(sparks.IsAlive());  // alive although the first particle isn't emitted yet
  const double begin = m_app.GetClock().Now();
  EXPECT_TRUE(m_app.RunUntil([&] { return !sparks.IsAlive(); }, 5));
  EXPECT_NEAR(m_app.GetClock().Now() - begin, 1.45, 0.04);  // the last of ten particles is emitted after 0.95 s
  sparks.Play();
  m_app.RunFrames(30);
  const int flying = sparks.Count();
  sparks.Stop();
  m_app.RunFrames(1);
  EXPECT_EQ(sparks.Count(), flying);
  sparks.Clear();
  EXPECT_EQ(sparks.Count(), 0);
  EXPECT_FALSE(sparks.IsAlive());
}

TEST_F(ParticlesTest, BurstsAreEmittedWithoutADuration) {
  Particles& burst = Make([](Particles& p) { p.m_duration = 0, p.m_rate = 0, p.m_bursts = {{0, 12}}; });
  EXPECT_TRUE(burst.IsAlive());
  m_app.RunFrames(1);
  EXPECT_EQ(burst.Count(), 12);
  m_app.RunFrames(70);
  EXPECT_FALSE(burst.IsAlive());
}

/// A hit flashes for a tenth of a second. The time before it doesn't count.
TEST_F(ParticlesTest, ShortEffectsAreVisibleInLongFrames) {
  Particles& flash = Make([](Particles& p) { p.m_rate = 0, p.m_bursts = {{0, 1}}, p.m_lifetime = {0.1f, 0.1f}; });
  m_app.GetClock().Sleep(0.1);
  m_app.RunFrames(1);
  EXPECT_EQ(flash.Count(), 1);
  m_app.GetClock().Sleep(0.1);
  m_app.RunFrames(1);
  EXPECT_EQ(flash.Count(), 0);
}

TEST_F(ParticlesTest, PausesWithTheGame) {
  Particles& fountain = Make([](Particles& p) { p.m_loops = true; });
  m_app.RunFrames(60);
  m_app.GetWorld().GetTime().SetScale(0);
  m_app.RunFrames(1);
  const Bounds before = fountain.GetBounds();
  m_app.RunFrames(60);
  EXPECT_EQ(fountain.GetBounds().m_max, before.m_max);
  EXPECT_EQ(fountain.GetBounds().m_min, before.m_min);
}

TEST_F(ParticlesTest, EmitsByDistance) {
  Particles& dust = Make([](Particles& p) { p.m_loops = true, p.m_rate = 0, p.m_perMetre = 2, p.m_speed = {}; });
  for (int i = 1; i <= 30; ++i) {
    dust.GetNode().SetPosition({float(i) / 3, 0, 0});
    m_app.RunFrames(1);
  }
  EXPECT_EQ(dust.Count(), 20);
  EXPECT_LT(Distance(dust.GetBounds().Size(), Vec3{9.5f, 0, 0}), 0.4f);  // distributed along the whole way
}

TEST_F(ParticlesTest, FunctionsAffectTheWholeTree) {
  Particles& top = Make([](Particles& p) { p.m_playsWhenEnabled = false; });
  Particles* below = top.GetNode().AddChild("Smoke")->AddChild("Embers")->Add<Particles>();
  below->m_loops = true;
  m_app.RunFrames(60);
  below->Stop();
  EXPECT_TRUE(top.IsAlive());  // the embers are still visible
  m_app.RunFrames(60);
  EXPECT_FALSE(top.IsAlive());
  top.Play();
  EXPECT_TRUE(below->IsAlive());
  top.GetNode().SetActive(false);
  EXPECT_FALSE(top.IsAlive());
}

// Particles outside of the bounds would disappear at the edge of the picture.
TEST_F(ParticlesTest, BoundsContainAllVertices) {
  struct Seen : Particles {
    using Particles::Draw;
  };
  for (const bool staysInWorld : {true, false}) {
    auto tree = std::make_unique<Node>("Sparks");
    Seen* sparks = tree->Add<Seen>();
    sparks->m_loops = true;
    sparks->m_staysInWorld = staysInWorld;
    sparks->m_gravity = 2;
    sparks->m_trail = 0.8f;
    sparks->m_spin = {-300, 300};
    sparks->m_width = {0.1f, 0.6f};
    m_app.GetWorld().Adopt(std::move(tree), {.m_pose = Pose{{7, 0, 0}, Quat::FromEuler(-80, 30, 0), {1, 2, 1}}});
    m_app.RunFrames(60);

    DrawQueue queue;
    queue.Begin(View::From(Pose{{0, 2, -10}}, Mat4::Perspective(60, 1, 0.1f, 300), {100, 100}),
                DrawQueue::Purpose::Picture);
    sparks->Draw(queue);
    EXPECT_EQ(queue.Vertices().size(), size_t(sparks->Count()) * 4 * 7);  // each particle has six pieces of trail
    const Bounds bounds = sparks->GetBounds().Expanded(0.001f);
    for (const DrawQueue::Vertex& vertex : queue.Vertices()) ASSERT_TRUE(bounds.Contains(vertex.m_position));
  }
}

TEST_F(ParticlesTest, LightsFollowParticles) {
  Particles& flare = Make([](Particles& p) {
    p.m_rate = 1, p.m_angle = 0, p.m_colours = {Colour{1, 0, 0}};
    p.GetNode().AddChild("Light")->Add<Light>();
  });
  const Ref<Light> light = flare.GetNode().Find<Light>(In::Children);
  EXPECT_FALSE(light->IsEnabled());
  m_app.RunFrames(61);  // emitted after half a second, with 5 m/s
  EXPECT_TRUE(light->IsEnabled());
  EXPECT_EQ(light->m_colour, (Colour{1, 0, 0}));
  EXPECT_NEAR(light->GetNode().Position().z, 2.5f, 0.2f);
  flare.SetEnabled(false);
  EXPECT_FALSE(light->IsEnabled());
  flare.SetEnabled(true);
  m_app.RunFrames(61);
  EXPECT_TRUE(light->IsEnabled());
  m_app.RunFrames(60);
  EXPECT_FALSE(light->IsEnabled());
}

}  // namespace
