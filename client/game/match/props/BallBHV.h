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

/// What is seen of the ball, which the server simulates. It owns the model, hangs it in the holder's hand, and blends
/// it back to free flight. No game mode of this client has a ball: one that does makes this object, gives it to
/// GameManager::SetBall, and applies the server's states through these operations.
class BallBHV : public Object {
public:
  ~BallBHV() override { Release(); }

  // None when there is no match, or it has no ball.
  static Ref<BallBHV> OfMatch(const World& world);
  static Ref<Node> ModelOfMatch(const World& world);

  /// Builds the model below m_BallModelOriginalParent, or else in the active scene.
  void Initialize(World& world, const GlobalConfigsAsset& configs);
  void Release();
  void ActivateTheBall();
  void DeactivateTheBall();
  void SetLightEnabled(bool enabled);
  /// Places the free ball. After a release it eases there from the hand.
  void UpdateBallTransform(Vec3 position, Quat rotation);

  void OnBallAttachedToPlayer(PlayerBHV& holder);
  void OnBallDetachedFromPlayer();
  void AttachBallToHand(const PlayerBHV& player);
  void DetachBallFromHand();
  // Only note for whom the sound of a pass runs.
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

  // The game mode's to set.
  Ref<Node> m_BallModelOriginalParent;  // holds the free ball
  Ref<PlayerBHV> m_PlayerInterceptingBall, m_lastBallOwner;
  uint8_t m_ballOwnerTeam = 0;
  int32_t m_ZoneId = 0;
  Vec3 m_currentVelocity, m_currentContactNormal;         // the effects roll and bounce by them
  BallStateMessageData m_currentToken, m_nextFrameToken;  // the newest state of the server, and the next

private:
  static constexpr Vec3 m_teamBallOffsetToHand{-0.17f, 0, 0.14f};

  void TellGrab(PlayerBHV& player, bool holds);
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
  std::optional<double> m_ballDetachTime;  // in game time
};

}  // namespace Zanter
