#pragma once
#include "base/events/PlayerEventContainer.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/match/legacy/PlayerFXManager.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/pawn/PlayerStateMessageData.h"
#include "shared/pawn/core/PawnBlackboard.h"

#include <optional>

namespace Zanter {

class GlobalConfigsAsset;
class PlayerBHV;
class PlayerForceBundle;
class PlayerInfo;

class PlayerBlackboard final : public PawnBlackboard {
public:
  /// None when it has no bundle of that kind.
  Ref<Zanter::PlayerForceBundle> PlayerForceBundle() const;

  PlayerBHV* m_playerBHV = nullptr;
  Ref<Node> m_playerModel;
  Ref<PlayerInfo> m_playerInfo;
  Vec3 m_rigidBodyPosition;  // the model's feet are a physic radius below it
  PlayerAudioManager m_playerAudioManager;
};

/// The player of the game with the ball: a rigid-body skater that follows snapshots of its whole state. No game mode of
/// this client makes one. A host sets its model, initializes it, and gives it snapshots and frames.
class PlayerBHV final : public PawnBase, public Object {
public:
  enum class FootDetails : int32_t { None, FrontLeftFoot, FrontRightFoot, PassinRightFoot, PassingLeftFoot };

  explicit PlayerBHV(uint8_t playerID);
  ~PlayerBHV() override;

  /// The model must be set, and carry a PlayerInfo and an animator.
  void Initialize(Node& owner, std::shared_ptr<const SpawnInfoMessageData> spawnInfo,
                  const GlobalConfigsAsset& configs);
  void OnReplicaState(const PlayerStateMessageData& state);
  void OnInterpolateReplicaState(const PlayerStateMessageData& last, const PlayerStateMessageData& next, float ratio);

  void PlayerImpactedByAnotherPlayer(const PlayerBHV& other);
  /// Who lets go of the ball may not pick it up again at once.
  void EquipBall(bool equip);
  void OnReleaseBall() { EquipBall(false); }

  // What only the server's player has: ragdoll, injuries and warm-up actions.
  bool IsHurt() const { return false; }
  bool ShouldDoIK() const { return true; }
  bool TryWarmupPlayerAction() { return false; }
  void ToggleRagdoll(bool) {}
  void ClampRagDollVelocity() {}

  const std::string& GetName() const override { return m_playerSpawnInfo->m_name; }
  Vec3 GetVelocity() const override { return m_currentVelocity; }
  /// The very record that he was spawned from: the PlayerModelLoader finds his model by it.
  const SpawnInfoMessageData& PlayerSpawnInfo() const { return *m_playerSpawnInfo; }
  PlayerBlackboard& PlayerBB() { return m_playerBB; }
  const PlayerBlackboard& PlayerBB() const { return m_playerBB; }
  /// Throws before Initialize.
  Zanter::PlayerEventContainer& PlayerEventContainer() { return m_playerEventContainer.value(); }
  PlayerFXManager& FXManager() { return m_fxManager; }
  const GlobalConfigsAsset& Configs() const { return *m_configs; }
  Quat PlayerRotation() const { return m_playerRotation; }
  Vec3 GroundNormal() const { return m_groundNormal; }
  bool IsGrounded() const { return m_isGrounded; }
  float Acceleration() const { return m_acceleration; }
  uint8_t WhipPlayerID() const { return m_whipPlayerID; }
  Vec3 CurrentContactForce() const { return m_currentContactForce; }
  FootDetails CurrentFootDetails() const { return m_currentFootDetails; }
  /// In seconds; -1: he may grab it.
  float PreventBallGrabTimer() const { return m_preventBallGrabTimer; }

  const uint8_t m_playerID;
  Ref<Node> m_playerModel;
  bool m_isLocalPlayer = false;
  Ref<PlayerBHV> m_whipAttachedPlayer;
  PlayerStateMessageData m_currentState, m_nextFrameState;  // for the host to read snapshots into

private:
  void OnUpdateInternal(float deltaTime) override;
  void SmoothRotation(float deltaTime);
  void TurnWheels(float deltaTime);
  void UpdateBallParameters();
  void UpdateFootDetails();
  Vec3 ModelPosition(const PlayerStateMessageData& state) const;

  Ref<const GlobalConfigsAsset> m_configs;
  std::shared_ptr<const SpawnInfoMessageData> m_playerSpawnInfo = std::make_shared<SpawnInfoMessageData>();
  std::unique_ptr<PlayerForceBundle> m_forceBundle;  // his own copy
  PlayerBlackboard m_playerBB;
  std::optional<Zanter::PlayerEventContainer> m_playerEventContainer;
  PlayerFXManager m_fxManager;
  Quat m_playerRotation;
  Vec3 m_currentVelocity, m_groundNormal, m_currentContactForce;
  float m_acceleration = 0;
  bool m_isGrounded = false;
  uint8_t m_whipPlayerID = 0;
  float m_preventBallGrabTimer = -1;
  Vec3 m_lastLeftFootPosition, m_lastRightFootPosition;  // in the model's space
  FootDetails m_currentFootDetails = FootDetails::None;
};

}  // namespace Zanter
