#include "client/root/devtools/gallery/CinematicDemos.h"

#include "base/events/GameplayEvents.h"
#include "client/game/input/brain/BrainClient.h"
#include "client/game/input/brain/BrainServicePadControls.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/legacy/PlayerInfo.h"
#include "client/game/match/show/ArenaEntrance.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/match/show/CutscenePlayer.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/pawn/drone/DroneVisual.h"
#include "engine/animation/Animator.h"
#include "engine/content/Content.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {
namespace {

constexpr float CircleRadius = 3, DegreesPerSecond = 70;
constexpr float HoldSeconds = 1.5f, FlightSeconds = 1.5f;

Ref<GlobalConfigsAsset> LoadConfigs(World& world) {
  return world.Get<Content>()->Load<GlobalConfigsAsset>("Global/GlobalConfigs");
}

/// Returns the skater's position and direction at the given time.
Pose OnCircle(float time) {
  const Quat heading = Quat::FromEuler(0, 200 + time * DegreesPerSecond, 0);
  return {heading * Vec3::Right * -CircleRadius, heading};
}

/// The part of BrainServicePadControls that a drone can use.
class FlightControls final : public BrainServiceBase {
  BrainServiceID GetServiceID() const override { return BrainServiceID::PadControls; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::PreUpdate; }
  void PreUpdate(const BrainServiceContext& context) override {
    BrainServicePadControls::ReadFreeCamera(static_cast<BrainClient*>(m_OwnerBrain)->InputPlayer(),
                                            context.m_InputToFill);
  }
};

}  // namespace

void LegacyPlayerDemo::Describe(Schema<LegacyPlayerDemo>& schema) { schema.Fields<&LegacyPlayerDemo::m_model>(); }

void LegacyPlayerDemo::WhenWoken() {
  World& world = GetWorld();
  m_configs = LoadConfigs(world);
  m_player.m_playerModel = world.Instantiate(m_model, {&GetNode()});
  const auto spawnInfo = std::make_shared<SpawnInfoMessageData>();
  spawnInfo->m_name = "Robin";
  m_player.Initialize(GetNode(), spawnInfo, *m_configs);
  PlayerInfo& info = *m_player.PlayerBB().m_playerInfo;
  info.InitializePawnInfo(GetNode(), *spawnInfo, {});
  info.Initialize(*spawnInfo);
}

// BallDemo

void BallDemo::Describe(Schema<BallDemo>& schema) { schema.Fields<&BallDemo::m_isReplay>(); }

void BallDemo::WhenStarted() {
  m_ball.m_BallModelOriginalParent = &GetNode();
  m_ball.Initialize(GetWorld(), *m_configs);
  m_ball.ActivateTheBall();
  m_player.PlayerBB().m_AnimController->Set("NormZVelocity", 1);
  if (!m_isReplay) return;
  Replay();
  Every(CameraDirector::Instance->GoalReplayDuration(), Bind<&BallDemo::Replay>(this));
}

/// Without a match the director doesn't know the ball, so this also sets the targets of the cameras.
void BallDemo::Replay() {
  EventsContainer::Gameplay::FireStartReplay(ReplayType::Celebration, &m_player);
  CameraDirector::Instance->SetCameraTargets(m_player.m_playerModel, m_ball.BallModel());
}

void BallDemo::EachFrame() {
  const float deltaTime = GetWorld().GetTime().Delta();
  const Pose pose = OnCircle(m_time += deltaTime);
  PlayerStateMessageData& state = m_player.m_currentState;
  state.m_Position = pose.m_position + Vec3::Up * m_configs->m_PlayerPhysicRadius;
  state.m_PlayerRotation = pose.m_rotation;
  state.m_Velocity = pose.m_rotation * Vec3::Forward * (CircleRadius * DegreesPerSecond * RadiansPerDegree);
  state.m_GroundNormal = Vec3::Up;
  state.m_IsGrounded = true;
  m_player.OnReplicaState(state);
  m_player.OnUpdateInterface(deltaTime);

  const float inFlight = Engine::Repeat(m_time, FlightSeconds + HoldSeconds);
  if (inFlight < FlightSeconds) return Throw(inFlight);
  if (!m_ball.HasBallOwner()) m_ball.OnBallAttachedToPlayer(m_player);
}

void BallDemo::Throw(float time) {
  if (m_ball.HasBallOwner()) m_ball.OnBallDetachedFromPlayer();
  const float thrownAt = m_time - time, done = time / FlightSeconds;
  const Vec3 ground = Lerp(OnCircle(thrownAt).m_position, OnCircle(thrownAt + FlightSeconds).m_position, done);
  m_ball.UpdateBallTransform(ground + Vec3::Up * (1 + 8 * done * (1 - done)), {});
}

// EntranceDemo, CutsceneDemo and FreeCameraDemo

void EntranceDemo::Describe(Schema<EntranceDemo>& schema) { schema.Fields<&EntranceDemo::m_entrance>(); }

Routine EntranceDemo::Enter() {
  m_entrance->Initialize();
  co_await Seconds(0.1);  // the parts of the arena must start first
  EventsContainer::Gameplay::FireEntranceStart();
  co_await Seconds(CameraDirector::Instance->EntranceDuration() + CameraDirector::Instance->PostEntranceDelay());
  EventsContainer::Gameplay::FireEntranceEnd();
  co_await Seconds(2);
  EventsContainer::Gameplay::FireMatchStarted();
}

void CutsceneDemo::Describe(Schema<CutsceneDemo>& schema) { schema.Fields<&CutsceneDemo::m_cutscene>(); }

Routine CutsceneDemo::Repeat() {
  for (;;) {
    const double duration = CutscenePlayer::Instance->PlayCutscene(m_cutscene, true)->GetDuration();
    co_await Seconds(duration + 1);
  }
}

void FreeCameraDemo::WhenStarted() {
  const Ref<Node> body = GetWorld().Instantiate(LoadConfigs(GetWorld())->m_dronePlayerTemplate, {&GetNode()});
  const Ref<DroneNetworkComponent> drone = body->Find<DroneNetworkComponent>();
  drone->InitializePawn({});
  drone->GiveControl(false);
  drone->SetBrain(MakePlayersBrain(*drone->Pawn()));
  body->Find<DroneVisual>()->ShowDrone(false);
  static_cast<BrainBase*>(drone->Brain())
      ->RegisterService(std::make_unique<FlightControls>(), BrainBase::ServiceStatus::Active);
  CameraSystem::InGame()->SetCameraType(CameraSystem::CameraType::FreeCam);
}

}  // namespace Zanter
