#pragma once
#include "client/game/pawn/view/GameplayTelemetry.h"
#include "engine/object/IDebugText.h"
#include "shared/pawn/core/PawnNetworkComponent.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/prediction/PawnPrediction.h"

namespace Zanter {

/// The network component of a skater. The client's match adds it to the root of the pawn's template; a server updates
/// its pawns without it.
///
/// All pawns start as replicas that follow the server's state. The pawn that the server gives to this client's player
/// gets a brain and a first-person body and, if prediction is enabled, is simulated ahead of the server.
class ProtoNetworkComponent final : public PawnNetworkComponent, public IDebugText {
public:
  /// Uses the first character if `spawnInfo` names none, as in developers' requests. Throws the same exceptions as
  /// PawnProto.
  void InitializePawn(const SpawnInfoMessageData& spawnInfo) override;
  /// Initializes the pawn for any simulation world. `world` must outlive this component.
  void InitializePawn(ISimulationWorld& world, const SpawnInfoMessageData& spawnInfo, const PawnDescriptor& descriptor,
                      std::unique_ptr<BaseMovementSystemHandler> movement);
  void GiveControl(bool enableLocalPrediction) override;
  // These start and end the control by a bot. The game server replaces absent players itself, so only tests call them.
  void EnableBotMode();
  void DisableBotMode();

  // Null before InitializePawn.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto.get(); }
  Zanter::GameplayTelemetry& GameplayTelemetry() { return m_GameplayTelemetry; }
  PawnBase* Pawn() const override { return m_PawnProto.get(); }
  PawnBlackboard* BlackBoard() const override { return m_PawnProto ? &m_PawnProto->ProtoBB() : nullptr; }
  Ref<const PawnDescriptor> Descriptor() const { return m_PawnDescriptor; }
  /// Null for pawns that follow the server's state.
  PawnPrediction* Prediction() const { return m_Prediction.get(); }
  bool IsPredictionEnabled() const { return m_Prediction != nullptr; }
  bool Suspended() const override { return !m_PawnProto || m_PawnProto->IsSuspended(); }

  /// Used before the match runs: updates the pawn's brain, but doesn't move the pawn.
  void StartupCommandTick(const GameTime& commandTime);

  // A state for the wrong kind of pawn (local or remote) is logged as an error and ignored.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick);
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction);

  /// Describes the pawn's team and position.
  std::string DebugText() const override;

private:
  static constexpr uint32_t NoNumber = 0x7FFFFFFF;  // network id of pawns outside matches

  void OnPause() override { SetAnimationSpeed(0); }
  void OnUnpause() override { SetAnimationSpeed(1); }
  void OnDestroying() override;
  void OnSuspend() override { m_PawnProto->OnSuspend(); }
  void OnUnsuspend() override { m_PawnProto->OnUnsuspend(); }
  void FillBlackboard(const SpawnInfoMessageData& spawnInfo);
  void CreateAndRegisterHandlers();
  void AddEffects();
  void AddAudio(const SpawnInfoMessageData& spawnInfo);
  void SetAnimationSpeed(float speed) const;
  bool IsLocalPlayer() const { return m_PawnProto && m_PawnProto->ProtoBB().m_IsLocalPlayer; }

  Ref<const PawnDescriptor> m_PawnDescriptor;
  Zanter::GameplayTelemetry m_GameplayTelemetry;  // must outlive the pawn, whose abilities report to it
  std::unique_ptr<Zanter::PawnProto> m_PawnProto;
  std::unique_ptr<PawnPrediction> m_Prediction;
};

}  // namespace Zanter
