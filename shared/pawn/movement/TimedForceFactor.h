#pragma once
#include "base/core/BaseStateMachine.h"
#include "shared/pawn/movement/CommonFactorParams.h"

#include <memory>
#include <optional>

namespace Zanter {

/// Applies one force to one body.
class BaseForceFactor {
public:
  static constexpr std::string_view DebugPrefix = "r_";

  virtual ~BaseForceFactor() = default;

  /// The parameters must exist until UnRegister is called.
  void Register(Body& body, const CommonFactorParams& params);
  void UnRegister();
  // These do nothing and return false if this object applies to another body or uses other parameters.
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

/// A force that fades in, stays constant and fades out.
class TimedForceFactor : public BaseForceFactor {
public:
  enum class StateId : int32_t { Idle, Done, Enter, Active, Exit };

  /// Overrides the duration of a state, in seconds. By default the duration comes from the force's parameters.
  struct TimedFSMParams final : Tessaryn::Core::BaseStateParams {
    void CopyTo(BaseStateParams& dest) const override { static_cast<TimedFSMParams&>(dest).LerpTime = LerpTime; }
    float LerpTime = 0;
  };

  TimedForceFactor() { m_StateMachine.Init(this); }
  ~TimedForceFactor() override { m_StateMachine.TearDown(); }

  /// Returns null and logs an error for instant forces and unknown types.
  static std::unique_ptr<TimedForceFactor> CreateForceSystem(ForceSystems kind);

  void Initialize() final { ChangeState(m_CFP->m_ActivateOnStart ? StateId::Enter : StateId::Done); }
  void OnDestroy() final { ChangeState(StateId::Idle); }
  void OnFixedUpdate(float step) final;
  void OnUpdate(float seconds) final;

  // Start and stop the force. `lerpTime` is the duration of the fade in seconds; by default it comes from the
  // parameters.
  void ApplyFactor(std::optional<float> lerpTime = {});
  void StopFactor(std::optional<float> lerpTime = {});

  bool IsActive() const { return State() == StateId::Enter || State() == StateId::Active; }
  bool IsDone() const { return State() == StateId::Done; }
  bool IsExitting() const { return State() == StateId::Exit; }
  /// Strength of the fade, from 0 to 1.
  float MasterSlider() const { return m_MasterSlider; }
  /// Force applied in the last physics step.
  Vec3 ForceApplied() const { return m_ForceApplied; }

  float m_BehaviorSlider = 1;  // additional factor for the strength, which other code can change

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

  /// Returns the force at full strength.
  virtual Vec3 ComputeForceInternal(const Body& body) = 0;
  virtual std::string GetDebugString() const { return {}; }
  virtual void OnDoneEnter() {}

  StateId State() const { return StateId(m_StateMachine.GetCurrentStateID()); }
  void ChangeState(StateId state, std::optional<float> lerpTime = {});
  void Push();

  TimedFSM m_StateMachine;
  TimedFSMParams CanDoParams;  // parameters for entering a state
  float m_MasterSlider = 1;
  Vec3 m_ForceApplied;
};

}  // namespace Zanter
