#pragma once
#include "client/game/pawn/view/GameplayTelemetry.h"
#include "engine/object/IDebugText.h"
#include "shared/pawn/core/PawnNetworkComponent.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/prediction/PawnPrediction.h"

namespace Zanter {

/// The skater's. The client's match adds it to the root of the pawn's template; a server drives its pawns itself.
///
/// All pawns begin as replicas, which follow the server's word. One of them is given to this client's player and gets a
/// brain, a first-person body and, with prediction, its own future.
class ProtoNetworkComponent final : public PawnNetworkComponent, public IDebugText {
public:
  /// A record that names no character, as those that developers ask for, gets the first. Throws like PawnProto.
  void InitializePawn(const SpawnInfoMessageData& spawnInfo) override;
  /// The same in any world, which outlives this component.
  void InitializePawn(ISimulationWorld& world, const SpawnInfoMessageData& spawnInfo, const PawnDescriptor& descriptor,
                      std::unique_ptr<BaseMovementSystemHandler> movement);
  void GiveControl(bool enableLocalPrediction) override;
  // When a bot plays in the player's place, and when he is back.
  void EnableBotMode();
  void DisableBotMode();

  // None before InitializePawn.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto.get(); }
  Zanter::GameplayTelemetry& GameplayTelemetry() { return m_GameplayTelemetry; }
  PawnBase* Pawn() const override { return m_PawnProto.get(); }
  PawnBlackboard* BlackBoard() const override { return m_PawnProto ? &m_PawnProto->ProtoBB() : nullptr; }
  Ref<const PawnDescriptor> Descriptor() const { return m_PawnDescriptor; }
  /// None for pawns that follow the server's word.
  PawnPrediction* Prediction() const { return m_Prediction.get(); }
  bool IsPredictionEnabled() const { return m_Prediction != nullptr; }
  bool Suspended() const override { return !m_PawnProto || m_PawnProto->IsSuspended(); }

  /// Before the match runs: the brain works, but the pawn doesn't move.
  void StartupCommandTick(const GameTime& commandTime);

  // A state for the wrong kind of pawn is reported and dropped.
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick);
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction);

  /// Its team, and where it is.
  std::string DebugText() const override;

private:
  static constexpr uint32_t NoNumber = 0x7FFFFFFF;  // the id of pawns outside of matches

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
  Zanter::GameplayTelemetry m_GameplayTelemetry;  // outlives the pawn, whose abilities report to it
  std::unique_ptr<Zanter::PawnProto> m_PawnProto;
  std::unique_ptr<PawnPrediction> m_Prediction;
};

}  // namespace Zanter
