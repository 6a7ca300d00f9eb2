#pragma once
#include "engine/event/Callback.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/system/AbilityStatus.h"
#include "shared/netcode/messages/pawn/BaseAbilityStateMessageData.h"
#include "shared/netcode/ticks/GameTime.h"

namespace Engine {
class Collider;
}

namespace Zanter {

class AbilityParameters;
class AbilityRequest;
class AttackCollisionComponent;
class IAbilityAuthority;
class PawnProto;
class WeaponCollider;
struct PawnContext;

/// One run of an ability on one pawn. It plays one of its data's phase containers at a time and writes the active
/// phases into the pawn's context. Each kind of ability adds a small state machine that chooses the container and ends
/// the run.
///
/// Everything that client and server must agree on is in the state record. The record is sent in snapshots and is
/// copied back in a rollback. A resimulation then replays the ticks since, including inputs, effects and ends of
/// abilities.
///
/// Abilities are pooled. The order of calls is Initialize, Start, Update in each tick, Stop, ResetAbility.
class BaseAbility {
public:
  static constexpr int32_t InvalidAbilityId = -1, InvalidPhaseIndex = -1;

  BaseAbility(const BaseAbility&) = delete;
  virtual ~BaseAbility() = default;

  void Initialize(const BaseAbilityData& data, PawnProto& owner, const AbilityRequest& request);
  void Start();
  AbilityStatus Update(float deltaTime);
  void Stop();
  static void ResetAbility(BaseAbility& ability);

  /// Records that the ability's control was pressed again or released.
  void QueueInput() { ++m_State.m_PendingInputs; }
  /// Forces a sub-state, if the kind of ability supports it.
  virtual void ReceiveInput(int32_t /*state*/) {}
  bool IsMarkedForStop() const { return m_IsMarkedForStop; }
  void MarkForStop() { m_IsMarkedForStop = true; }

  // Prediction

  /// Called right after Start: continues from the server's state.
  void ApplyStartRollback(const BaseAbilityStateMessageData& state);
  /// Called before a resimulation: returns to the server's state.
  void ApplyRollback(const BaseAbilityStateMessageData& state);

  /// Marks this run as already simulated up to that tick, perhaps to its end, before it is resimulated.
  void ExpectResimulation(int32_t lastSimulatedTick, bool hasEnded);
  bool WasSimulatedBefore() const { return m_LastSimulatedTick != GameTime::InvalidTick; }
  bool HasEndedBefore() const { return m_HasEndedBefore; }
  /// Returns whether the current tick of this run was simulated before. In such a tick, visuals, sounds and statistics
  /// are skipped.
  bool IsResimulated() const { return WasSimulatedBefore() && CommandTime().m_tick <= m_LastSimulatedTick; }
  /// Ends a run that was rolled back and didn't start again in the resimulation. The ability's own code isn't called
  /// any more.
  void Abandon();

  /// Receives the server's state with every snapshot once the server has approved the ability.
  virtual void OnLoadProtoState(const BaseAbilityStateMessageData&) {}

  ClientAbilityStatus ClientStatus() const { return m_ClientStatus; }
  void Approve() { m_ClientStatus = ClientAbilityStatus::ClientApproved; }

  // Phases

  // These return whether a phase of that kind is active. The last three also return true in the tick after a phase, so
  // that it can be cleaned up.
  bool IsMovementPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_MovementPhaseOverride); }
  bool IsDefensePhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_DefensePhaseOverride); }
  bool IsGameplayEffectPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_GameplayEffectPhaseData); }
  bool IsCameraPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_CameraPhaseOverride); }
  bool IsPhysicPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_PhysicsPhaseOverride); }
  bool IsAnimationPhaseOverriden() const { return HasOrHadPhase(&PhaseDataContainer::m_AnimationPhaseData); }
  bool IsFeedbackPhaseOverriden() const { return HasOrHadPhase(&PhaseDataContainer::m_FeedbackPhaseData); }
  bool IsCollisionPhaseOverriden(WeaponAnchors anchor) const { return FindCollisionPhase(anchor) != nullptr; }

  // Each of these writes the active phase of its kind into the context, or leaves the context unchanged if there is
  // none.
  void FillMovementPhaseOverride(PawnContext& context);
  void FillDefensePhaseOverride(PawnContext& context);
  void FillCameraPhaseOverride(PawnContext& context);
  void FillPhysicPhaseOverride(PawnContext& context);
  void UpdateAnimationPhase(PawnContext& context);
  void UpdateGameplayEffectPhase(PawnContext& context);
  void UpdateFeedbackPhase(PawnContext& context);
  virtual void UpdateCollisionPhase(PawnContext& context, WeaponAnchors anchor);

  /// Returns an empty container if the state's index matches none in the data.
  const PhaseDataContainer& GetCurrentPhaseDataContainer() const {
    const PhaseDataContainer* container =
        m_BaseAbilityData ? m_BaseAbilityData->GetPhaseDataContainer(m_State.m_CurrentPhaseContainerIndex) : nullptr;
    return container ? *container : m_DefaultPhaseDataContainer;
  }
  AbilityTags GetCurrentTags() const { return GetCurrentPhaseDataContainer().GetCurrentTags(ContainerTime()); }
  AbilityTags GetCurrentCancelTags() const {
    return GetCurrentPhaseDataContainer().GetCurrentCancelTags(ContainerTime());
  }

  // Properties

  virtual RunType GetAbilityRunType() const { return RunType::Primary; }
  virtual bool ShouldStopOnDeath() const { return true; }
  virtual std::string GetDebugDescription() const;
  /// Name of the track on which the state recorder shows this ability.
  const std::string& ScrutelTrackName() const;

  PawnProto& Owner() const { return *m_Owner; }
  /// Null while the ability is in its pool.
  const BaseAbilityData* AbilityData() const { return m_BaseAbilityData; }
  /// Id of the ability's data in network messages, or -1 if it isn't in the table.
  int32_t AbilityDataID() const { return m_AbilityDataID; }
  BaseAbilityStateMessageData& AbilityState() { return m_State; }
  const BaseAbilityStateMessageData& AbilityState() const { return m_State; }
  int32_t AbilityId() const { return m_State.m_AbilityId; }
  int32_t StartTick() const { return m_State.m_StartTick; }
  // In seconds: time since the ability started, time since it entered its container, and the container's duration.
  float AbilityTime() const;
  float ContainerTime() const { return m_State.m_PhaseContainerTime; }
  float ContainerDuration() const { return GetCurrentPhaseDataContainer().m_Duration; }
  /// Null unless a server started the ability with parameters.
  Zanter::AbilityParameters* AbilityParameters() const { return m_AbilityParameters; }
  std::span<int32_t> GetAbilityParametersAnimRequestIndices() const;

  /// Called with each collider that its weapons touch during collision phases.
  Callback<void(Collider& other)> m_DetectCollisionDelegate;

protected:
  /// `state` is a member of the derived class.
  explicit BaseAbility(BaseAbilityStateMessageData& state) : m_State(state) {}

  virtual const PhaseDataContainer& GetDefaultPhaseDataContainer() const { return m_DefaultPhaseDataContainer; }
  virtual void OnInitialize(const BaseAbilityData& data) = 0;
  virtual void OnReset() {}
  virtual void OnStart() {}
  virtual void OnStartRollback() {}
  virtual void OnRollback() {}
  virtual AbilityStatus OnUpdate(float /*deltaTime*/) { return AbilityStatus::Running; }
  /// Called instead of OnUpdate on pawns that only follow the server's state.
  virtual AbilityStatus OnCosmeticUpdate(float /*deltaTime*/) { return AbilityStatus::Running; }
  virtual void OnStop() {}

  /// Enters the container. If it is already playing, it starts over.
  void SwitchToNewPhaseDataContainer(const PhaseDataContainer& container);
  void ClearPhaseDataContainer() { SwitchToNewPhaseDataContainer(m_DefaultPhaseDataContainer); }
  bool IsContainerOver() const { return ContainerTime() >= ContainerDuration(); }
  /// Restarts the movement phase.
  void ResetMovementIndex() { m_State.m_CurrentMovementPhaseIndex = InvalidPhaseIndex; }
  /// Returns the hand's collision phase that is active now or was in the previous tick, or null.
  const CollisionPhaseData* FindCollisionPhase(WeaponAnchors anchor) const;
  const Ref<WeaponCollider>& WeaponColliderOf(WeaponAnchors anchor) const { return m_Hands[size_t(anchor)].m_Weapon; }

  /// Returns false if no input is pending.
  bool ConsumeInput();
  void OnAbilitySubStateChange(int32_t previous, int32_t next) const;
  void PushEffects(GameplayEffectSpan effects) const;
  void RequestFeedback(FeedbackTableIdentifier feedback) const;
  void WithdrawFeedback() const;
  /// Null unless a server simulates the owner.
  IAbilityAuthority* Authority() const;
  const GameTime& CommandTime() const;
  /// Debug description for kinds of ability that have sub-states.
  std::string DescribeState(std::string_view state) const;
  static void ReportInvalidAbilityData(std::string_view kind);

private:
  struct Hand {
    Ref<AttackCollisionComponent> m_AttackCollision;
    Ref<WeaponCollider> m_Weapon;
    int32_t m_CollisionIndex = PhaseDataContainer::NoCollisionPhase;
  };
  template <class T> using Phases = std::vector<T> PhaseDataContainer::*;

  template <class T> bool HasPhase(Phases<T> phases) const {
    return PhaseDataContainer::IsPhaseOverriden(GetCurrentPhaseDataContainer().*phases, ContainerTime());
  }
  template <class T> bool HasOrHadPhase(Phases<T> phases) const {
    return HasPhase(phases) || PhaseDataContainer::IsPhaseOverriden(GetCurrentPhaseDataContainer().*phases,
                                                                    m_State.m_PreviousPhaseContainerTime);
  }
  /// Returns the index of the active phase and sets `slot` to it. Returns -1 and leaves `slot` unchanged if there is
  /// none.
  template <class T> int32_t FillPhase(Phases<T> phases, const T*& slot) const {
    return PhaseDataContainer::GetPhaseOverride(GetCurrentPhaseDataContainer().*phases, ContainerTime(), slot);
  }

  void EnterContainer(const PhaseDataContainer& container);
  void InitializeCollisions();
  void DeactivatePhases();
  void DeactivateCollisions();
  PawnProto* FindBillboardTarget(const PawnContext& context) const;

  static const PhaseDataContainer m_DefaultPhaseDataContainer;

  BaseAbilityStateMessageData& m_State;
  PawnProto* m_Owner = nullptr;
  const BaseAbilityData* m_BaseAbilityData = nullptr;
  int32_t m_AbilityDataID = -1;
  AbilityHandle m_AbilityParametersHandle;
  Zanter::AbilityParameters* m_AbilityParameters = nullptr;
  std::array<Hand, size_t(WeaponAnchors::Count)> m_Hands;  // the index is a WeaponAnchors
  ClientAbilityStatus m_ClientStatus = ClientAbilityStatus::Invalid;
  bool m_IsMarkedForStop = false;

  // Progress of this run before a rollback
  int32_t m_LastSimulatedTick = GameTime::InvalidTick;
  bool m_HasEndedBefore = false;
};

/// Base class for each kind of ability. Gives access to the data and the state record by their own types.
template <class TData, class TState> class Ability : public BaseAbility {
public:
  using StateRecord = TState;

  const TData& Data() const { return *m_AbilityData; }
  TState& AbilityState() { return m_AbilityState; }
  const TState& AbilityState() const { return m_AbilityState; }

protected:
  Ability() : BaseAbility(m_AbilityState) {}

  /// To be called in OnInitialize. If the data is of another kind, logs an error, leaves the data null and returns
  /// false.
  bool TakeData(const BaseAbilityData& data, std::string_view kind) {
    m_AbilityData = dynamic_cast<const TData*>(&data);
    if (!m_AbilityData) ReportInvalidAbilityData(kind);
    return m_AbilityData != nullptr;
  }
  void OnReset() override { m_AbilityData = nullptr; }

  const TData* m_AbilityData = nullptr;
  TState m_AbilityState;
};

/// Base class for abilities whose data has only one phase container.
template <class TData, class TState> class SingleContainerAbility : public Ability<TData, TState> {
protected:
  const PhaseDataContainer& GetDefaultPhaseDataContainer() const override {
    return this->m_AbilityData ? this->Data().m_PhaseDataContainer : BaseAbility::GetDefaultPhaseDataContainer();
  }
  bool IsTimeOver() const { return !this->m_AbilityData || this->AbilityTime() >= this->ContainerDuration(); }
};

constexpr AbilityStatus DoneIf(bool isDone) { return isDone ? AbilityStatus::Done : AbilityStatus::Running; }

}  // namespace Zanter
