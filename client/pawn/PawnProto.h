#pragma once
#include "client/abilities/AbilitySystemHandler.h"
#include "client/match/BotDifficulty.h"
#include "client/netcode/messages/ProtoStateLocalMessageData.h"
#include "client/netcode/messages/ProtoStateRemoteMessageData.h"
#include "client/netcode/messages/SpawnInfoMessageData.h"
#include "client/pawn/BaseMovementSystemHandler.h"
#include "client/pawn/ISimulationWorld.h"
#include "client/pawn/PawnBase.h"
#include "client/pawn/PawnContext.h"
#include "client/pawn/PawnPredictionContext.h"
#include "client/pawn/ProtoBlackboard.h"
#include "engine/event/Event.h"

#include <memory>

namespace Engine {
class Walker;
}

namespace Zanter {

class BehaviorData;
class PawnDescriptor;

/// A skater. All that it does lies in its handlers, which it calls in a fixed order: in each tick its abilities, then
/// its movement, then its physics. Client and server make the same pawn; a client adds handlers for what is seen and
/// heard, and those are never called in ticks.
///
/// What moves is the node with the walker. It outlives the pawn, and so does the world.
class PawnProto final : public PawnBase {
public:
  /// Throws std::invalid_argument when the character has no settings, or the node no walker.
  PawnProto(ISimulationWorld& world, Node& owner, const SpawnInfoMessageData& spawnInfo,
            const PawnDescriptor& descriptor, std::unique_ptr<BaseMovementSystemHandler> movement);
  ~PawnProto() override;

  /// Each place in the table is taken once. Who comes second is reported and dropped.
  void RegisterHandler(std::unique_ptr<BaseHandler> handler);
  /// None when nobody has registered it.
  BaseHandler* GetHandler(HandlerID id) const;
  /// The new one takes the old one's place in every order.
  void ReplaceMovement(std::unique_ptr<BaseMovementSystemHandler> movement);
  /// It belongs to this client's player from now on. With prediction it moves at once, without it when the server says.
  void GiveControl(bool enableLocalPrediction);
  bool IsLocalPredictionEnabled() const { return m_IsLocalPredictionEnabled; }

  // Time
  // ---------------------------------------------------------------------------------------------------------------

  void OnUpdate(float deltaTime) override;
  void OnLateUpdate(float deltaTime) override;
  void OnCommandTick(const GameTime& commandTime) override;

  // What the server tells, and what is predicted
  // -----------------------------------------------------------------------

  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction);
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick);
  void FillPredictedProtoState(ProtoStateLocalMessageData& state) const;

  // Facts
  // --------------------------------------------------------------------------------------------------------------

  uint32_t NetworkID() const { return m_NetworkID; }
  uint8_t PlayerID() const { return m_playerID; }
  const std::string& GetName() const override { return m_Name; }
  uint8_t GetTeamId() const override { return m_Blackboard.m_TeamId; }
  const std::string& AssignedSpawnPointID() const { return m_AssignedSpawnPointID; }
  float Height() const;

  bool IsBot() const { return m_IsBot; }
  /// From bot to player and back: players may leave and return.
  void SetBot(bool isBot) { m_IsBot = isBot; }
  BotDifficulty Difficulty() const { return m_BotDifficulty; }
  /// These are listed and get scores.
  bool IsPlayerOrPlayerReplacement() const;
  bool IsNPC() const { return !IsPlayerOrPlayerReplacement(); }

  bool IsSuspended() const { return m_IsSuspended; }
  void SetSuspended(bool isSuspended) { m_IsSuspended = isSuspended; }
  bool IsDead() const { return GetAttributeValue(GameplayAttributeType::Health) <= 0; }
  bool IsDeadOrSuspended() const { return m_IsSuspended || IsDead(); }
  Event<>& OnDeath() { return m_OnDeath; }
  Event<>& OnRespawn() { return m_OnRespawn; }

  float GetAttributeValue(GameplayAttributeType type) const { return m_AbilitySystem->Attributes()[type].Value(); }
  bool HasAllTags(AbilityTags tags) const { return HasAll(m_AbilitySystem->CurrentTags(), tags); }
  bool HasAtLeastOneTag(AbilityTags tags) const { return HasAny(m_AbilitySystem->CurrentTags(), tags); }
  bool DoesNotHaveTags(AbilityTags tags) const { return !HasAtLeastOneTag(tags); }

  /// The control zones in which the server sees this client's own pawn.
  const std::vector<TypeSafeID<INetworkedState>>& ControlZonesThatPlayerIsIn() const { return m_ControlZones; }
  uint32_t IncrementAttackId() { return ++m_AttackId; }

  // Parts
  // --------------------------------------------------------------------------------------------------------------

  ISimulationWorld& World() const { return m_World; }
  const PawnDescriptor& Descriptor() const { return m_Descriptor; }
  Node& GetNode() const;
  Walker& CharacterController() const { return *m_CharacterController; }
  const PawnSettings& Settings() const { return m_Settings; }
  PawnContext& Context() { return m_Context; }
  ProtoBlackboard& Blackboard() { return m_Blackboard; }
  const ProtoBlackboard& Blackboard() const { return m_Blackboard; }
  AbilitySystemHandler& AbilitySystem() const { return *m_AbilitySystem; }
  BaseMovementSystemHandler& Movement() const { return *m_Movement; }

private:
  using HandlerList = std::vector<BaseHandler*>;

  /// With a message of each kind, as all handlers take them.
  template <class... A> void LoadInHandlers(const A&... arguments) {
    for (const auto& handler : m_Handlers) handler->LoadProtoState(arguments...);
  }

  /// Whoever touches them has touched that pawn.
  void ClaimColliders(PawnProto* pawn) const;

  ISimulationWorld& m_World;
  const Ref<Walker> m_CharacterController;
  const PawnDescriptor& m_Descriptor;
  const PawnSettings& m_Settings;
  PawnContext m_Context;
  ProtoBlackboard m_Blackboard;

  std::vector<std::unique_ptr<BaseHandler>> m_Handlers;  // in the order in which they were registered
  HandlerList m_UpdateList, m_LateUpdateList, m_CommandTickList;
  AbilitySystemHandler* m_AbilitySystem = nullptr;
  BaseMovementSystemHandler* m_Movement = nullptr;

  const uint32_t m_NetworkID;
  const uint8_t m_playerID;  // the seat that the server gave it
  const std::string m_Name, m_AssignedSpawnPointID;
  const BotDifficulty m_BotDifficulty;
  const BehaviorData* const m_BehaviorData;  // none for players
  bool m_IsBot;
  bool m_IsSuspended = false;
  bool m_IsLocalPredictionEnabled = false;
  uint32_t m_AttackId = 0;
  std::vector<TypeSafeID<INetworkedState>> m_ControlZones;
  Event<> m_OnDeath, m_OnRespawn;
};

}  // namespace Zanter
