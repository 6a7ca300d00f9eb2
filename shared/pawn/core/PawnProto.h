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

/// A skater. All that it does lies in its handlers, which it calls in a fixed order: in each tick its abilities, then
/// its movement, then its physics. Client and server make the same pawn; a client adds handlers for what is seen and
/// heard, and those are never called in ticks.
///
/// What moves is the node with the character controller. It outlives the pawn, and so does the world.
class PawnProto final : public PawnBase, public IPawnAITarget {
public:
  /// Throws std::invalid_argument when the character has no settings, or the node no character controller.
  PawnProto(ISimulationWorld& world, Node& owner, const SpawnInfoMessageData& spawnInfo,
            const PawnDescriptor& descriptor, std::unique_ptr<BaseMovementSystemHandler> movement);
  ~PawnProto() override;

  /// Each place in the table is taken once. Who comes second is reported and dropped.
  void RegisterHandler(std::unique_ptr<BaseHandler> handler);
  /// None when nobody has registered it.
  BaseHandler* GetHandler(HandlerID id) const { return m_HandlerTable[size_t(id)].get(); }
  /// The new one takes the old one's place in every order. Both must have the same id.
  void ReplaceHandler(BaseHandler* previous, std::unique_ptr<BaseHandler> handler);
  // Whether a pawn that isn't predicted glides between the server's words or jumps to each.
  void EnableInterpolation(const GameTime& renderTime);
  void DisableInterpolation();
  /// It belongs to this client's player from now on. With prediction it moves at once, without it when the server says.
  void GiveControl(bool enableLocalPrediction);
  bool IsLocalPredictionEnabled() const { return m_IsLocalPredictionEnabled; }

  // What the server tells, and what is predicted

  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction);
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick);
  void FillPredictedProtoState(ProtoStateLocalMessageData& state) const;

  // Facts

  uint32_t NetworkID() const { return m_NetworkID; }
  uint8_t PlayerID() const { return m_playerID; }
  const std::string& GetName() const override { return m_Name; }
  uint8_t GetTeamId() const override { return m_Blackboard.m_TeamId; }
  const std::string& AssignedSpawnPointID() const { return m_AssignedSpawnPointID; }
  float Height() const;
  /// Zero: a skater's motion is its movement handler's.
  Vec3 GetVelocity() const override { return {}; }

  bool IsBot() const override { return m_IsBot; }
  // From player to bot and back: players may leave and return.
  void SetupBotMode() { m_IsBot = true; }
  void TearDownBotMode() { m_IsBot = false; }
  BotDifficulty Difficulty() const { return m_BotDifficulty; }
  /// None for players.
  const Zanter::BehaviorData* BehaviorData() const { return m_BehaviorData; }
  /// What a bot's tactic is after. Whoever sets it takes it back before it goes.
  const IAITarget* m_AssignedTacticTarget = nullptr;
  /// These are listed and get scores.
  bool IsPlayerOrPlayerReplacement() const;
  bool IsNPC() const { return !IsPlayerOrPlayerReplacement(); }

  bool IsSuspended() const { return m_IsSuspended; }
  void OnSuspend() { m_IsSuspended = true; }
  void OnUnsuspend() { m_IsSuspended = false; }
  bool IsDead() const { return GetAttributeValue(GameplayAttributeType::Health) <= 0; }
  bool IsDeadOrSuspended() const { return m_IsSuspended || IsDead(); }
  /// It has left the space in which one plays. Arenas that don't tell theirs have no outside.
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
  /// They come over it in its next tick; until then their amounts may be changed in the request. None, and nothing
  /// happens, on a pawn that runs no effects.
  GameplayEffectRequest* PushGameplayEffectRequest(GameplayEffectSpan effects, PawnProto* instigator);

  /// The control zones in which the server sees this client's own pawn.
  const std::vector<TypeSafeID<INetworkedState>>& ControlZonesThatPlayerIsIn() const { return m_ControlZones; }
  uint32_t IncrementAttackId() { return ++m_AttackId; }

  /// None without a brain that has it.
  BrainServiceBase* GetBrainService(BrainServiceID id) const;
  /// Has the action called whenever that service of the pawn's brain is done. Gives the service; none without a brain
  /// that has it.
  BrainServiceBase* RegisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) const;
  void UnregisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) const;

  // Parts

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

  // For the state recorder: the pawn's own records, and the tracks on which its parts put theirs.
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

  /// Of those that every pawn has.
  template <class T> T& Handler(HandlerID id) const { return static_cast<T&>(*GetHandler(id)); }
  /// With a message of each kind, as all handlers take them.
  template <class... A> void LoadInHandlers(const A&... arguments) {
    for (BaseHandler* handler : m_RegisteredHandlerList) handler->LoadProtoState(arguments...);
  }
  void LoadCommonProtoState(const ProtoStateMessageData& state, int32_t serverTick);

  /// Whoever touches them has touched that pawn.
  void ClaimColliders(PawnProto* pawn) const;

  ISimulationWorld& m_World;
  const Ref<Engine::CharacterController> m_CharacterController;
  const PawnDescriptor& m_Descriptor;
  const PawnSettings& m_Settings;
  PawnContext m_Context;
  ProtoBlackboard m_Blackboard;
  const std::unique_ptr<ScrutelData> m_PawnScrutelData;

  std::array<std::unique_ptr<BaseHandler>, size_t(HandlerID::Count)> m_HandlerTable;  // by HandlerID
  // In the order in which they were registered: all of them, and those that each pass calls
  HandlerList m_RegisteredHandlerList, m_HandlerUpdateList, m_HandlerLateUpdateList, m_HandlerCommandTickList;

  const uint32_t m_NetworkID;
  const uint8_t m_playerID;  // the seat that the server gave it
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
