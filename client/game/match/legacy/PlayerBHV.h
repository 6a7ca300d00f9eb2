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
  /// Returns null if the player has no bundle of this type.
  Ref<Zanter::PlayerForceBundle> PlayerForceBundle() const;

  PlayerBHV* m_playerBHV = nullptr;
  Ref<Node> m_playerModel;
  Ref<PlayerInfo> m_playerInfo;
  Vec3 m_rigidBodyPosition;  // the model's feet are lower by the radius of the physics body
  PlayerAudioManager m_playerAudioManager;
};

/// The player of the ball mode: a skater with a rigid body whose complete state comes from snapshots. No game mode of
/// this client creates one yet. The creator sets the model, calls Initialize, and then passes in the snapshots and
/// calls the update in each frame.
class PlayerBHV final : public PawnBase, public Object {
public:
  enum class FootDetails : int32_t { None, FrontLeftFoot, FrontRightFoot, PassinRightFoot, PassingLeftFoot };

  explicit PlayerBHV(uint8_t playerID);
  ~PlayerBHV() override;

  /// The model must be set and have a PlayerInfo and an animator.
  void Initialize(Node& owner, std::shared_ptr<const SpawnInfoMessageData> spawnInfo,
                  const GlobalConfigsAsset& configs);
  void OnReplicaState(const PlayerStateMessageData& state);
  void OnInterpolateReplicaState(const PlayerStateMessageData& last, const PlayerStateMessageData& next, float ratio);

  void PlayerImpactedByAnotherPlayer(const PlayerBHV& other);
  /// After releasing the ball, the player can't pick it up again for a moment.
  void EquipBall(bool equip);
  void OnReleaseBall() { EquipBall(false); }

  // Only the server's player has these features: ragdoll, injuries and warm-up actions.
  bool IsHurt() const { return false; }
  bool ShouldDoIK() const { return true; }
  bool TryWarmupPlayerAction() { return false; }
  void ToggleRagdoll(bool) {}
  void ClampRagDollVelocity() {}

  const std::string& GetName() const override { return m_playerSpawnInfo->m_name; }
  Vec3 GetVelocity() const override { return m_currentVelocity; }
  /// The same object from which the player was spawned: the PlayerModelLoader finds the model by its address.
  const SpawnInfoMessageData& PlayerSpawnInfo() const { return *m_playerSpawnInfo; }
  PlayerBlackboard& PlayerBB() { return m_playerBB; }
  const PlayerBlackboard& PlayerBB() const { return m_playerBB; }
  /// Throws if called before Initialize.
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
  /// Seconds until the player may pick up the ball again; -1 if they may.
  float PreventBallGrabTimer() const { return m_preventBallGrabTimer; }

  const uint8_t m_playerID;
  Ref<Node> m_playerModel;
  bool m_isLocalPlayer = false;
  Ref<PlayerBHV> m_whipAttachedPlayer;
  PlayerStateMessageData m_currentState, m_nextFrameState;  // the creator reads snapshots into these

private:
  void OnUpdateInternal(float deltaTime) override;
  void SmoothRotation(float deltaTime);
  void TurnWheels(float deltaTime);
  void UpdateBallParameters();
  void UpdateFootDetails();
  Vec3 ModelPosition(const PlayerStateMessageData& state) const;

  Ref<const GlobalConfigsAsset> m_configs;
  std::shared_ptr<const SpawnInfoMessageData> m_playerSpawnInfo = std::make_shared<SpawnInfoMessageData>();
  std::unique_ptr<PlayerForceBundle> m_forceBundle;  // a copy for this player
  PlayerBlackboard m_playerBB;
  std::optional<Zanter::PlayerEventContainer> m_playerEventContainer;
  PlayerFXManager m_fxManager;
  Quat m_playerRotation;
  Vec3 m_currentVelocity, m_groundNormal, m_currentContactForce;
  float m_acceleration = 0;
  bool m_isGrounded = false;
  uint8_t m_whipPlayerID = 0;
  float m_preventBallGrabTimer = -1;
  Vec3 m_lastLeftFootPosition, m_lastRightFootPosition;  // in the model's local space
  FootDetails m_currentFootDetails = FootDetails::None;
};

}  // namespace Zanter
