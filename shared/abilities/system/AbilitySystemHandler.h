#pragma once
#include "shared/abilities/data/GameplayAttributeDefinitions.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/system/AbilityEventMap.h"
#include "shared/netcode/messages/pawn/UnsentPawnState.h"
#include "shared/pawn/core/BaseHandler.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <memory>
#include <mutex>

namespace Zanter {

class AbilityPoolManager;
class AbilityRequest;
class ActiveGameplayEffects;
class BaseAbility;
class GameplayEffect;
class GameplayEffectRequest;
class HitReactionAbilityData;
struct AbilityMessageData;
struct BaseAbilityStateMessageData;
struct ControlInputClass;
template <class T> class IndexedObjectPool;

/// Until which command tick an ability can't start again.
struct CooldownHandle {
  const BaseAbilityData* m_AbilityIdentifier = nullptr;
  int32_t m_EndTick = 0;

  bool IsCooldownElapsed(const GameTime& now) const { return now.m_tick >= m_EndTick; }
  /// In seconds.
  float GetRemainingCooldownTime(const GameTime& now) const {
    return float(int64_t(m_EndTick) - now.m_tick) * now.TickInterval();
  }
};

/// What the abilities of a pawn tell those who show, sound and count them. All are raised inside the pawn's tick, and
/// once, however often a client plays that tick again. Only `m_EffectApplied` is raised each time.
struct AbilitySystemEvents {
  Event<FeedbackTableIdentifier, const BaseAbility&> m_FeedbackRequested;
  Event<const BaseAbility&> m_FeedbackWithdrawn;  // all that the ability has requested
  Event<const BaseAbilityData&> m_AbilityUsed;
  Event<const BaseAbilityData&, float> m_AbilityEnded;  // after so many seconds
  Event<> m_ShootStateEntered;                          // by a ranged attack
  Event<const GameplayEffect&, float> m_EffectApplied;  // its attribute has changed by so much
};

/// Runs the abilities, gameplay effects, tags and attributes of one pawn. It is the first handler of each tick: it
/// takes the queued requests, updates the abilities, and lets them fill the pawn's context for movement, physics and
/// camera.
///
/// The same code runs in three roles. On the server it decides. On the player's own pawn it predicts, and reconciles
/// with each snapshot (AbilityPrediction.cpp). On everybody else's it mirrors the one ability that animates them.
class AbilitySystemHandler final : public BaseHandler {
public:
  enum class AbilitySubSystemType : int32_t { None = 0, Abilities = 1, Effects = 2, Attributes = 4 };
  enum class AbilitiesUpdateType : int32_t { None, Full, Local, Remote };
  static constexpr auto AllSubSystems = AbilitySubSystemType(7);
  static constexpr size_t MaxAbilityCount = 10;

  explicit AbilitySystemHandler(AbilitySubSystemType subSystems);
  ~AbilitySystemHandler() override;

  HandlerID GetHandlerID() const override { return HandlerID::AbilitySystem; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::CommandTick; }
  void OnCommandTick(const GameTime& time, PawnContext& context) override;
  /// Only a pawn that is controlled here runs gameplay effects.
  void OnGiveControl() override;
  void OnDestroying() override;

  void EnableLocalPrediction() { m_AbilitiesUpdateType = AbilitiesUpdateType::Local; }
  AbilitiesUpdateType AbilityUpdateType() const { return m_AbilitiesUpdateType; }
  bool IsLocalPredictionEnabled() const { return m_AbilitiesUpdateType == AbilitiesUpdateType::Local; }
  bool HasAuthority() const { return m_AbilitiesUpdateType == AbilitiesUpdateType::Full; }

  // Requests, for the next tick. Any thread.

  /// Pushes a request for each entry that matches the command. Brain and server call it before each tick of the pawn.
  void LaunchAbilities(const AbilityLaunchTable& table, const ControlInputClass& command);
  void PushAbilityRequest(ClientAbilityStatus status, AbilityRequestType type, const BaseAbilityData* data,
                          const BaseAbilityStateMessageData* state = nullptr);
  /// The table by which the command of the last tick started abilities; null if none did.
  const AbilityLaunchTable* LaunchTable() const { return m_LaunchTable; }
  // An empty request, which the caller fills. None when the sub-system is off.
  AbilityRequest* CreateAbilityRequest();
  GameplayEffectRequest* RequestGameplayEffectRequest();
  /// While it is set, every ability stops in its next tick.
  void SetShouldCancellAll(bool shouldCancel) { m_ShouldCancelAll = shouldCancel; }
  bool ShouldCancellAll() const { return m_ShouldCancelAll; }

  // Queries

  GameplayAttributes& Attributes() { return m_Attributes; }
  const GameplayAttributes& Attributes() const { return m_Attributes; }
  // The largest float, and an error, for an attribute that it doesn't have. The ratio is that to the upper bound.
  float GetAttributeValue(GameplayAttributeType type) const;
  float GetAttributeRatio(GameplayAttributeType type) const;

  /// Those that were gathered in the tick before, and those of what has started in this one.
  AbilityTags CurrentAbilityTags() const { return m_Tags.m_AbilityTags; }
  bool HasAllTags(AbilityTags tags, bool lastFrame = false) const { return HasAll(TagsOf(lastFrame), tags); }
  bool HasAtLeastOneTag(AbilityTags tags, bool lastFrame = false) const { return HasAny(TagsOf(lastFrame), tags); }
  bool DoesNotHaveTags(AbilityTags tags, bool lastFrame = false) const { return !HasAtLeastOneTag(tags, lastFrame); }
  /// Abilities that can raise one of these don't start.
  AbilityTags LockedAbilityTags() const { return m_LockedAbilityTags; }
  bool HasLockedAbilityTags(AbilityTags tags) const { return HasAny(m_LockedAbilityTags, tags); }

  /// In the order in which they started.
  const std::vector<AbilityHandle>& ActiveAbilities() const { return m_ActiveAbilities; }
  size_t ActiveAbilityCount() const { return m_ActiveAbilities.size(); }
  template <class Visit> void ForEachActiveAbility(Visit visit) const {
    for (size_t i = 0; i < m_ActiveAbilities.size(); ++i) {
      if (BaseAbility* ability = GetActiveAbility(i)) visit(*ability);
    }
  }
  /// The first that passes the test, or none.
  template <class Test> BaseAbility* FindAbility(Test test) const {
    for (size_t i = 0; i < m_ActiveAbilities.size(); ++i) {
      BaseAbility* ability = GetActiveAbility(i);
      if (ability && test(*ability)) return ability;
    }
    return nullptr;
  }
  BaseAbility* FindActiveAbility(const BaseAbilityData* data) const;
  bool IsAbilityCurrentlyActive(const BaseAbilityData* data) const { return FindActiveAbility(data) != nullptr; }
  /// -1 when it isn't active.
  int32_t GetActiveAbilityStartTick(const BaseAbilityData* data) const;
  AbilityHandle GetActiveAbilityHandle(const BaseAbility& ability) const;
  void BuildDebugAbilitiesList(std::vector<const BaseAbility*>& abilities) const;
  /// The first with an animation phase: the one that other players see. Or none.
  const BaseAbility* AnimatingAbility() const;
  /// The remaining seconds become -1 when it isn't.
  bool IsAbilityOnCooldown(const BaseAbilityData* data, float& remainingTime) const;

  AbilityEventMap& EventMap() { return m_EventMap; }
  AbilitySystemEvents& Events() { return m_Events; }

  // Snapshots

  void FillProtoState(ProtoStateLocalMessageData& state) const override;
  void FillProtoState(ProtoStateMessageData& state) const override;
  void FillProtoState(ProtoStateRemoteMessageData& state) const;
  void LoadProtoState(const ProtoStateLocalMessageData& state, int32_t serverTick,
                      const PawnPredictionContext& prediction) override;
  void LoadProtoState(const ProtoStateRemoteMessageData& state, int32_t serverTick) override;
  using BaseHandler::LoadProtoState;

  /// The first ability that ran on the server but not in the prediction of the same tick: its id in the table, or -1.
  int32_t EvaluateRollbackingAbility(const ProtoStateLocalMessageData& server,
                                     const ProtoStateLocalMessageData& predicted) const;
  /// The first that differs, or None.
  static GameplayAttributeType EvaluateRollbackingAttribute(const ProtoStateLocalMessageData& server,
                                                            const ProtoStateLocalMessageData& predicted);

  // The server's part (AbilityAuthority.cpp)

  /// From now on it also runs cooldowns and effects, and lets its abilities act through the world's IAbilityAuthority.
  void EnableAuthority();
  /// In the next tick, after what the pawn's own command starts: so no command escapes a reaction.
  void StartAbility(const BaseAbilityData* data, AbilityHandle parameters = {});
  void StartHitReaction(const HitReactionAbilityData* data, PawnProto& instigator);
  void StopAbility(const BaseAbilityData* data);
  /// All but the regeneration of resources stop in the next tick.
  void CancelAllAbilities();
  /// At once, with that amount. A periodic effect begins to live.
  void ApplyGameplayEffect(const GameplayEffectData& effect, float value, PawnProto* instigator);
  void ClearGameplayEffects();
  /// To those with which the character starts.
  void InitializeAttributes();
  void SetLockedAbilityTags(AbilityTags tags);
  void ClearCooldown(const BaseAbilityData* data);

private:
  /// A run that has ended here, which the server may still list.
  struct AbilityPrediction {
    int32_t m_AbilityDataID, m_StartTick, m_EndTick;
  };
  /// Of a server that acknowledges no commands, the oldest are forgotten.
  static constexpr size_t MaxStoppedPredictions = 64;

  void OnInitialize(PawnProto& owner) override;
  void InitializeAbilities();
  void InitializeEffects();
  bool Has(AbilitySubSystemType subSystem) const { return int32_t(m_EnabledSubSystems) & int32_t(subSystem); }
  AbilityTags TagsOf(bool lastFrame) const { return lastFrame ? m_Tags.m_LastFramesAbilityTags : m_Tags.m_AbilityTags; }
  const GameTime& CommandTime() const;
  /// None, and an error, when the pools don't know it.
  BaseAbility* GetActiveAbility(size_t position) const;

  // A tick
  void ProcessPendingAbilityRequests(const PawnContext& context);
  void ProcessRequest(const AbilityRequest& request, const PawnContext& context);
  void ProcessStartRequest(const AbilityRequest& request);
  AbilityHandle RequestAbility(const BaseAbilityData& data, int32_t startTick, BaseAbility*& ability);
  bool CanStart(const BaseAbilityData& data) const;
  void MakeRoomFor(const BaseAbility& ability) const;
  void UpdateAbilities(float deltaTime, PawnContext& context);
  bool ShouldStop(const BaseAbility& ability, const PawnContext& context) const;
  void StopAbilityAt(size_t position, BaseAbility& ability);
  void RemoveStoppedAbilities();
  void StartCooldown(const BaseAbilityData& data);

  // Prediction
  void FillCooldowns(ProtoStateLocalMessageData& state) const;
  void FillAbilities(ProtoStateLocalMessageData& state) const;
  void LoadAttributes(const ProtoStateMessageData& state);
  void LoadCooldowns(const ProtoStateLocalMessageData& state);
  void LoadListedAbility(const AbilityMessageData& entry, bool isRollback);
  void StopUnlistedAbilities(const ProtoStateLocalMessageData& state);
  void UpdateAbilityStopPredictions(int32_t ackTick);
  void Approve(BaseAbility& ability);
  void RollBack(const ProtoStateLocalMessageData& state, int32_t serverTick);
  void ResumeAbility(const AbilityMessageData& entry);
  AbilityHandle TakeRewoundAbility(int32_t dataID, int32_t startTick);
  void AbandonRewoundAbilities(int32_t tick);
  void RestoreTags(const std::optional<UnsentPawnState::Tags>& tags);
  void PushStop(ClientAbilityStatus status, const BaseAbility& ability);
  /// The run of that entry, or none.
  BaseAbility* GetAbility(const AbilityMessageData& entry) const;
  /// Invalid stands for any type.
  bool IsAbilityRequestQueued(const BaseAbilityData* data, AbilityRequestType type = AbilityRequestType::Invalid) const;
  bool WasAbilityStopPredicted(const AbilityMessageData& entry) const;
  /// Null when that run hasn't ended here, or the server is past its end.
  const AbilityPrediction* FindStopPrediction(int32_t dataID, int32_t startTick) const;
  void OnAbilityStopPrediction(const BaseAbility& ability);

  AbilitySubSystemType m_EnabledSubSystems;
  AbilitiesUpdateType m_AbilitiesUpdateType = AbilitiesUpdateType::None;
  AbilityPoolManager* m_Pools = nullptr;  // the match's

  mutable std::recursive_mutex m_Lock;  // of the pending requests; re-entrant, as a start may push more
  std::unique_ptr<ActiveGameplayEffects> m_Effects;
  std::unique_ptr<IndexedObjectPool<AbilityRequest>> m_AbilityRequestPool;
  std::vector<int32_t> m_PendingAbilityRequestIndexes, m_ProcessedRequestIndexes;  // ids in that pool
  std::vector<int32_t> m_LaunchEntries;                                            // that match in this tick

  std::vector<AbilityHandle> m_ActiveAbilities;
  std::vector<size_t> m_AbilitiesToStopIndexes;  // positions in that list
  std::vector<CooldownHandle> m_ActiveCooldowns;
  std::vector<AbilityPrediction> m_StoppedPredictions;
  bool m_ShouldCancelAll = false;
  /// Those that began after the tick of the last rollback, until the resimulation gets to their start.
  std::vector<AbilityHandle> m_RewoundAbilities;
  bool m_IsResimulating = false;  // the present tick was played before a rollback
  int32_t m_NewestTick = GameTime::InvalidTick;
  const AbilityLaunchTable *m_LaunchTable = nullptr, *m_NextLaunchTable = nullptr;

  GameplayAttributes m_Attributes;
  AbilityTags m_LockedAbilityTags = AbilityTags::None;
  UnsentPawnState::Tags m_Tags;
  AbilityEventMap m_EventMap;
  AbilitySystemEvents m_Events;
};
constexpr bool IsFlags(AbilitySystemHandler::AbilitySubSystemType) { return true; }

}  // namespace Zanter
