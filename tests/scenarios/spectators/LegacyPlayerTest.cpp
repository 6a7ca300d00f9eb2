#include "base/events/GameplayEvents.h"
#include "base/utils/Utils.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/legacy/ArcThrow.h"
#include "client/game/match/legacy/ForceBundle.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/legacy/PlayerVelocityAndDraftFX.h"
#include "client/game/match/legacy/SpeedStats.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/match/show/CutsceneTriggerer.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/rendering/Decals.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/geometry/Mesh.h"
#include "engine/input/InputScript.h"
#include "engine/particles/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/render/Model.h"
#include "engine/shots/VirtualCamera.h"
#include "engine/sound/Sounds.h"
#include "tests/scenarios/spectators/Watching.h"

using namespace Zanter;

namespace {

class LegacyPlayerTest : public Watching {
protected:
  void SetUp() override {
    Watching::SetUp();
    Spawn(GetWorld().Adopt(GetWorld().Get<Content>()->Build("Templates/Legacy/Player")));
    m_ball.Initialize(GetWorld(), Configs());
    Root().SetBall(&m_ball);
    m_match.Frame();
  }
  void Spawn(const Ref<Node>& model) {
    m_player.emplace(1);
    m_model = m_player->m_playerModel = model;
    m_player->Initialize(*m_model, std::make_shared<SpawnInfoMessageData>(), Configs());
    Info().Initialize({});
  }
  PlayerInfo& Info() { return *m_model->Find<PlayerInfo>(); }
  static PlayerStateMessageData StateAt(Vec3 position, float yaw = 0, Vec3 velocity = {}) {
    PlayerStateMessageData state;
    state.m_Position = position;
    state.m_PlayerRotation = Quat::FromEuler(0, yaw, 0);
    state.m_Velocity = velocity;
    state.m_GroundNormal = Vec3::Up;
    return state;
  }

  std::optional<InputScript> m_script;
  BallBHV m_ball;
  std::optional<PlayerBHV> m_player;
  Ref<Node> m_model;
};

TEST_F(LegacyPlayerTest, TheModelFollowsTheSnapshotsAndItsWheelsRoll) {
  m_player->OnInterpolateReplicaState(StateAt({0, 1, 0}), StateAt({4, 1, 0}), 0.25f);
  EXPECT_EQ(m_model->Position(), (Vec3{1, 0.75f, 0}));

  const Ref<Node> wheel = m_model->AddChild("WheelBone");
  Info().m_WheelsBones = {wheel};
  m_player->OnReplicaState(StateAt({}, 0, {0, 0, 0.6f}));
  m_player->OnUpdateInterface(0.1f);
  EXPECT_EQ(wheel->LocalPose().m_rotation, Quat::FromEuler(-57.2958f, 0, 0));

  m_player->OnReplicaState(StateAt({}, 180));
  for (int i = 0; i < 100; ++i) m_player->OnUpdateInterface(0.02f);
  EXPECT_LT(Angle(m_model->Forward(), -Vec3::Forward), 1);
}

TEST_F(LegacyPlayerTest, TheFootPhaseFollowsWhichFootMovesOrLeads) {
  using enum PlayerBHV::FootDetails;
  m_player->OnUpdateInterface(0);
  const std::tuple<float, float, PlayerBHV::FootDetails> steps[] = {
      {2, 1, FrontLeftFoot}, {1.8f, 1.2f, PassinRightFoot}, {1.9f, 1.1f, PassingLeftFoot}, {2, 3, FrontRightFoot}};
  for (const auto& [left, right, phase] : steps) {
    Info().LeftFoot()->SetPosition({0, 0, left});
    Info().RightFoot()->SetPosition({0, 0, right});
    m_player->OnUpdateInterface(0);
    EXPECT_EQ(m_player->CurrentFootDetails(), phase) << left;
  }
}

TEST_F(LegacyPlayerTest, SpeedLinesFollowAFastPlayerAndHardBrakingLeavesMarks) {
  const Particles& lines = *m_player->FXManager().VelocityAndDraftFX()->GetNode().Find<Particles>();
  const auto marks = [&] { return m_model->Parent()->FindAll<DynamicDecal>().size(); };
  const size_t before = marks();
  float z = 0;
  const auto skate = [&](float speed, float acceleration) {
    for (int frame = 0; frame < 40; ++frame) {
      PlayerStateMessageData state = StateAt({0, 1, z += speed / 60}, 0, {0, 0, speed});
      state.m_Acceleration = acceleration;
      m_player->OnReplicaState(state);
      m_player->OnUpdateInterface(1 / 60.f);
      m_match.Frame();
    }
  };
  skate(12, -20);
  EXPECT_GT(lines.Count(), 0);
  EXPECT_EQ(marks(), before);
  skate(6, -20);
  EXPECT_EQ(lines.Count(), 0);
  EXPECT_GT(marks(), before + 70);
}

TEST_F(LegacyPlayerTest, TheBallPlaysOneSoundForEachLanding) {
  m_ball.ActivateTheBall();
  const auto knocks = [&](Vec3 normal) {
    m_ball.m_currentContactNormal = normal;
    Sounds::Of(GetWorld()).TakeCallLog();
    m_match.Frame();
    return Sounds::Of(GetWorld()).TakeCallLog().find("Post Skate_Land") != std::string::npos;
  };
  EXPECT_EQ((std::array{knocks(Vec3::Up), knocks(Vec3::Up), knocks({}), knocks(Vec3::Up)}),
            (std::array{true, false, false, true}));
}

TEST_F(LegacyPlayerTest, TheLineOfAThrowStartsAtTheHandAndFollowsTheView) {
  const Ref<Line> line = m_model->AddChild("Arc")->Add<Line>();
  const ArcThrow arc(m_player->PlayerBB(), line);
  m_player->m_ControlInput.m_CameraForward = Vec3::Right;
  m_player->m_ControlInput.m_CameraUp = Vec3::Up;
  arc.DrawTrajectory({}, {1, 2, 3}, {});
  EXPECT_EQ(line->Points().front(), (Vec3{1, 2, 3}));
  EXPECT_LT(Angle(line->GetNode().Forward(), Vec3::Right), 1);
  arc.HideTrajectory();
  EXPECT_FALSE(line->IsEnabled());
}

TEST_F(LegacyPlayerTest, SpeedIsSampledOnceASecondWhileThereIsRoom) {
  SpeedStats stats;
  stats.Start(&*m_player, INT32_MAX);
  stats.Update(1);
  EXPECT_TRUE(std::isnan(stats.GameAvg()));
  stats.Start(&*m_player, 2);
  for (const float speed : {1, 5, 2, 15, 20, 20}) {
    m_player->OnReplicaState(StateAt({}, 0, {speed, 0, 0}));
    stats.Update(0.5f);
  }
  EXPECT_FLOAT_EQ(stats.GameAvg(), 36);
  EXPECT_FLOAT_EQ(stats.STDDev(), 18);
  EXPECT_FLOAT_EQ(stats.Min(), 3.6f);
  EXPECT_FLOAT_EQ(stats.Max(), 72);
}

TEST_F(LegacyPlayerTest, TheBallLeavesTheHandSmoothlyAndOutlivesThePlayer) {
  const Ref<Node> ball = m_ball.BallModel();
  const auto size = [&] { return m_ball.BallMeshRenderer()->GetNode().LocalPose().m_scale.x; };
  m_ball.OnBallAttachedToPlayer(*m_player);
  EXPECT_EQ(Info().RightHandSocket(), ball->Parent());
  m_ball.OnBallDetachedFromPlayer();
  EXPECT_EQ(m_player->PreventBallGrabTimer(), 1);
  const Vec3 hand = ball->Position(), target{10, 0, 0};
  for (int i = 0; i < 15; ++i) m_match.Frame();
  m_ball.UpdateBallTransform(target, {});
  EXPECT_LT(Distance(ball->Position(), Lerp(hand, target, 0.5f)), 0.01f);
  EXPECT_NEAR(size(), 0.325f, 1e-3f);
  m_match.Run(0.3);
  m_ball.UpdateBallTransform(target, {});
  EXPECT_EQ(ball->Position(), target);
  EXPECT_EQ(size(), 0.4f);

  m_ball.OnBallAttachedToPlayer(*m_player);
  m_player.reset();
  DestroyNow(m_model);
  EXPECT_TRUE(ball);
}

TEST_F(LegacyPlayerTest, AGoalIsReplayedWithTheScorerAsItsStar) {
  CutsceneTriggerer& triggerer = *GetWorld().Create("Triggerer")->Add<CutsceneTriggerer>();
  Time& time = GetWorld().GetTime();
  time.SetScale(10);
  triggerer.OnGoalScored(&*m_player, 0);
  m_match.Run(0.2);
  const double goal = time.Total();
  triggerer.OnGoalScored(&*m_player, 1);
  ASSERT_TRUE(m_match.RunUntil(GameManager::IsInReplay, 2));
  EXPECT_NEAR(time.Total() - goal, 5.43, 0.4);
  const Node& rig = *CameraDirector::Instance->GetNode().Child("Replay");
  EXPECT_EQ(rig.Child("Chase")->Find<VirtualCamera>()->m_follow, m_model);
  EXPECT_EQ(rig.Child("Overview")->Find<VirtualCamera>()->m_lookAt, m_ball.BallModel());
  time.SetScale(10);
  ASSERT_TRUE(m_match.RunUntil([] { return !GameManager::IsInReplay(); }, 2));
  EXPECT_NEAR(time.Total() - goal, 15.86, 0.8);
}

TEST_F(LegacyPlayerTest, AReplayOffsetStopsBeforeItsLimitAndCancelResetsIt) {
  CameraSystem& eyes = *CameraSystem::InGame();
  eyes.UpdateLocalPlayer(*m_player);
  eyes.m_IsDrone = true;
  eyes.SetCameraType(CameraSystem::CameraType::Regular, 0);
  m_model->SetPosition({0, 30, 0});
  Root().ReplayManager().StartReplay(ReplayType::Normal);
  GetWorld().Get<Input>()->AddSource(m_script.emplace("0 W down"));
  m_player->m_ControlInput.SetButtonPressed(ClientButtonType::ReplayOffsetCamera, true);
  m_match.Run(1.5);
  const float raised = eyes.m_CamTarget.m_position.y;
  m_player->m_ControlInput.SetButtonPressed(ButtonType::Cancel, true);
  m_match.Frame();
  EXPECT_NEAR(raised - eyes.m_CamTarget.m_position.y, 2.96f, 0.04f);
  eyes.UnInitializeCamera();
}

TEST_F(LegacyPlayerTest, AnAnimationStateHasItsSoundsAndEffectsEachTime) {
  m_written.Write<AnimationGraph>(
      R"({ "type": "AnimationGraph", "layers": [ { "start": "Roll", "states": { "Roll": {}, "Brake": {} } } ] })");
  Spawn(Make(R"({ "use": "Templates/Legacy/Player", "components": [ { "type": "Animator", "graph": "File1" },
      { "type": "PlayerAnimStateFXBehaviour", "state": "Brake", "fxPoolSize": 1,
        "onEnterZanterFXTemplate": "Templates/Effects/Hit", "onExitZanterFXTemplate": "Templates/Effects/Dust",
        "OnEnterSoundsEvent": [ { "soundEvent": { "ID": "Skate_Land" } },
                                { "soundEvent": { "ID": "Sword_Swing" }, "localPlayerOnly": true } ] } ] })"));
  const auto shownAfter = [&](NameId state) {
    m_model->Find<Animator>()->Play(state);
    m_match.Run(0.05);
    std::string shown;
    for (const auto& effect : m_model->FindAll<GuidContainer>()) {
      if (effect->GetNode().Find<Particles>()->Count() > 0) shown += effect->TemplateGuid();
    }
    m_match.Run(1.2);
    return shown;
  };
  for (const bool isLocal : {false, true}) {
    m_player->m_isLocalPlayer = isLocal;
    Sounds::Of(GetWorld()).TakeCallLog();
    EXPECT_EQ(shownAfter("Brake"), "Hit");
    const std::string log = Sounds::Of(GetWorld()).TakeCallLog();
    EXPECT_NE(log.find("Post Skate_Land"), std::string::npos);
    EXPECT_EQ(log.find("Post Sword_Swing") != std::string::npos, isLocal);
    EXPECT_EQ(shownAfter("Roll"), "Dust");
  }
  EXPECT_EQ(m_model->FindAll<GuidContainer>(In::Children, With::Inactive).size(), 2u) << "each was used twice";
}

TEST_F(LegacyPlayerTest, AForceBundlePushesABodyUntilItIsUnregistered) {
  Configs().m_playerForceBundleAsset = m_written.Write<PlayerForceBundle>(R"({ "type": "PlayerForceBundle",
      "GravityParams": [ { "UniqueID": 1, "Acceleration": [0, -3, 0] } ],
      "WindParams": [ { "UniqueID": 0, "FrictionCurve": [[0, 0.5, 0, 0]], "WindByVelocity": [[0, 0, 1, 1], [1, 1, 1, 1]] } ],
      "BoostParams": [ { "UniqueID": 3, "ImpulseMin": 5, "ImpulseVsNormal": [[0, 0.2, 0, 0]] } ] })");
  Spawn(GetWorld().Adopt(GetWorld().Get<Content>()->Build("Templates/Legacy/Player")));
  const Ref<PlayerForceBundle> forces = m_player->PlayerBB().PlayerForceBundle();
  ASSERT_TRUE(forces && forces != Configs().m_playerForceBundleAsset);
  EXPECT_EQ(forces->GetParamsByEnumID(ForceIDs::BOOST), &forces->m_BoostParams[0]);
  EXPECT_EQ(forces->GetParamsByEnumID(ForceIDs::JUMPING), nullptr);

  Body& stone = *GetWorld().Create("Stone")->Add<Body>();
  const auto afterAStep = [&] {
    stone.SetVelocity({8, 0, 0});
    Root().Forces().OnFixedUpdate(0.02f);
    return stone.Velocity();
  };
  forces->Register(stone);
  // The wind slows the body down by 8 / 20 of 0.5 * 10. The boost adds 5, and a fifth of the remaining 10 up to its
  // maximum.
  EXPECT_LT(Distance(afterAStep(), {6, -3, 7}), 1e-3f);
  forces->UnRegister(stone);
  EXPECT_EQ(afterAStep(), (Vec3{8, 0, 0}));
}

TEST_F(LegacyPlayerTest, TheSurfaceOfTheGroundDependsOnTheSubmesh) {
  MeshData strip;  // three triangles next to each other, each in its own part of the mesh
  for (uint32_t i = 0; i < 3; ++i) {
    const float x = 2.0f * float(i);
    strip.m_positions.insert(strip.m_positions.end(), {{x - 1, 0, -1}, {x, 0, 1}, {x + 1, 0, -1}});
    strip.m_indices.insert(strip.m_indices.end(), {3 * i, 3 * i + 1, 3 * i + 2});
    strip.m_submeshes.push_back({3 * i, 3});
  }
  Mesh mesh(strip);
  const Ref<Node> floor = Make(R"({ "layer": "CollisionSurface", "position": [0, 50, 0], "components": [
      { "type": "Model", "mesh": "Meshes/box", "materials": ["Materials/concrete", "Materials/concrete", "Materials/concrete"] },
      { "type": "CollisionSurfacesContainer", "subMeshCollisionSurfacePairs": [
        { "subMeshId": 2, "collisionSurfaceType": "Steel" }, { "subMeshId": 0, "collisionSurfaceType": "Wood" },
        { "subMeshId": 2, "collisionSurfaceType": "Glass" } ] } ] })");
  floor->Add<MeshCollider>()->SetMesh(&mesh);
  using enum CollisionSurfaceType;
  for (const auto& [x, type] : {std::pair(0.f, Wood), {2.f, Default}, {4.f, Steel}}) {
    const auto hit = GroundSurface::Cast(GetWorld(), {{x, 51, 0}, -Vec3::Up}, 2);
    ASSERT_TRUE(hit);
    EXPECT_EQ(Utils::GetCollisionSurfaceTypeAtCol(*hit), type) << x;
  }
  for (int type = 0; type <= int(Stone); ++type) {
    EXPECT_NO_THROW(CollisionSurfaceTypeMap::GetValue(GetWorld(), CollisionSurfaceType(type))) << type;
  }
}

}  // namespace
