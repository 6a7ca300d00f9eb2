#include "shared/pawn/movement/TimedForceFactor.h"

#include "base/debug/DebugPanel.h"
#include "base/logging/Logs.h"
#include "engine/object/Node.h"

namespace Zanter {

void BaseForceFactor::Register(Body& body, const CommonFactorParams& params) {
  if (m_RB)
    Logs::LogError(Logs::Cat::CCC, "BaseForceFactor::Register already existing for rb:{0}", body.GetNode().Name());
  m_RB = &body;
  m_CFP = &params;
  Initialize();
}

void BaseForceFactor::UnRegister() {
  m_RB = {};
  m_CFP = nullptr;
  OnDestroy();
}

bool BaseForceFactor::UnRegister(const Body& body) {
  if (m_RB != &body) return false;
  UnRegister();
  return true;
}

// State machine

/// States Idle and Done, in which the force has no effect.
class TimedForceFactor::TimedFSM::Resting : public IBaseState {
protected:
  bool Is(StateId id) const { return GetStateID() == int(id); }

private:
  void OnEnter(const Tessaryn::Core::BaseStateParams*) override {
    if (!Is(StateId::Done)) return;
    m_Owner->m_MasterSlider = 0;
    m_Owner->OnDoneEnter();
  }
  void OnFixedUpdate(float) override {}
  void OnUpdate(float) override {}
  void OnExit() override {}
};

/// State Active: the force acts at full strength, for a limited time or until it is stopped.
class TimedForceFactor::TimedFSM::Holding : public Resting {
protected:
  void StartClock(const Tessaryn::Core::BaseStateParams* params, float defaultDuration) {
    m_curtime = 0;
    m_duration = params ? static_cast<const TimedFSMParams*>(params)->LerpTime : defaultDuration;
  }
  /// Returns whether the state's time has run out.
  bool AdvanceClock(float step) { return m_duration <= (m_curtime += step); }

  float m_curtime = 0, m_duration = -1;  // seconds

private:
  void OnEnter(const Tessaryn::Core::BaseStateParams* params) override {
    StartClock(params, m_Owner->m_CFP->m_ActiveTime);
    m_Owner->m_MasterSlider = 1;
  }
  void OnFixedUpdate(float step) override {
    m_Owner->Push();
    const bool hasStoppedItself = !m_Owner->IsActive();
    if (!hasStoppedItself && m_duration >= 0 && AdvanceClock(step)) m_Owner->ChangeState(StateId::Exit);
  }
};

/// States Enter and Exit, in which the force fades in or out.
class TimedForceFactor::TimedFSM::Fading final : public Holding {
  void OnEnter(const Tessaryn::Core::BaseStateParams* params) override {
    const CommonFactorParams& force = *m_Owner->m_CFP;
    const bool grows = Is(StateId::Enter);
    const bool takesTime = (grows ? force.m_EnterOfType : force.m_ExitOfType) == TimedFactorParams::TimeType::OverTime;
    const float duration = grows ? force.m_EnterTime : force.m_ExitTime;
    StartClock(params, takesTime ? duration : -1);
    SetProgress(0);
    if (m_duration <= 0) Finish();
  }
  void OnFixedUpdate(float step) override {
    if (AdvanceClock(step)) return Finish();
    SetProgress(m_curtime / m_duration);
    m_Owner->Push();
  }
  void SetProgress(float progress) { m_Owner->m_MasterSlider = Is(StateId::Enter) ? progress : 1 - progress; }
  void Finish() { m_Owner->ChangeState(Is(StateId::Enter) ? StateId::Active : StateId::Done); }
};

void TimedForceFactor::TimedFSM::RegisterStates() {
  using enum StateId;
  for (const StateId id : {Idle, Done}) RegisterState(int(id), std::make_unique<Resting>(), this);
  for (const StateId id : {Enter, Exit}) RegisterState(int(id), std::make_unique<Fading>(), this);
  RegisterState(int(Active), std::make_unique<Holding>(), this);
  SetState(int(Idle));
}

void TimedForceFactor::TimedFSM::UnRegisterStates() {
  using enum StateId;
  for (const StateId id : {Idle, Done, Enter, Active, Exit}) UnRegisterState(int(id));
}

// Applying the force

void TimedForceFactor::ApplyFactor(std::optional<float> lerpTime) {
  if (m_CFP && !IsActive()) ChangeState(StateId::Enter, lerpTime);
}

void TimedForceFactor::StopFactor(std::optional<float> lerpTime) {
  if (m_CFP && !IsDone() && !IsExitting()) ChangeState(StateId::Exit, lerpTime);
}

void TimedForceFactor::ChangeState(StateId state, std::optional<float> lerpTime) {
  CanDoParams.LerpTime = lerpTime.value_or(0);
  m_StateMachine.SetState(int(state), lerpTime ? &CanDoParams : nullptr);
}

void TimedForceFactor::OnFixedUpdate(float step) {
  if (!m_RB) ChangeState(StateId::Idle);  // the body was destroyed
  m_StateMachine.FixedUpdate(step);
}

void TimedForceFactor::OnUpdate(float seconds) {
  m_StateMachine.Update(seconds);
  UpdateDebugPanel(0);
}

void TimedForceFactor::Push() {
  m_ForceApplied = {};
  if (m_RB->IsSleeping()) return;
  const float strength = m_MasterSlider * m_BehaviorSlider;  // first, because ComputeForceInternal may stop the force
  m_ForceApplied = ComputeForceInternal(*m_RB) * strength;
  m_RB->AddForce(m_ForceApplied, m_CFP->m_ForceType);
}

void TimedForceFactor::UpdateDebugPanel(int32_t id) const {
  if (!DebugPanel::Enabled() || !Logs::IsLogCatActive(Logs::Cat::CCC) || !m_CFP || !m_RB) return;
  const std::string force = Format("({0}, {1}, {2})", m_ForceApplied.x, m_ForceApplied.y, m_ForceApplied.z);
  DebugPanel::Log(Format("{0}{1}{2}", DebugPrefix, m_CFP->GetForceSystem(), id), m_RB->GetNode().Name(),
                  Format("State:{0}, Master:{1}, Bhv:{2}, {3}Force:{4},{5}", State(), m_MasterSlider, m_BehaviorSlider,
                         GetDebugString(), m_ForceApplied.Length(), force));
}

}  // namespace Zanter
