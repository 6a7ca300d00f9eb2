#pragma once
#include "engine/object/Node.h"
#include "shared/pawn/core/PawnInfo.h"

namespace Zanter {

class PlayerBHV;

/// The card above a player who enters the arena. The HUD implements it.
class IIntroCard {
public:
  virtual ~IIntroCard() = default;
  virtual void Initialize(std::string_view playerName, int32_t nbFans, std::string_view profileId) = 0;
};

/// A component of the model of a PlayerBHV. It finds the model's bones, adds trails to the skates, and shows the
/// player's card during the entrance.
class PlayerInfo final : public PawnInfo {
public:
  /// The bones are only available after the end of the frame, when the model has been baked.
  void Initialize(const SpawnInfoMessageData& spawnInfo) override;

  bool IsLocalPlayer() const override;
  void SetWheelBones(std::vector<Ref<Node>> bones) override { m_WheelsBones = std::move(bones); }
  Ref<Node> HipsBone() const { return m_hipsBone; }
  Ref<Node> RightHandSocket() const { return m_rightHandSocket; }
  Ref<Node> LeftFoot() const { return m_leftFoot; }
  Ref<Node> RightFoot() const { return m_rightFoot; }
  Ref<Node> LeftTrail() const { return m_leftTrail; }
  Ref<Node> RightTrail() const { return m_rightTrail; }

  Ref<PlayerBHV> m_player;  // gives access to the blackboard
  std::vector<Ref<Node>> m_WheelsBones;

  static void Describe(Schema<PlayerInfo>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override { Destroy(m_introCard); }
  Routine SetUp(uint8_t team, bool deactivate);
  Ref<Node> CreateTrail(std::string_view bone, Colour colour);
  void OnStartEntranceCinematic();
  void OnStopEntranceCinematic() { Destroy(m_introCard); }

  Ref<Node> m_introCardTemplate, m_introCard;
  Ref<Node> m_hipsBone, m_rightHandSocket, m_leftFoot, m_rightFoot, m_leftTrail, m_rightTrail;
};

}  // namespace Zanter
