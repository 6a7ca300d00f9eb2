#pragma once
#include "engine/event/Event.h"
#include "shared/abilities/system/AbilitySystemHandler.h"
#include "shared/bots/data/AITarget.h"
#include "shared/match/data/BotDifficulty.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateLocalMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateRemoteMessageData.h"
#include "shared/pawn/core/ISimulationWorld.h"
#include "shared/pawn/core/PawnBase.h"
#include "shared/pawn/core/PawnContext.h"
#include "shared/pawn/core/ProtoBlackboard.h"
#include "shared/pawn/movement/BaseMovementSystemHandler.h"
#include "shared/pawn/prediction/PawnPredictionContext.h"

#include <array>
#include <memory>

namespace Engine {
class CharacterController;
}

namespace Zanter {

class BehaviorData;
class BrainServiceBase;
class PawnDescriptor;
enum class BrainServiceID : int32_t;

/// A skater. Its behaviour is implemented by handlers, which it calls in a fixed order: in each tick first the
/// abilities, then movement, then physics. Client and server create the same pawn. A client adds handlers for visuals
/// and sounds, which aren't called in ticks.
///
/// The node with the character controller is what moves. The node and the world must outlive the pawn.
class PawnProto final : public PawnBase, public IPawnAITarget {
public:
  /// Throws std::invalid_argument if the character has no settings, or the node has no character controller.
  PawnProto(ISimulationWorld& world, Node& owner, const SpawnInfoMessageData& spawnInfo,
            const PawnDescriptor& descriptor, std::unique_ptr<BaseMovementSystemHandler> movement);
  ~PawnProto() override;

  /// Logs an error and drops the handler if its id is already registered.
  void RegisterHandler(std::unique_ptr<BaseHandler> handler);
  /// Returns null if no handler with this id is registered.
  BaseHandler* GetHandler(HandlerID id) const { return m_HandlerTable[size_t(id)].get(); }
  /// Replaces a handler by another with the same id, which is then called in the same order.
  void ReplaceHandler(BaseHandler* previous, std::unique_ptr<BaseHandler> handler);
  // Determines whether a pawn that isn't predicted moves smoothly between the received positions, or jumps to each.
  void EnableInterpolation(const GameTime& renderTime);
  void DisableInterpolation();
  /// Makes this the pawn of the local player. With prediction it reacts to commands immediately, without it only when
  /// the server's state arrives.
  void GiveControl(bool enableLocalPrediction);
  bool IsLocalPredictionEnabled() const { return m_IsLocalPredictionEnabled; }

  // Replicated and predicted state

  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction);
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick);
  void FillPredictedProtoState(ProtoStateLocalMessageData& state) const;

  // Properties

  uint32_t NetworkID() const { return m_NetworkID; }
  uint8_t PlayerID() const { return m_playerID; }
  const std::string& GetName() const override { return m_Name; }
  uint8_t GetTeamId() const override { return m_Blackboard.m_TeamId; }
  const std::string& AssignedSpawnPointID() const { return m_AssignedSpawnPointID; }
  float Height() const;
  /// Always zero, because skaters are moved by their movement handler and not by the physics engine.
  Vec3 GetVelocity() const override { return {}; }

  bool IsBot() const override { return m_IsBot; }
  // These switch between player and bot, as players can leave and return.
  void SetupBotMode() { m_IsBot = true; }
  void TearDownBotMode() { m_IsBot = false; }
  BotDifficulty Difficulty() const { return m_BotDifficulty; }
  /// Null for players.
  const Zanter::BehaviorData* BehaviorData() const { return m_BehaviorData; }
  /// Target of a bot's current tactic, or null. The tactic that sets it must reset it before the target is destroyed.
  const IAITarget* m_AssignedTacticTarget = nullptr;
  /// These pawns are listed on the scoreboard and get scores.
  bool IsPlayerOrPlayerReplacement() const;
  bool IsNPC() const { return !IsPlayerOrPlayerReplacement(); }

  bool IsSuspended() const { return m_IsSuspended; }
  void OnSuspend() { m_IsSuspended = true; }
  void OnUnsuspend() { m_IsSuspended = false; }
  bool IsDead() const { return GetAttributeValue(GameplayAttributeType::Health) <= 0; }
  bool IsDeadOrSuspended() const { return m_IsSuspended || IsDead(); }
  /// Returns true if the pawn has left the playable space. Always false if the arena doesn't define one.
  bool IsFallingFromMap() const;
  Event<>& OnDeath() { return m_OnDeath; }
  Event<>& OnRespawn() { return m_OnRespawn; }
  void InvokeDeath() const { m_OnDeath.Raise(); }
  void HandleRespawn() const { m_OnRespawn.Raise(); }

  float GetAttributeValue(GameplayAttributeType type) const { return AbilitySystem().GetAttributeValue(type); }
  float GetHealthRatio() const override { return AbilitySystem().GetAttributeRatio(GameplayAttributeType::Health); }
  AbilityTags GetAbilityTags() const override { return AbilitySystem().CurrentAbilityTags(); }
  FightAttitude GetFightAttitude(const PawnProto& other) const override;
  bool HasAllTags(AbilityTags tags) const { return AbilitySystem().HasAllTags(tags); }
  bool HasAtLeastOneTag(AbilityTags tags) const { return AbilitySystem().HasAtLeastOneTag(tags); }
  bool DoesNotHaveTags(AbilityTags tags) const { return !HasAtLeastOneTag(tags); }
  /// Applies gameplay effects to the pawn in its next tick. Until then, their amounts can be changed in the returned
  /// request. Does nothing and returns null if the pawn runs no effects.
  GameplayEffectRequest* PushGameplayEffectRequest(GameplayEffectSpan effects, PawnProto* instigator);

  /// The control zones that the local player's pawn is in, according to the server.
  const std::vector<TypeSafeID<INetworkedState>>& ControlZonesThatPlayerIsIn() const { return m_ControlZones; }
  uint32_t IncrementAttackId() { return ++m_AttackId; }

  /// Returns null if the pawn has no brain, or if its brain doesn't have the service.
  BrainServiceBase* GetBrainService(BrainServiceID id) const;
  /// Calls the action each time the service of the pawn's brain has finished its update. Returns the service, or null
  /// if the pawn has no brain with this service.
  BrainServiceBase* RegisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) const;
  void UnregisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) const;

  // Components

  ISimulationWorld& World() const { return m_World; }
  const PawnDescriptor& Descriptor() const { return m_Descriptor; }
  Node& GetNode() const;
  Node& GetTransform() const override { return GetNode(); }
  Engine::CharacterController& CharacterController() const { return *m_CharacterController; }
  const PawnSettings& Settings() const { return m_Settings; }
  PawnContext& Context() { return m_Context; }
  ProtoBlackboard& ProtoBB() { return m_Blackboard; }
  const ProtoBlackboard& ProtoBB() const { return m_Blackboard; }
  AbilitySystemHandler& AbilitySystem() const { return Handler<AbilitySystemHandler>(HandlerID::AbilitySystem); }
  BaseMovementSystemHandler& MovementSystemHandler() const {
    return Handler<BaseMovementSystemHandler>(HandlerID::MovementSystem);
  }

  // For the state recorder: the pawn's own records, and the names of the tracks to which its handlers write.
  class ScrutelData;
  const ScrutelData& Recording() const { return *m_PawnScrutelData; }
  const std::string& ScrutelPawnTrackName() const;
  const std::string& ScrutelAbilityTrackName() const;
  const std::string& ScrutelEffectTrackName() const;
  const std::string& ScrutelAnimationTrackName() const;

private:
  using HandlerList = std::vector<BaseHandler*>;

  void OnUpdateInternal(float deltaTime) override;
  void OnLateUpdateInternal(float deltaTime) override;
  void OnCommandTickInternal(const GameTime& commandTime) override;

  /// For handlers that every pawn has.
  template <class T> T& Handler(HandlerID id) const { return static_cast<T&>(*GetHandler(id)); }
  /// Passes the state to all handlers. Overloads exist for each type of message.
  template <class... A> void LoadInHandlers(const A&... arguments) {
    for (BaseHandler* handler : m_RegisteredHandlerList) handler->LoadProtoState(arguments...);
  }
  void LoadCommonProtoState(const ProtoStateMessageData& state, int32_t serverTick);

  /// Sets the pawn that hits on the colliders are attributed to.
  void ClaimColliders(PawnProto* pawn) const;

  ISimulationWorld& m_World;
  const Ref<Engine::CharacterController> m_CharacterController;
  const PawnDescriptor& m_Descriptor;
  const PawnSettings& m_Settings;
  PawnContext m_Context;
  ProtoBlackboard m_Blackboard;
  const std::unique_ptr<ScrutelData> m_PawnScrutelData;

  std::array<std::unique_ptr<BaseHandler>, size_t(HandlerID::Count)> m_HandlerTable;  // indexed by HandlerID
  // Handlers in the order of their registration: all of them, and those called in each pass.
  HandlerList m_RegisteredHandlerList, m_HandlerUpdateList, m_HandlerLateUpdateList, m_HandlerCommandTickList;

  const uint32_t m_NetworkID;
  const uint8_t m_playerID;  // index that the server assigned to the player
  const std::string m_Name, m_AssignedSpawnPointID;
  const BotDifficulty m_BotDifficulty;
  const Zanter::BehaviorData* const m_BehaviorData;
  bool m_IsBot;
  bool m_IsSuspended = false;
  bool m_IsLocalPredictionEnabled = false;
  uint32_t m_AttackId = 0;
  std::vector<TypeSafeID<INetworkedState>> m_ControlZones;
  Event<> m_OnDeath, m_OnRespawn;
};

}  // namespace Zanter
