#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/dressing/ArenaDressing.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/GameFXUtils.h"
#include "client/game/vfx/effects/UnpooledEffects.h"
#include "client/game/vfx/effects/ZanterFXBaseSequence.h"
#include "engine/animation/Animator.h"
#include "engine/particles/Particles.h"
#include "engine/render/Light.h"
#include "engine/render/Line.h"
#include "engine/shots/Timeline.h"
#include "tests/common/EffectStage.h"
#include "tests/common/WrittenContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

class EffectsTest : public testing::Test {
protected:
  EffectsTest() {
    AddClientTypes(g_types);
    m_world.AddScene("Stage", std::make_unique<Node>("Stage"));
    m_world.Create("Loop")->Add<ZanterBehaviourManagerWrapper>();
    m_pooler.Initialize(m_world.Create("Pools"));
    m_body = m_world.Create("Body", {.m_pose = Pose{{5, 0, 0}}});
    m_body->AddChild("RightWeapon")->SetLocalPosition({0, 1, 0});
    m_animator = m_body->Add<Animator>();
  }
  Ref<Node> Template(const std::string& name) { return m_app.GetContent().Load<Node>("Templates/Effects/" + name); }
  void Run(double seconds) { m_app.RunFrames(int(seconds * 60)); }
  /// Plays a sequence: sparks, then stars until it is stopped, then dust.
  ZanterFXBaseSequence* PlaySequence() {
    const auto preset = m_written.Write<AnimationEventVFXSequencePreset>(R"({ "type": "AnimationEventVFXSequencePreset",
        "EventVFXPresetIntro": { "ZanterVFXTemplate": "Templates/Effects/Hit" },
        "EventVFXPresetLoop": { "ZanterVFXTemplate": "Templates/Effects/Stun" },
        "EventVFXPresetOutro": { "ZanterVFXTemplate": "Templates/Effects/Dust" } })");
    for (const EventVFXPreset& element : preset->GetEventVFXPresets()) GameFXUtils::InitVfxPool(m_pooler, element);
    m_pooler.CreateFXPoolSequence(preset.Get());
    return m_pooler.TriggerZanterFXSequence(nullptr, m_animator.Get(), preset.Get());
  }
  std::string Shown() const {
    const auto effect = m_body->Find<GuidContainer>(In::Children, With::ActiveOnly);
    return effect ? effect->TemplateGuid() : "";
  }

  TestApp m_app;
  WrittenContent m_written{m_app.GetContent()};
  World& m_world = m_app.GetWorld();
  GameFXPooler m_pooler;
  Ref<Node> m_body;
  Ref<Animator> m_animator;
};

TEST_F(EffectsTest, PoolsStartWithTheConfiguredSizeAndGrow) {
  const auto hit = Template("Hit")->Find<ZanterFXBase>();
  EXPECT_TRUE(m_pooler.CreateFXPool(hit, 2, false));
  EXPECT_FALSE(m_pooler.CreateFXPool(hit, 5, false));
  m_pooler.CreateFXPool(hit, 5, true);
  m_pooler.CreateFXPool(hit, 6, true);
  EXPECT_EQ(m_pooler.GetFXPool(Template("Hit"))->Size(), 9);
  for (int i = 0; i < 10; ++i) EXPECT_TRUE(m_pooler.TriggerZanterFX(hit, m_body.Get(), nullptr, nullptr));
  EXPECT_EQ(m_pooler.LentCount(), 10);
  Run(1);
  EXPECT_EQ(m_pooler.LentCount(), 0);
}

TEST_F(EffectsTest, SequencesPlayIntroLoopAndOutro) {
  ZanterFXBaseSequence* sequence = PlaySequence();
  EXPECT_EQ(Shown(), "Hit");
  Run(3);
  EXPECT_EQ(Shown(), "Stun");
  sequence->Stop();
  EXPECT_EQ(Shown(), "Dust");
  Run(1);
  EXPECT_EQ(m_pooler.LentCount(), 0);
}

TEST_F(EffectsTest, StoppingDuringTheIntroSkipsTheLoop) {
  PlaySequence()->Stop();
  EXPECT_EQ(Shown(), "Dust");
  Run(1);
  EXPECT_EQ(m_pooler.LentCount(), 0);
}

TEST_F(EffectsTest, SequencesOfDestroyedSkatersReturnTheirEffects) {
  PlaySequence();
  DestroyNow(m_body);
  m_pooler.Update();
  EXPECT_EQ(m_pooler.LentCount(), 0);
  EXPECT_TRUE(m_pooler.TriggerZanterFX(Template("Hit")->Find<ZanterFXBase>(), nullptr, nullptr, nullptr));
}

TEST_F(EffectsTest, PresetsAttachToABoneOrStayInTheWorld) {
  const auto stars = Template("Stun")->Find<ZanterFXBase>();
  m_pooler.CreateFXPool(stars, 2, false);
  VFXPreset preset;
  preset.m_UseBoneReference = preset.m_UseTargetReference = preset.m_KeepWorldPosition = true;
  preset.m_HandReferenceTarget = HandReferenceTarget::RightWeapon;
  const auto staying = m_pooler.TriggerZanterFX(stars, nullptr, m_animator.Get(), &preset);
  preset.m_FollowBoneReference = true;
  const auto following = m_pooler.TriggerZanterFX(stars, nullptr, m_animator.Get(), &preset);
  m_body->SetPosition({9, 0, 0});
  EXPECT_EQ(staying->GetNode().Position(), Vec3(5, 1, 0));
  EXPECT_EQ(following->GetNode().Position(), Vec3(9, 1, 0));
}

TEST_F(EffectsTest, SkatesThrowUpParticlesWhereTheyTouchTheGround) {
  const auto grit = Template("GroundGrit")->Find<ZanterFXBase>();
  m_pooler.CreateFXPool(grit, 1, false);
  m_world.Provide(m_pooler);
  CollisionSurfaceTypeData surface;
  surface.m_PlantAndTurnVFX.m_ZanterFxTemplate = grit;
  surface.ThrowUp(m_world, {5, 0, 0});
  Run(0.1);
  const auto particles = m_pooler.Owner()->Find<Particles>(In::Children, With::ActiveOnly);
  ASSERT_GT(particles->CountShown(), 0u);
  EXPECT_LT(Distance(particles->ShownAt(0).m_position, {5, 0, 0}), 1);
}

TEST_F(EffectsTest, EffectsAreSynchronizedWithTheirTimeline) {
  const auto player = m_body->Add<TimelinePlayer>();
  player->m_timeline =
      m_written.Write<Timeline>(R"({ "type": "Timeline", "tracks": [ { "type": "VFXPresetTrack", "name": "stars",
      "clips": [ { "type": "VFXPresetClip", "start": 1, "duration": 9 } ],
      "VFXPresetMixer": { "characterReference": "hero", "VFXPreset": "AnimationEventVFXPresets/Poison" } } ] })");
  const Ref<Node> stars = m_world.Instantiate(Template("Stun"));
  const Particles& particles = *stars->Find<Particles>();
  player->SetBinding("stars", stars);
  player->SetBinding("hero", m_body);
  player->Play();
  Run(0.9);
  EXPECT_EQ(particles.Count(), 0);
  Run(1.1);
  EXPECT_NEAR(particles.TimePlayed(), 1, 0.05f);
  EXPECT_EQ(stars->Position(), m_body->Position());
  for (const double time : {6.0, 1.5}) {
    player->SetTime(time);
    player->Evaluate();
    EXPECT_NEAR(particles.TimePlayed(), time - 1, 0.01);
    EXPECT_GT(particles.Count(), 5);
  }
}

TEST_F(EffectsTest, EffectsOfEventsFollowTheirOwnerAndEnd) {
  VFXControllerData::GetVFXDataAsset(m_app.GetContent())->GetVFXEventByID(1)->Play(*m_body, Vec3::Forward);
  const auto instance = m_body->Parent()->Find<VFXInstance>(In::Children);
  m_body->SetPosition({9, 0, 0});
  Run(0.1);
  EXPECT_EQ(instance->GetNode().Position(), Vec3(9, 1.2f, 0.6f));
  EXPECT_GT(instance->GetNode().Find<Particles>()->Count(), 0);
  Run(0.4);
  EXPECT_FALSE(instance);
}

TEST_F(EffectsTest, EffectLoopsPauseAfterTheLastEffect) {
  m_world.Instantiate(m_written.Write<Node>(
                          R"({ "components": [ { "type": "FXShowroomSpawnerVFX", "LoopTime": 2, "VFXTemplateObjects": [
      { "templateObject": "Templates/Effects/Hit" }, { "templateObject": "Templates/Effects/Dust" } ] } ] })"),
                      {.m_parent = m_body});
  Run(1.5);
  for (const char* expected : {"Hit", "Dust", "", "Hit"}) {
    EXPECT_EQ(Shown(), expected);
    Run(2);
  }
}

TEST_F(EffectsTest, UnpooledEffectsStopAfterTheirDurationAndCanRestart) {
  ZanterVFX flash;
  flash.InitializeVFX(m_written.Write<Node>(R"({ "components": [
      { "type": "Particles", "duration": 0.5 }, { "type": "Trail", "lifetime": 2 } ],
      "children": [ { "components": [ { "type": "Light" } ] } ] })"),
                      *m_body, 0.25f);
  const auto shown = [&] {
    return std::tuple(flash.IsRunning(), m_body->Find<Light>(In::Children, With::Inactive)->GetNode().IsActive(),
                      m_body->Find<Trail>(In::Children, With::Inactive)->m_lifetime);
  };
  for (int round = 0; round < 2; ++round) {
    EXPECT_EQ(shown(), std::tuple(false, false, 0.25f));
    flash.Play();
    flash.Update(0.25f);
    EXPECT_EQ(shown(), std::tuple(true, true, 2.0f));
    flash.Update(0.25f);
  }
}

}  // namespace
