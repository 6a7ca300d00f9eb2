#pragma once
#include "engine/object/Node.h"
#include "shared/netcode/messages/pawn/BallStateMessageData.h"

namespace Engine {
class Light;
class Model;
class Trail;
}  // namespace Engine
namespace Tessaryn::Sound {
class SoundEmitter;
}

namespace Zanter {

class GlobalConfigsAsset;
class PlayerBHV;

/// The visible ball; the server simulates it. Owns the model, attaches it to the hand of the player who holds it, and
/// blends it back to free flight. No game mode of this client has a ball yet. One that does creates this object, passes
/// it to GameManager::SetBall, and applies the server's states with the functions below.
class BallBHV : public Object {
public:
  ~BallBHV() override { Release(); }

  // These return null outside a match and in matches without a ball.
  static Ref<BallBHV> OfMatch(const World& world);
  static Ref<Node> ModelOfMatch(const World& world);

  /// Creates the model as a child of m_BallModelOriginalParent, or in the active scene if that is null.
  void Initialize(World& world, const GlobalConfigsAsset& configs);
  void Release();
  void ActivateTheBall();
  void DeactivateTheBall();
  void SetLightEnabled(bool enabled);
  /// Sets the position of the free ball. After a release, the ball moves there smoothly from the hand.
  void UpdateBallTransform(Vec3 position, Quat rotation);

  void OnBallAttachedToPlayer(PlayerBHV& holder);
  void OnBallDetachedFromPlayer();
  void AttachBallToHand(const PlayerBHV& player);
  void DetachBallFromHand();
  // These only store the player for whom the sound of a pass is playing.
  void StartPassLoopingSound(const Ref<PlayerBHV>& player);
  void StopPassingLoopingSound(const Ref<PlayerBHV>& player);
  Ref<PlayerBHV> PassPlayer() const { return m_passPlayer; }

  Ref<PlayerBHV> GetBallOwner() const { return m_ballOwner; }
  bool HasBallOwner() const { return m_hasBallOwner; }
  bool BallActivated() const { return m_ballActivated; }
  Ref<Node> BallModel() const { return m_ballModel; }
  Ref<Model> BallMeshRenderer() const { return m_ballMeshRenderer; }
  Vec3 BallModelOriginalScale() const { return m_ballModelOriginalScale; }
  Ref<Tessaryn::Sound::SoundEmitter> BallSoundEmitter() const { return m_ballSoundEmitter; }
  const GlobalConfigsAsset& Configs() const { return *m_configs; }

  // Set by the game mode.
  Ref<Node> m_BallModelOriginalParent;  // parent node of the free ball
  Ref<PlayerBHV> m_PlayerInterceptingBall, m_lastBallOwner;
  uint8_t m_ballOwnerTeam = 0;
  int32_t m_ZoneId = 0;
  Vec3 m_currentVelocity, m_currentContactNormal;         // used by the effects for rolling and bouncing
  BallStateMessageData m_currentToken, m_nextFrameToken;  // the newest state of the server, and the next one

private:
  static constexpr Vec3 m_teamBallOffsetToHand{-0.17f, 0, 0.14f};

  void NotifyGrab(PlayerBHV& player, bool holds);
  double Now() const;

  Ref<const GlobalConfigsAsset> m_configs;
  Ref<Node> m_ballModel;
  Ref<Model> m_ballMeshRenderer;
  Ref<Trail> m_trailRenderer;
  Ref<Light> m_ballLight;
  Ref<Tessaryn::Sound::SoundEmitter> m_ballSoundEmitter;
  Vec3 m_ballModelOriginalScale;
  Ref<PlayerBHV> m_ballOwner, m_passPlayer;
  bool m_hasBallOwner = false, m_ballActivated = false;
  std::optional<double> m_ballDetachTime;  // seconds of game time
};

}  // namespace Zanter
