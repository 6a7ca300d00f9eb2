#include "base/events/GameplayEvents.h"
#include "base/utils/Utils.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/match/props/CameraDrone.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/effects/PlayerVFXManager.h"
#include "client/game/vfx/effects/VFXComponents.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "shared/customization/Preset.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/spectators/Watching.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

class DressingTest : public Watching {
protected:
  void SetUp() override {
    Watching::SetUp();
    m_ball.Initialize(GetWorld(), Configs());
    Root().SetBall(&m_ball);
  }
  BallBHV m_ball;
};

TEST_F(DressingTest, TheCameraDroneKeepsBesideTheBallWithinItsHeights) {
  const Ref<Node> drone =
      Make(R"({ "components": [ { "type": "CameraDrone", "IsUsingWobble": false, "Offset": [2, 1, 0],
      "AltitudeMin": 4, "AltitudeMax": 9, "CameraStates": [ { "CameraState": "TrackingBall", "Weight": 1 } ] } ] })");
  for (const auto& [ballHeight, droneHeight] : {std::pair(0.f, 4.f), {5.f, 6.f}, {20.f, 9.f}}) {
    m_ball.BallModel()->SetPosition({5, ballHeight, -3});
    m_match.Run(1.3);
    EXPECT_LT(Distance(drone->Position(), {7, droneHeight, -3}), 0.05f) << ballHeight;
  }

  drone->Find<CameraDrone>()->SetState({CameraDrone::CameraState::TrackingPlayer});
  EXPECT_FALSE(drone->Find<CameraDrone>()->m_TrackedTransform);
  std::vector<CameraDrone::CameraStateConfig> states = {{.m_Weight = 1}, {.m_Weight = 3}};
  int firsts = 0;
  for (int i = 0; i < 4000; ++i) firsts += &drone->Find<CameraDrone>()->GetRandomWeightedState(states) == &states[0];
  EXPECT_NEAR(firsts, 1000, 120);
}

TEST_F(DressingTest, BillboardsAndFullscreenParticlesGoWithTheCamera) {
  const Ref<Node> billboard = Make(R"({ "components": [ { "type": "CameraFacingBillboard" } ] })");
  const Ref<Node> veil = Make(R"({ "components": [ { "type": "Particles" },
      { "type": "VFXFullscreenParticle", "ParticleMeshWidth": 10, "ParticleMeshHeight": 4 } ] })");
  m_match.Run(1);
  const Camera& camera = *Utils::MainZanterCamera();
  const Node& eye = camera.GetNode();
  EXPECT_LT(Angle(billboard->Forward(), eye.Forward()), 0.1f);
  EXPECT_GT(Angle(billboard->Forward(), Vec3::Forward), 1) << "the camera would prove nothing";
  EXPECT_LT(Distance(veil->Position(), eye.Position() + eye.Forward() * (camera.m_near + 0.5f)), 0.01f);
  // With an aspect ratio of 16:9, a width of 10 results in a size of 17 by 9.
  EXPECT_LT(Distance(veil->LocalPose().m_scale, Vec3{1.7f, 2.25f, 1} * 0.075f), 1e-4f);
}

TEST_F(DressingTest, TheBallsAnimatorHearsWhetherItIsHeld) {
  m_written.Write<AnimationGraph>(
      R"({ "type": "AnimationGraph", "parameters": [ { "name": "isAttachedToPlayer", "kind": "Bool" } ] })");
  const Ref<Node> glow = Make(R"({ "components": [ { "type": "Animator", "graph": "File1" },
      { "type": "BallVFXAnimatorHandler", "animator": "." } ] })");
  for (const bool isHeld : {true, false}) {
    EventsContainer::Gameplay::PlayerGrab.Fire(nullptr, &m_ball, isHeld);
    EXPECT_EQ(glow->Find<Animator>()->Get("isAttachedToPlayer"), isHeld);
  }
}

TEST_F(DressingTest, ACosmeticsEffectMirrorsTheAnimatorOfItsWearer) {
  m_written.Write<AnimationGraph>(R"({ "type": "AnimationGraph", "parameters": [
      { "name": "pace" }, { "name": "kick", "kind": "Trigger" } ] })");
  m_written.Write<AnimationGraph>(R"({ "type": "AnimationGraph", "parameters": [
      { "name": "pace" }, { "name": "kick", "kind": "Trigger" }, { "name": "inMenu", "kind": "Bool" } ] })");
  m_written.Write<Node>(R"({ "components": [ { "type": "GuidContainer", "templateGuid": "Wings" },
      { "type": "ZanterFXBase" }, { "type": "Particles", "loops": true }, { "type": "Animator", "graph": "File2" },
      { "type": "VFXAnimationController" } ] })");
  Preset cosmetic;
  cosmetic.m_ItemAdditionalVFXPresets = {m_written.Write<AnimationEventVFXPreset>(
      R"({ "type": "AnimationEventVFXPreset", "EventVFXPreset": { "ZanterVFXTemplate": "File3" } })")};
  PawnProto& pawn = *LocalMatch::LocalPawn();
  PlayerVFXManager effects;
  effects.Setup(std::array{Ref<Preset>(&cosmetic)}, pawn);
  const auto wings = GetWorld().Find<VFXAnimationController>();
  ASSERT_TRUE(wings);

  Animator& wearer = *pawn.ProtoBB().m_AnimController;
  wearer.SetGraph(GetWorld().Get<Content>()->Load<AnimationGraph>("File1"));
  wearer.Set("pace", 2.5f);
  wings->SetMenu(true);
  const LogCapture log;
  m_match.Frame();
  const Animator& wingAnimator = *wings->GetNode().Find<Animator>();
  EXPECT_EQ(wingAnimator.Get("pace"), 2.5f);
  EXPECT_EQ(wingAnimator.Get("inMenu"), 1);
  EXPECT_THAT(log.Errors(), testing::ElementsAre(testing::HasSubstr("Triggers are not supported."),
                                                 testing::HasSubstr("Parameter: inMenu doesn't exist")));
}

}  // namespace
