#pragma once
#include "engine/event/Call.h"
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

/// One run of an ability on one pawn. It plays one of its data's phase containers at a time and offers the active
/// phases to the pawn's context; each kind adds a small state machine that chooses the container and the end.
///
/// All that client and server must agree on lies in its state record, which travels in snapshots and is copied back in
/// a rollback. A resimulation then plays the ticks since then again, with inputs, effects and ends.
///
/// Abilities are pooled: Initialize, Start, an Update each tick, Stop, ResetAbility.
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

  /// The ability's control was used again, or let go.
  void QueueInput() { ++m_State.m_PendingInputs; }
  /// Forces a sub-state, for the kinds that allow it.
  virtual void ReceiveInput(int32_t /*state*/) {}
  bool IsMarkedForStop() const { return m_IsMarkedForStop; }
  void MarkForStop() { m_IsMarkedForStop = true; }

  // Prediction

  /// Right after Start: it goes on from the server's state.
  void ApplyStartRollback(const BaseAbilityStateMessageData& state);
  /// Before a resimulation: it goes back to the server's state.
  void ApplyRollback(const BaseAbilityStateMessageData& state);

  /// This run has already been played up to that tick, perhaps to its end, and is about to be played again.
  void ExpectReplay(int32_t lastPlayedTick, bool hasEnded);
  bool WasPlayedBefore() const { return m_LastPlayedTick != GameTime::InvalidTick; }
  bool HasEndedBefore() const { return m_HasEndedBefore; }
  /// Whether the present tick of this run was played before. What players see and hear of it, and what is counted,
  /// isn't done again.
  bool IsReplay() const { return WasPlayedBefore() && CommandTime().m_tick <= m_LastPlayedTick; }
  /// Ends a run that a resimulation has not begun again. The ability itself does nothing more.
  void Abandon();

  /// The server's state, with every snapshot once the server has approved the ability.
  virtual void OnLoadProtoState(const BaseAbilityStateMessageData&) {}

  ClientAbilityStatus ClientStatus() const { return m_ClientStatus; }
  void Approve() { m_ClientStatus = ClientAbilityStatus::ClientApproved; }

  // Phases

  // Whether it has a phase of the kind now. The last three also hold in the tick after a phase, to clean up.
  bool IsMovementPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_MovementPhaseOverride); }
  bool IsDefensePhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_DefensePhaseOverride); }
  bool IsGameplayEffectPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_GameplayEffectPhaseData); }
  bool IsCameraPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_CameraPhaseOverride); }
  bool IsPhysicPhaseOverriden() const { return HasPhase(&PhaseDataContainer::m_PhysicsPhaseOverride); }
  bool IsAnimationPhaseOverriden() const { return HasOrHadPhase(&PhaseDataContainer::m_AnimationPhaseData); }
  bool IsFeedbackPhaseOverriden() const { return HasOrHadPhase(&PhaseDataContainer::m_FeedbackPhaseData); }
  bool IsCollisionPhaseOverriden(WeaponAnchors anchor) const { return FindCollisionPhase(anchor) != nullptr; }

  // Each writes its phase into the context. Without one, the context keeps what it has.
  void FillMovementPhaseOverride(PawnContext& context);
  void FillDefensePhaseOverride(PawnContext& context);
  void FillCameraPhaseOverride(PawnContext& context);
  void FillPhysicPhaseOverride(PawnContext& context);
  void UpdateAnimationPhase(PawnContext& context);
  void UpdateGameplayEffectPhase(PawnContext& context);
  void UpdateFeedbackPhase(PawnContext& context);
  virtual void UpdateCollisionPhase(PawnContext& context, WeaponAnchors anchor);

  /// An empty one when the state names none of the data's.
  const PhaseDataContainer& GetCurrentPhaseDataContainer() const {
    const PhaseDataContainer* container =
        m_BaseAbilityData ? m_BaseAbilityData->GetPhaseDataContainer(m_State.m_CurrentPhaseContainerIndex) : nullptr;
    return container ? *container : m_DefaultPhaseDataContainer;
  }
  AbilityTags GetCurrentTags() const { return GetCurrentPhaseDataContainer().GetCurrentTags(ContainerTime()); }
  AbilityTags GetCurrentCancelTags() const {
    return GetCurrentPhaseDataContainer().GetCurrentCancelTags(ContainerTime());
  }

  // Facts

  virtual RunType GetAbilityRunType() const { return RunType::Primary; }
  virtual bool ShouldStopOnDeath() const { return true; }
  virtual std::string GetDebugDescription() const;
  /// Where the state recorder shows it.
  const std::string& ScrutelTrackName() const;

  PawnProto& Owner() const { return *m_Owner; }
  /// None while it rests in its pool.
  const BaseAbilityData* AbilityData() const { return m_BaseAbilityData; }
  /// What messages call that data; -1 when it isn't in the table.
  int32_t AbilityDataID() const { return m_AbilityDataID; }
  BaseAbilityStateMessageData& AbilityState() { return m_State; }
  const BaseAbilityStateMessageData& AbilityState() const { return m_State; }
  int32_t AbilityId() const { return m_State.m_AbilityId; }
  int32_t StartTick() const { return m_State.m_StartTick; }
  // In seconds: since its start, since it entered its container, and how long that lasts.
  float AbilityTime() const;
  float ContainerTime() const { return m_State.m_PhaseContainerTime; }
  float ContainerDuration() const { return GetCurrentPhaseDataContainer().m_Duration; }
  /// None unless a server has started it with some.
  Zanter::AbilityParameters* AbilityParameters() const { return m_AbilityParameters; }
  std::span<int32_t> GetAbilityParametersAnimRequestIndices() const;

  /// Hears what its weapons touch in collision phases.
  Call<void(Collider& other)> m_DetectCollisionDelegate;

protected:
  /// The record belongs to the derived class.
  explicit BaseAbility(BaseAbilityStateMessageData& state) : m_State(state) {}

  virtual const PhaseDataContainer& GetDefaultPhaseDataContainer() const { return m_DefaultPhaseDataContainer; }
  virtual void OnInitialize(const BaseAbilityData& data) = 0;
  virtual void OnReset() {}
  virtual void OnStart() {}
  virtual void OnStartRollback() {}
  virtual void OnRollback() {}
  virtual AbilityStatus OnUpdate(float /*deltaTime*/) { return AbilityStatus::Running; }
  /// In place of OnUpdate, on pawns that follow the server's word.
  virtual AbilityStatus OnCosmeticUpdate(float /*deltaTime*/) { return AbilityStatus::Running; }
  virtual void OnStop() {}

  /// Also to the one that plays, which then starts over.
  void SwitchToNewPhaseDataContainer(const PhaseDataContainer& container);
  void ClearPhaseDataContainer() { SwitchToNewPhaseDataContainer(m_DefaultPhaseDataContainer); }
  bool IsContainerOver() const { return ContainerTime() >= ContainerDuration(); }
  /// Lets the movement phase begin anew.
  void ResetMovementIndex() { m_State.m_CurrentMovementPhaseIndex = InvalidPhaseIndex; }
  /// The one that is active, or was in the tick before; else none.
  const CollisionPhaseData* FindCollisionPhase(WeaponAnchors anchor) const;
  const Ref<WeaponCollider>& WeaponColliderOf(WeaponAnchors anchor) const { return m_Hands[size_t(anchor)].m_Weapon; }

  /// False when no input waits.
  bool ConsumeInput();
  void OnAbilitySubStateChange(int32_t previous, int32_t next) const;
  void PushEffects(GameplayEffectSpan effects) const;
  void RequestFeedback(FeedbackTableIdentifier feedback) const;
  void WithdrawFeedback() const;
  /// None unless the owner is simulated by a server.
  IAbilityAuthority* Authority() const;
  const GameTime& CommandTime() const;
  /// The debug description of a kind that has sub-states.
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
  /// Returns the index of the active phase, and puts it into the slot; -1 leaves the slot alone.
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
  std::array<Hand, size_t(WeaponAnchors::Count)> m_Hands;  // by WeaponAnchors
  ClientAbilityStatus m_ClientStatus = ClientAbilityStatus::Invalid;
  bool m_IsMarkedForStop = false;

  // Before a rollback
  int32_t m_LastPlayedTick = GameTime::InvalidTick;
  bool m_HasEndedBefore = false;
};

/// Base of each kind: its data and its state record by their own types.
template <class TData, class TState> class Ability : public BaseAbility {
public:
  using StateRecord = TState;

  const TData& Data() const { return *m_AbilityData; }
  TState& AbilityState() { return m_AbilityState; }
  const TState& AbilityState() const { return m_AbilityState; }

protected:
  Ability() : BaseAbility(m_AbilityState) {}

  /// For OnInitialize. Data of another kind is reported, and leaves the ability without any.
  bool TakeData(const BaseAbilityData& data, std::string_view kind) {
    m_AbilityData = dynamic_cast<const TData*>(&data);
    if (!m_AbilityData) ReportInvalidAbilityData(kind);
    return m_AbilityData != nullptr;
  }
  void OnReset() override { m_AbilityData = nullptr; }

  const TData* m_AbilityData = nullptr;
  TState m_AbilityState;
};

/// Base of the kinds that play the one container of their data.
template <class TData, class TState> class SingleContainerAbility : public Ability<TData, TState> {
protected:
  const PhaseDataContainer& GetDefaultPhaseDataContainer() const override {
    return this->m_AbilityData ? this->Data().m_PhaseDataContainer : BaseAbility::GetDefaultPhaseDataContainer();
  }
  bool IsTimeOver() const { return !this->m_AbilityData || this->AbilityTime() >= this->ContainerDuration(); }
};

constexpr AbilityStatus DoneIf(bool isDone) { return isDone ? AbilityStatus::Done : AbilityStatus::Running; }

}  // namespace Zanter
