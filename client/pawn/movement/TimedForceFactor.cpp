#include "client/pawn/movement/TimedForceFactor.h"

#include "client/startup/logging/Logs.h"
#include "engine/object/Node.h"

namespace Zanter {

using enum TimedForceFactor::StateId;

void TimedForceFactor::Register(Body& body, const CommonFactorParams& params) {
  if (m_RB) {
    Logs::LogError(Logs::Cat::CCC, "BaseForceFactor::Register already existing for rb:{0}", body.GetNode().Name());
  }
  m_RB = &body;
  m_CFP = &params;
  ChangeState(params.m_ActivateOnStart ? Enter : Done);
}

bool TimedForceFactor::UnRegister(const Body& body) {
  if (m_RB != &body) return false;
  m_RB = {};
  m_CFP = nullptr;
  ChangeState(Idle);
  return true;
}

bool TimedForceFactor::UnRegister(const Body& body, const CommonFactorParams& params) {
  return m_CFP == &params && UnRegister(body);
}

void TimedForceFactor::ApplyFactor(std::optional<float> lerpTime) {
  if (m_state != Enter && m_state != Active) ChangeState(Enter, lerpTime);
}

void TimedForceFactor::StopFactor(std::optional<float> lerpTime) {
  if (m_state != Done && m_state != Exit) ChangeState(Exit, lerpTime);
}

void TimedForceFactor::ChangeState(StateId state, std::optional<float> lerpTime) {
  using TimeType = CommonFactorParams::TimeType;
  m_state = state;
  m_curtime = 0;
  if (!m_CFP) return;
  if (state == Active) m_duration = lerpTime.value_or(m_CFP->m_ActiveTime);
  if (state != Enter && state != Exit) return;

  const bool isEnter = state == Enter;
  const bool takesTime = (isEnter ? m_CFP->m_EnterOfType : m_CFP->m_ExitOfType) == TimeType::OverTime;
  const float usual = isEnter ? m_CFP->m_EnterTime : m_CFP->m_ExitTime;
  m_duration = lerpTime.value_or(takesTime ? usual : -1);
  if (m_duration <= 0) ChangeState(isEnter ? Active : Done);
}

void TimedForceFactor::OnFixedUpdate(float step) {
  if (!m_RB) m_state = Idle;  // its body is gone
  if (m_state == Idle || m_state == Done) return;
  if (m_state == Active) {
    Push(1);
    if (m_state != Active || m_duration < 0) return;  // it has stopped itself, or goes on without end
    m_curtime += step;
    if (m_duration <= m_curtime) ChangeState(Exit);
    return;
  }
  m_curtime += step;
  if (m_duration <= m_curtime) return ChangeState(m_state == Enter ? Active : Done);
  const float progress = m_curtime / m_duration;
  Push(m_state == Enter ? progress : 1 - progress);
}

void TimedForceFactor::Push(float strength) {
  m_ForceApplied = {};
  if (m_RB->IsSleeping()) return;
  m_ForceApplied = m_CFP->ForceOn(*m_RB) * strength * m_BehaviorSlider;
  if (m_CFP->PushesOnce()) StopFactor();
  m_RB->Add(m_ForceApplied, m_CFP->m_ForceType);
}

}  // namespace Zanter
