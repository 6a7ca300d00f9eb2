#include "client/game/match/props/BallEffects.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/animation/Animator.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {

void BallFXController::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  m_soundEmitter = GetNode().Find<SoundEmitter>();
}

void BallFXController::OnDestroying() {
  if (m_ballBounceDustFX) Destroy(m_ballBounceDustFX->GetNode());
}

void BallFXController::Initialize(BallBHV& ball) {
  m_ballBHV = &ball;
  if (!m_ballBounceDustFXTemplate) return;
  m_ballBounceDustFX = GetWorld().Instantiate(m_ballBounceDustFXTemplate);
  m_ballBounceDustFX->Stop(true);
}

void BallFXController::OnBallActivated() {
  if (m_ballBHV && !m_ballBHV->HasBallOwner()) Play(m_ballStartIdleSound);
}

void BallFXController::OnUpdate(float) {
  if (!m_ballBHV) return;
  const Vec3 normal = m_ballBHV->m_currentContactNormal;
  const bool isFree = !m_ballBHV->HasBallOwner() && m_ballBHV->BallActivated();
  const bool isColliding = isFree && normal != Vec3::Zero;
  if (isFree)
    m_ground.Set(isColliding ? FindSurface(normal) : CollisionSurfaceType::Default, GetWorld(), m_soundEmitter);
  if (std::exchange(m_isColliding, isColliding) != isColliding) {
    isColliding ? OnCollidingStart(m_currentHitInfo) : OnCollidingEnd();
  }
  m_ballVelocityRTPC.SetValue(m_soundEmitter, m_ballBHV->m_currentVelocity.Length());
}

CollisionSurfaceType BallFXController::FindSurface(Vec3 normal) {
  const Ray ray{GetNode().Position() + normal * m_ballBHV->Configs().m_BallRadius, -normal};
  if (const auto hit = GroundSurface::Cast(GetWorld(), ray, m_rayCastDistance)) {
    m_currentHitInfo = *hit;
    return Utils::GetCollisionSurfaceTypeAtCol(*hit);
  }
  Logs::LogWarning(
      Logs::Cat::SOUND,
      "BallFXController.OnFixedUpdate - m_ballBHV.CurrentContactNormal = {0} is not ZERO but RAYCAST still "
      "failed! Maybe there is no collision surface!",
      Format("({0}, {1}, {2})", normal.x, normal.y, normal.z));
  return CollisionSurfaceType::Default;
}

void BallFXController::OnCollidingStart(const RayHit& hit) {
  if (m_ballBounceDustFX) {
    Node& dust = m_ballBounceDustFX->GetNode();
    dust.SetPosition(hit.m_point);
    dust.SetRotation(Quat::FromTo(Vec3::Up, hit.m_normal));
    m_ballBounceDustFX->Play(&dust, nullptr, nullptr);
  }
  m_ballCollisionRTPC.SetValue(m_soundEmitter, m_ballBHV->m_currentVelocity.Length());
  Play(m_ballCollisionSound);
  Play(m_ballStartRollingSound);
}

void BallFXController::Describe(Schema<BallFXController>& schema) {
  using T = BallFXController;
  schema.Fields<&T::m_rayCastDistance, &T::m_ballStartIdleSound, &T::m_ballStopIdleSound, &T::m_ballCollisionSound,
                &T::m_ballStartRollingSound, &T::m_ballStopRollingSound, &T::m_ballVelocityRTPC,
                &T::m_ballCollisionRTPC>();
  schema.Optional<&T::m_ballBounceDustFXTemplate>();
  schema.Calls<&T::OnBallDeactivated, &T::OnCollidingEnd>();
}

// BallVFXAnimatorHandler

void BallVFXAnimatorHandler::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Listen<&BallVFXAnimatorHandler::OnPlayerGrabBall>(EventsContainer::Gameplay::PlayerGrab);
}

void BallVFXAnimatorHandler::OnPlayerGrabBall(PlayerBHV*, BallBHV*, bool isAttached) {
  m_animator->Set(NameId(BOOL_PARAM_IS_ATTACHED_TO_PLAYER), isAttached);
}

void BallVFXAnimatorHandler::Describe(Schema<BallVFXAnimatorHandler>& schema) {
  schema.Fields<&BallVFXAnimatorHandler::m_animator>();
}

}  // namespace Zanter
