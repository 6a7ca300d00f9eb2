#pragma once
#include "client/foundation/core/ZanterBehaviour.h"
#include "client/pawn/IPawnBrain.h"
#include "client/pawn/PawnPrediction.h"
#include "client/pawn/PawnProto.h"

namespace Zanter {

/// Ties a skater to its node, to the game's loop and to the match. The client's match adds it to the root of the pawn's
/// template; a server drives its pawns itself.
///
/// All pawns begin as replicas, which follow the server's word. One of them is given to this client's player and gets a
/// brain, a first-person body and, with prediction, its own future.
class ProtoNetworkComponent : public ZanterBehaviour {
public:
  /// The world outlives this component. Throws like PawnProto.
  void InitializePawn(ISimulationWorld& world, const SpawnInfoMessageData& spawnInfo, const PawnDescriptor& descriptor,
                      std::unique_ptr<BaseMovementSystemHandler> movement);
  /// Ends the brain that it has. The new one is made after that, as both listen to the same events.
  void GiveControl(bool enableLocalPrediction);
  void SetBrain(std::unique_ptr<IPawnBrain> brain) { m_Brain = std::move(brain); }

  /// None before InitializePawn.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto.get(); }
  IPawnBrain* Brain() const { return m_Brain.get(); }
  /// None for pawns that follow the server's word.
  PawnPrediction* Prediction() const { return m_Prediction.get(); }
  bool IsPredictionEnabled() const { return m_Prediction != nullptr; }
  bool IsSuspended() const { return !m_PawnProto || m_PawnProto->IsSuspended(); }

  /// Nothing happens while the pawn is suspended.
  void OnCommandTick(const GameTime& commandTime);
  /// Before the match runs: the brain works, but the pawn doesn't move.
  void StartupCommandTick(const GameTime& commandTime);

  // A state for the wrong kind of pawn is reported and dropped.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick);
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction);

private:
  static constexpr uint32_t NoNumber = 0x7FFFFFFF;  // the id of pawns outside of matches

  bool IsPauseable() const override { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000, -1, 1000); }
  void OnUpdate(float deltaTime) override;
  void OnLateUpdate(float deltaTime) override;
  void OnDestroying() override;
  bool IsLocalPlayer() const { return m_PawnProto && m_PawnProto->Blackboard().m_IsLocalPlayer; }

  Ref<const PawnDescriptor> m_PawnDescriptor;
  std::unique_ptr<Zanter::PawnProto> m_PawnProto;
  std::unique_ptr<PawnPrediction> m_Prediction;
  std::unique_ptr<IPawnBrain> m_Brain;
};

}  // namespace Zanter
