#include "client/game/pawn/animation/PlayableActionController.h"

#include "base/logging/Logs.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"

namespace Zanter {

void PlayableActionController::Start(Animator& animator) {
  m_Animator = &animator;
  const Zanter::PlayableAction& action = *PlayableAction();
  for (const AnimationGameplayParameter& parameter : action.m_Parameters) SetParameter(parameter, parameter.m_Value);
  if (action.m_RestartAnimation) animator.Play(animator.Now(action.m_Layer).m_id, 0, 0, action.m_Layer);
  m_CapturedState.reset();
  m_CaptureTimer = CaptureDelay;
  m_IsActive = true;
  m_IsStopping = false;
}

void PlayableActionController::Stop() {
  if (m_IsActive) ResetParameters();
  m_IsActive = false;
  m_IsStopping = PlayableAction() && PlayableAction()->m_OrientSpineToCameraDirection;
}

void PlayableActionController::Update(float deltaTime) {
  if (!m_Animator || !(m_IsActive || m_IsStopping)) return;
  m_StateInfo = m_Animator->Now(PlayableAction()->m_Layer);
  if (m_IsActive && !m_CapturedState) {
    m_CaptureTimer -= deltaTime;
    if (m_CaptureTimer < 0) m_CapturedState = m_StateInfo.m_id;
  }
  // A disabled animator never leaves its state.
  if (m_CapturedState != m_StateInfo.m_id || !m_Animator->IsActive()) m_IsStopping = false;
}

bool PlayableActionController::AnimationHasEnded() const {
  return m_CapturedState && (m_CapturedState != m_StateInfo.m_id || (m_StateInfo.m_time >= 1 && !m_StateInfo.m_loops));
}

void PlayableActionController::ResetParameters() const {
  for (const AnimationGameplayParameter& parameter : PlayableAction()->m_Parameters) SetParameter(parameter, 0);
}

void PlayableActionController::SetParameter(const AnimationGameplayParameter& parameter, float value) const {
  const NameId name = parameter.ParameterNameHash();
  const Ref<AnimationGraph> graph = m_Animator ? m_Animator->Graph() : nullptr;
  const std::optional<size_t> index = graph ? graph->FindParameter(name) : std::nullopt;
  if (!index) return;
  switch (graph->m_parameters[*index].m_kind) {
    case AnimationGraph::Kind::Float: return m_Animator->Set(name, value);
    case AnimationGraph::Kind::Integer: return m_Animator->Set(name, Round(value));
    case AnimationGraph::Kind::Bool: return m_Animator->Set(name, value != 0);
    case AnimationGraph::Kind::Trigger:
      return Logs::LogError(Logs::Cat::GAMEPLAY, "Trying to set an animator parameter without a valid type");
  }
}

}  // namespace Zanter
