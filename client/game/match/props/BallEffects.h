// Effects and sounds of the ball.
#pragma once
#include "client/game/audio/presets/AudioPreset.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"

namespace Engine {
class Animator;
}

namespace Zanter {

class BallBHV;
class PlayerBHV;
class ZanterFXBase;

/// Shows dust and plays a sound where the free ball lands, and plays the sound of the surface on which it rolls.
class BallFXController : public ZanterBehaviour {
public:
  void Initialize(BallBHV& ball);
  void OnBallActivated();
  void OnBallDeactivated() { Play(m_ballStopIdleSound); }
  void OnCollidingEnd() { Play(m_ballStopRollingSound); }

  static void Describe(Schema<BallFXController>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnUpdate(float deltatime) override;
  CollisionSurfaceType FindSurface(Vec3 normal);
  void OnCollidingStart(const RayHit& hit);
  void Play(const MultiSoundEvent& sound) const { sound.Play(m_soundEmitter); }

  Ref<ZanterFXBase> m_ballBounceDustFXTemplate;
  float m_rayCastDistance = 10;
  MultiSoundEvent m_ballStartIdleSound, m_ballStopIdleSound, m_ballCollisionSound, m_ballStartRollingSound,
      m_ballStopRollingSound;
  Tessaryn::Sound::SoundRTPC m_ballVelocityRTPC, m_ballCollisionRTPC;  // both are set to the ball's speed

  Ref<BallBHV> m_ballBHV;
  Ref<ZanterFXBase> m_ballBounceDustFX;
  Ref<SoundEmitter> m_soundEmitter;
  GroundSurface m_ground;
  RayHit m_currentHitInfo;  // the last hit
  bool m_isColliding = false;
};

/// Sets a parameter of the ball's animator that says whether a player holds the ball.
class BallVFXAnimatorHandler : public ZanterBehaviour {
public:
  static constexpr const char* BOOL_PARAM_IS_ATTACHED_TO_PLAYER = "isAttachedToPlayer";

  static void Describe(Schema<BallVFXAnimatorHandler>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnPlayerGrabBall(PlayerBHV* player, BallBHV* ball, bool isAttached);

  Ref<Animator> m_animator;
};

}  // namespace Zanter
