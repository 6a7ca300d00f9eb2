#pragma once
#include "base/core/BaseStateMachine.h"
#include "shared/pawn/movement/CommonFactorParams.h"

#include <memory>
#include <optional>

namespace Zanter {

/// Ties one force to one body.
class BaseForceFactor {
public:
  static constexpr std::string_view DebugPrefix = "r_";

  virtual ~BaseForceFactor() = default;

  /// The parameters stay where they are until the body is let go.
  void Register(Body& body, const CommonFactorParams& params);
  void UnRegister();
  // False, and nothing happens, when it pushes another body, or with another force.
  bool UnRegister(const Body& body);
  bool UnRegister(const Body& body, const CommonFactorParams& params) { return m_CFP == &params && UnRegister(body); }
  const CommonFactorParams* Params() const { return m_CFP; }

  virtual void Initialize() = 0;
  virtual void OnDestroy() = 0;
  virtual void OnFixedUpdate(float step) = 0;
  virtual void OnUpdate(float seconds) = 0;

protected:
  Ref<Body> m_RB;
  const CommonFactorParams* m_CFP = nullptr;
};

/// A force that grows, holds and fades.
class TimedForceFactor : public BaseForceFactor {
public:
  enum class StateId : int32_t { Idle, Done, Enter, Active, Exit };

  /// Seconds that a state lasts, instead of those that the force has by itself.
  struct TimedFSMParams final : Tessaryn::Core::BaseStateParams {
    void CopyTo(BaseStateParams& dest) const override { static_cast<TimedFSMParams&>(dest).LerpTime = LerpTime; }
    float LerpTime = 0;
  };

  TimedForceFactor() { m_StateMachine.Init(this); }
  ~TimedForceFactor() override { m_StateMachine.TearDown(); }

  /// None, and an error, for instant forces and unknown kinds.
  static std::unique_ptr<TimedForceFactor> CreateForceSystem(ForceSystems kind);

  void Initialize() final { ChangeState(m_CFP->m_ActivateOnStart ? StateId::Enter : StateId::Done); }
  void OnDestroy() final { ChangeState(StateId::Idle); }
  void OnFixedUpdate(float step) final;
  void OnUpdate(float seconds) final;

  // Start and end it, within so many seconds or in the time that the force has by itself.
  void ApplyFactor(std::optional<float> lerpTime = {});
  void StopFactor(std::optional<float> lerpTime = {});

  bool IsActive() const { return State() == StateId::Enter || State() == StateId::Active; }
  bool IsDone() const { return State() == StateId::Done; }
  bool IsExitting() const { return State() == StateId::Exit; }
  /// How far it has grown, from 0 to 1.
  float MasterSlider() const { return m_MasterSlider; }
  /// Of the last step.
  Vec3 ForceApplied() const { return m_ForceApplied; }

  float m_BehaviorSlider = 1;  // how strong it is, for whoever wants to change that

protected:
  template <class T> const T& As() const { return dynamic_cast<const T&>(*m_CFP); }
  void UpdateDebugPanel(int32_t id) const;

private:
  class TimedFSM final : public Tessaryn::Core::BaseStateMachine<TimedForceFactor, TimedFSM> {
    class Resting;
    class Fading;
    class Holding;
    void RegisterStates() override;
    void UnRegisterStates() override;
  };

  /// At full strength.
  virtual Vec3 ComputeForceInternal(const Body& body) = 0;
  virtual std::string GetDebugString() const { return {}; }
  virtual void OnDoneEnter() {}

  StateId State() const { return StateId(m_StateMachine.GetCurrentStateID()); }
  void ChangeState(StateId state, std::optional<float> lerpTime = {});
  void Push();

  TimedFSM m_StateMachine;
  TimedFSMParams CanDoParams;  // what a state is entered with
  float m_MasterSlider = 1;
  Vec3 m_ForceApplied;
};

}  // namespace Zanter
