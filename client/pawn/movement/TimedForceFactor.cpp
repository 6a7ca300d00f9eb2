#include "client/pawn/movement/TimedForceFactor.h"

#include "client/devtools/hooks/DebugPanel.h"
#include "client/startup/logging/Logs.h"
#include "engine/object/Node.h"

namespace Zanter {

void BaseForceFactor::Register(Body& body, const CommonFactorParams& params) {
  if (m_RB)
    Logs::LogError(Logs::Cat::CCC, "BaseForceFactor::Register already existing for rb:{0}", body.GetNode().Name());
  m_RB = &body;
  m_CFP = &params;
  Initialize();
}

bool BaseForceFactor::UnRegister(const Body& body) {
  if (m_RB != &body) return false;
  m_RB = {};
  m_CFP = nullptr;
  OnDestroy();
  return true;
}

void TimedForceFactor::ApplyFactor(std::optional<float> lerpTime) {
  if (m_CFP && !IsActive()) ChangeState(StateId::Enter, lerpTime);
}

void TimedForceFactor::StopFactor(std::optional<float> lerpTime) {
  if (m_CFP && !IsDone() && !IsExitting()) ChangeState(StateId::Exit, lerpTime);
}

void TimedForceFactor::ChangeState(StateId state, std::optional<float> lerpTime) {
  using enum StateId;
  m_state = state;
  m_curtime = 0;
  if (state == Idle) return;
  m_MasterSlider = state == Active || state == Exit ? 1 : 0;
  if (state == Done) return OnDoneEnter();
  if (state == Active) {
    m_duration = m_CFP->m_ActiveTime;
    return;
  }
  const bool isEnter = state == Enter;
  const bool takesTime =
      (isEnter ? m_CFP->m_EnterOfType : m_CFP->m_ExitOfType) == TimedFactorParams::TimeType::OverTime;
  const float usual = isEnter ? m_CFP->m_EnterTime : m_CFP->m_ExitTime;
  m_duration = lerpTime.value_or(takesTime ? usual : -1);
  if (m_duration <= 0) ChangeState(isEnter ? Active : Done);
}

void TimedForceFactor::OnFixedUpdate(float step) {
  using enum StateId;
  if (!m_RB) m_state = Idle;  // its body is gone
  if (m_state == Idle || m_state == Done) return;
  if (m_state == Active) {
    Push();
    if (m_state != Active || m_duration < 0) return;  // it has stopped itself, or goes on without end
    m_curtime += step;
    if (m_duration <= m_curtime) ChangeState(Exit);
    return;
  }
  m_curtime += step;
  if (m_duration <= m_curtime) return ChangeState(m_state == Enter ? Active : Done);
  const float progress = m_curtime / m_duration;
  m_MasterSlider = m_state == Enter ? progress : 1 - progress;
  Push();
}

void TimedForceFactor::Push() {
  m_ForceApplied = {};
  if (m_RB->IsSleeping()) return;
  const float strength = m_MasterSlider * m_BehaviorSlider;  // first: a force may stop itself
  m_ForceApplied = ComputeForceInternal(*m_RB) * strength;
  m_RB->Add(m_ForceApplied, m_CFP->m_ForceType);
}

void TimedForceFactor::UpdateDebugPanel(int32_t id) const {
  if (!DebugPanel::Enabled() || !Logs::IsLogCatActive(Logs::Cat::CCC) || !m_CFP || !m_RB) return;
  const std::string force = Format("({0}, {1}, {2})", m_ForceApplied.x, m_ForceApplied.y, m_ForceApplied.z);
  DebugPanel::Log(Format("{0}{1}{2}", DebugPrefix, m_CFP->GetForceSystem(), id), m_RB->GetNode().Name(),
                  Format("State:{0}, Master:{1}, Bhv:{2}, {3}Force:{4},{5}", m_state, m_MasterSlider, m_BehaviorSlider,
                         GetDebugString(), m_ForceApplied.Length(), force));
}

}  // namespace Zanter
