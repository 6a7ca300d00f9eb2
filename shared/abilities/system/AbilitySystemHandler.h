#pragma once
#include "shared/abilities/data/GameplayAttributeDefinitions.h"
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/system/AbilityEventMap.h"
#include "shared/netcode/messages/pawn/UnreplicatedPawnState.h"
#include "shared/pawn/core/BaseHandler.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <functional>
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

/// The command tick until which an ability can't be started again.
struct CooldownHandle {
  const BaseAbilityData* m_AbilityIdentifier = nullptr;
  int32_t m_EndTick = 0;

  bool IsCooldownElapsed(const GameTime& now) const { return now.m_tick >= m_EndTick; }
  /// Remaining time in seconds.
  float GetRemainingCooldownTime(const GameTime& now) const {
    return float(int64_t(m_EndTick) - now.m_tick) * now.TickInterval();
  }
};

/// Events about a pawn's abilities, for visuals, sounds and statistics. They are raised during the pawn's tick, and
/// only once, even if a client resimulates the tick after a rollback. The exception is `m_EffectApplied`, which is
/// raised by resimulations too.
struct AbilitySystemEvents {
  Event<FeedbackTableIdentifier, const BaseAbility&> m_FeedbackRequested;
  Event<const BaseAbility&> m_FeedbackWithdrawn;  // withdraws all feedback that the ability has requested
  Event<const BaseAbilityData&> m_AbilityUsed;
  Event<const BaseAbilityData&, float> m_AbilityEnded;  // the second argument is how long it ran, in seconds
  Event<> m_ShootStateEntered;                          // raised by ranged attacks
  Event<const GameplayEffect&, float> m_EffectApplied;  // the second argument is the change of the attribute
};

/// Runs the abilities, gameplay effects, tags and attributes of one pawn. It is the first handler of each tick: it
/// processes the queued requests, updates the abilities, and lets them fill the pawn's context for movement, physics
/// and camera.
///
/// The same code runs in three roles. On the server it has authority (AbilitiesUpdateType::Full). For the player's own
/// pawn it predicts, and reconciles with each snapshot (Local, see AbilityPrediction.cpp). For all other pawns of a
/// client it mirrors the one ability that animates them (Remote).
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
  /// Creates the gameplay effects. Only pawns that are controlled by this process have them.
  void OnGiveControl() override;
  void OnDestroying() override;

  void EnableLocalPrediction() { m_AbilitiesUpdateType = AbilitiesUpdateType::Local; }
  AbilitiesUpdateType AbilityUpdateType() const { return m_AbilitiesUpdateType; }
  bool IsLocalPredictionEnabled() const { return m_AbilitiesUpdateType == AbilitiesUpdateType::Local; }
  bool HasAuthority() const { return m_AbilitiesUpdateType == AbilitiesUpdateType::Full; }

  // Requests for the next tick. These functions may be called from any thread.

  /// Pushes a request for each entry that matches the command. The pawn's brain and the server call it before each tick
  /// of the pawn.
  void LaunchAbilities(const AbilityLaunchTable& table, const ControlInputClass& command);
  void PushAbilityRequest(ClientAbilityStatus status, AbilityRequestType type, const BaseAbilityData* data,
                          const BaseAbilityStateMessageData* state = nullptr);
  /// The launch table that started abilities from the last tick's command, or null if there was none.
  const AbilityLaunchTable* LaunchTable() const { return m_LaunchTable; }
  // These return an empty request, which the caller fills, or null if the sub-system is disabled.
  AbilityRequest* CreateAbilityRequest();
  GameplayEffectRequest* RequestGameplayEffectRequest();
  /// While this is set, every ability is stopped in its next tick.
  void SetShouldCancellAll(bool shouldCancel) { m_ShouldCancelAll = shouldCancel; }
  bool ShouldCancellAll() const { return m_ShouldCancelAll; }

  // Queries

  GameplayAttributes& Attributes() { return m_Attributes; }
  const GameplayAttributes& Attributes() const { return m_Attributes; }
  // If the attributes are disabled or the type is invalid, these log an error and return the largest float. The ratio
  // is relative to the attribute's maximum.
  float GetAttributeValue(GameplayAttributeType type) const;
  float GetAttributeRatio(GameplayAttributeType type) const;

  /// The tags that were collected in the previous tick, plus those of abilities and effects started in this one.
  AbilityTags CurrentAbilityTags() const { return m_Tags.m_AbilityTags; }
  // With `lastFrame`, these use the tags that were collected while the last tick updated the abilities and effects.
  bool HasAllTags(AbilityTags tags, bool lastFrame = false) const { return HasAll(TagsOf(lastFrame), tags); }
  bool HasAtLeastOneTag(AbilityTags tags, bool lastFrame = false) const { return HasAny(TagsOf(lastFrame), tags); }
  bool DoesNotHaveTags(AbilityTags tags, bool lastFrame = false) const { return !HasAtLeastOneTag(tags, lastFrame); }
  /// Abilities that can set one of these tags can't be started.
  AbilityTags LockedAbilityTags() const { return m_LockedAbilityTags; }
  bool HasLockedAbilityTags(AbilityTags tags) const { return HasAny(m_LockedAbilityTags, tags); }

  /// Active abilities in the order in which they started.
  const std::vector<AbilityHandle>& ActiveAbilities() const { return m_ActiveAbilities; }
  size_t ActiveAbilityCount() const { return m_ActiveAbilities.size(); }
  template <class Visit> void ForEachActiveAbility(Visit visit) const {
    for (size_t i = 0; i < m_ActiveAbilities.size(); ++i) {
      if (BaseAbility* ability = GetActiveAbility(i)) visit(*ability);
    }
  }
  /// Returns the first ability for which `test` returns true, or null.
  template <class Test> BaseAbility* FindAbility(Test test) const {
    for (size_t i = 0; i < m_ActiveAbilities.size(); ++i) {
      BaseAbility* ability = GetActiveAbility(i);
      if (ability && test(*ability)) return ability;
    }
    return nullptr;
  }
  BaseAbility* FindActiveAbility(const BaseAbilityData* data) const;
  bool IsAbilityCurrentlyActive(const BaseAbilityData* data) const { return FindActiveAbility(data) != nullptr; }
  /// Returns -1 if the ability isn't active.
  int32_t GetActiveAbilityStartTick(const BaseAbilityData* data) const;
  AbilityHandle GetActiveAbilityHandle(const BaseAbility& ability) const;
  void BuildDebugAbilitiesList(std::vector<const BaseAbility*>& abilities) const;
  /// Returns the first ability with an animation phase, which players see, or null. Soft hit reactions come last.
  /// Abilities for which `accepts` returns false are skipped.
  const BaseAbility* AnimatingAbility(const std::function<bool(const BaseAbility&)>& accepts = {}) const;
  /// Sets `remainingTime` to the remaining seconds, or to -1 if the ability isn't on cooldown.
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

  /// Returns the table id of the first ability that ran on the server but not in the client's prediction of the same
  /// tick, or -1.
  int32_t EvaluateRollbackingAbility(const ProtoStateLocalMessageData& server,
                                     const ProtoStateLocalMessageData& predicted) const;
  /// Returns the first attribute that differs, or None.
  static GameplayAttributeType EvaluateRollbackingAttribute(const ProtoStateLocalMessageData& server,
                                                            const ProtoStateLocalMessageData& predicted);

  // Functions for the server (AbilityAuthority.cpp)

  /// Enables cooldowns and effects, and lets abilities act through the world's IAbilityAuthority.
  void EnableAuthority();
  /// Starts the ability in the next tick, after those that the pawn's own command starts. So a hit reaction also stops
  /// an ability that the player starts in the same tick.
  void StartAbility(const BaseAbilityData* data, AbilityHandle parameters = {});
  void StartHitReaction(const HitReactionAbilityData* data, PawnProto& instigator);
  void StopAbility(const BaseAbilityData* data);
  /// Applies the effect immediately with the amount `value`. A periodic effect becomes active.
  void ApplyGameplayEffect(const GameplayEffectData& effect, float value, PawnProto* instigator);
  void ClearGameplayEffects();
  /// Resets the attributes to the character's initial values.
  void InitializeAttributes();
  void SetLockedAbilityTags(AbilityTags tags);
  void ClearCooldown(const BaseAbilityData* data);
  /// Ends a running cooldown after this time at the latest.
  void ShortenCooldown(const BaseAbilityData* data, float seconds);

private:
  /// A run that has ended on this client but may still be listed in the server's snapshots.
  struct AbilityPrediction {
    int32_t m_AbilityDataID, m_StartTick, m_EndTick;
  };
  /// Limits the list if the server acknowledges no commands. The oldest entries are dropped first.
  static constexpr size_t MaxStoppedPredictions = 64;

  void OnInitialize(PawnProto& owner) override;
  void InitializeAbilities();
  void InitializeEffects();
  bool Has(AbilitySubSystemType subSystem) const { return int32_t(m_EnabledSubSystems) & int32_t(subSystem); }
  AbilityTags TagsOf(bool lastFrame) const { return lastFrame ? m_Tags.m_LastFramesAbilityTags : m_Tags.m_AbilityTags; }
  const GameTime& CommandTime() const;
  /// Returns null and logs an error if the pools don't know the ability.
  BaseAbility* GetActiveAbility(size_t position) const;

  // Steps of a tick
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
  AbilityHandle TakeRolledBackAbility(int32_t dataID, int32_t startTick);
  void AbandonRolledBackAbilities(int32_t tick);
  void RestoreTags(const std::optional<UnreplicatedPawnState::Tags>& tags);
  void PushStop(ClientAbilityStatus status, const BaseAbility& ability);
  /// Returns the run that the entry describes, or null.
  BaseAbility* GetAbility(const AbilityMessageData& entry) const;
  /// Invalid matches requests of any type.
  bool IsAbilityRequestQueued(const BaseAbilityData* data, AbilityRequestType type = AbilityRequestType::Invalid) const;
  bool WasAbilityStopPredicted(const AbilityMessageData& entry) const;
  /// Returns null if that run hasn't ended here, or if the server's acknowledged tick is past its end.
  const AbilityPrediction* FindStopPrediction(int32_t dataID, int32_t startTick) const;
  void OnAbilityStopPrediction(const BaseAbility& ability);

  AbilitySubSystemType m_EnabledSubSystems;
  AbilitiesUpdateType m_AbilitiesUpdateType = AbilitiesUpdateType::None;
  AbilityPoolManager* m_Pools = nullptr;  // owned by the match

  mutable std::recursive_mutex m_Lock;  // protects the requests; recursive, because starting an ability may add more
  std::unique_ptr<ActiveGameplayEffects> m_Effects;
  std::unique_ptr<IndexedObjectPool<AbilityRequest>> m_AbilityRequestPool;
  std::vector<int32_t> m_PendingAbilityRequestIndexes, m_ProcessedRequestIndexes;  // ids in that pool
  std::vector<int32_t> m_LaunchEntries;  // indexes of the entries that match in this tick

  std::vector<AbilityHandle> m_ActiveAbilities;
  std::vector<size_t> m_AbilitiesToStopIndexes;  // positions in m_ActiveAbilities
  std::vector<CooldownHandle> m_ActiveCooldowns;
  std::vector<AbilityPrediction> m_StoppedPredictions;
  bool m_ShouldCancelAll = false;
  /// Abilities that started after the tick of the last rollback. They wait here until the resimulation reaches their
  /// start.
  std::vector<AbilityHandle> m_RolledBackAbilities;
  bool m_IsResimulating = false;  // the current tick was already simulated before a rollback
  int32_t m_NewestTick = GameTime::InvalidTick;
  const AbilityLaunchTable *m_LaunchTable = nullptr, *m_NextLaunchTable = nullptr;

  GameplayAttributes m_Attributes;
  AbilityTags m_LockedAbilityTags = AbilityTags::None;
  UnreplicatedPawnState::Tags m_Tags;
  AbilityEventMap m_EventMap;
  AbilitySystemEvents m_Events;
};
constexpr bool EnableBitOperators(AbilitySystemHandler::AbilitySubSystemType) { return true; }

}  // namespace Zanter
