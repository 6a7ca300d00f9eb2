#include "client/game/match/root/MatchForces.h"

#include <algorithm>

namespace Zanter {

void MatchForces::RegisterForceEvaluator(Body& body, const CommonFactorParams& params) {
  std::unique_ptr<TimedForceFactor> factor = TimedForceFactor::CreateForceSystem(params.GetForceSystem());
  if (factor) m_ForceSystems.emplace_back(std::move(factor))->Register(body, params);
}

void MatchForces::UnRegisterForceEvaluator(const Body& body) {
  std::erase_if(m_ForceSystems, [&](const auto& factor) { return factor->UnRegister(body); });
  EndInstantForces([&](InstantForce& instant) { return instant.m_factor.UnRegister(body); });
}

void MatchForces::UnRegisterForceEvaluator(const Body& body, const CommonFactorParams& params) {
  std::erase_if(m_ForceSystems, [&](const auto& factor) { return factor->UnRegister(body, params); });
  EndInstantForces([&](InstantForce& instant) { return instant.m_factor.UnRegister(body, params); });
}

bool MatchForces::AddInstantForce(std::string_view debugName, Body& body, Vec3 force, bool applyNow,
                                  ForceMode forceMode) {
  InstantForce& instant = *m_instantForces.emplace_back(m_IFs.GetFromPool());
  instant.m_params.m_Name = debugName;
  instant.m_params.m_Force = force;
  instant.m_params.m_ForceType = forceMode;
  instant.m_params.m_ActiveTime = 0;
  instant.m_factor.m_BehaviorSlider = 1;
  instant.m_factor.Register(body, instant.m_params);
  if (applyNow) instant.m_factor.OnFixedUpdate(0);
  return true;
}

TimedForceFactor* MatchForces::GetForceSystem(int32_t uniqueId) {
  for (const auto& factor : m_ForceSystems) {
    if (factor->Params() && factor->Params()->m_UniqueID == uniqueId) return factor.get();
  }
  for (const auto& instant : m_instantForces) {
    if (instant->m_params.m_UniqueID == uniqueId) return &instant->m_factor;
  }
  return nullptr;
}

void MatchForces::OnUpdate(float seconds) {
  for (const auto& factor : m_ForceSystems) factor->OnUpdate(seconds);
  for (const auto& instant : m_instantForces) instant->m_factor.OnUpdate(seconds);
}

void MatchForces::OnFixedUpdate(float step) {
  for (const auto& factor : m_ForceSystems) factor->OnFixedUpdate(step);
  for (const auto& instant : m_instantForces) instant->m_factor.OnFixedUpdate(step);
  EndInstantForces([](const InstantForce& instant) { return !instant.m_factor.IsActive(); });
}

void MatchForces::Clear() {
  for (const auto& factor : m_ForceSystems) factor->OnDestroy();
  m_ForceSystems.clear();
  EndInstantForces([](const InstantForce&) { return true; });
}

template <class F> void MatchForces::EndInstantForces(F isOver) {
  std::erase_if(m_instantForces, [&](std::unique_ptr<InstantForce>& instant) {
    if (!isOver(*instant)) return false;
    instant->m_factor.UnRegister();
    m_IFs.ReturnToPool(std::move(instant));
    return true;
  });
}

}  // namespace Zanter
