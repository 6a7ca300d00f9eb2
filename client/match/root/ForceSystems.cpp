/*
 * Keeps the forces that act on bodies and advances them in each fixed step. Factors that were
 * registered stay in one list until they are unregistered or cleared; instant ones are borrowed
 * from a pool and go back to it through EndInstantForces as soon as they are no longer active.
 * Stepping, searching and unregistering go through both lists.
 */
#include "client/match/root/ForceSystems.h"

#include <algorithm>

namespace Zanter {

void ForceSystems::RegisterForceEvaluator(Body& body, const CommonFactorParams& params) {
  m_ForceSystems.push_back(std::make_unique<TimedForceFactor>());
  m_ForceSystems.back()->Register(body, params);
}

void ForceSystems::UnRegisterForceEvaluator(const Body& body) {
  // UnRegister is the action and the test in one: a factor for which it returns true is dropped
  // from the list.
  std::erase_if(m_ForceSystems, [&](const auto& factor) { return factor->UnRegister(body); });
  EndInstantForces([&](InstantFactor& instant) { return instant.m_factor.UnRegister(body); });
}

void ForceSystems::UnRegisterForceEvaluator(const Body& body, const CommonFactorParams& params) {
  std::erase_if(m_ForceSystems, [&](const auto& factor) { return factor->UnRegister(body, params); });
  EndInstantForces([&](InstantFactor& instant) { return instant.m_factor.UnRegister(body, params); });
}

bool ForceSystems::AddInstantForce(std::string_view debugName, Body& body, Vec3 force, bool applyNow, Push forceMode) {
  InstantFactor& instant = *m_instantForces.emplace_back(m_IFs.GetFromPool());
  instant.m_params.m_DebugName = debugName;
  instant.m_params.m_Force = force;
  instant.m_params.m_ForceType = forceMode;
  instant.m_params.m_ActiveTime = 0;
  // An object from the pool may have served another force, so its factor is emptied before it is
  // registered.
  instant.m_factor = {};
  instant.m_factor.Register(body, instant.m_params);
  // Runs the factor at once with a step of no length. It stays in the list, and the next
  // OnFixedUpdate steps it again.
  if (applyNow) instant.m_factor.OnFixedUpdate(0);
  return true;
}

// The result is only borrowed. For an instant force it points into a pooled object, which may
// serve a different force later on.
TimedForceFactor* ForceSystems::GetForceSystem(int32_t uniqueId) {
  for (const auto& factor : m_ForceSystems) {
    if (factor->Params() && factor->Params()->m_UniqueID == uniqueId) return factor.get();
  }
  for (const auto& instant : m_instantForces) {
    if (instant->m_params.m_UniqueID == uniqueId) return &instant->m_factor;
  }
  return nullptr;
}

void ForceSystems::OnFixedUpdate(float step) {
  for (const auto& factor : m_ForceSystems) factor->OnFixedUpdate(step);
  for (const auto& instant : m_instantForces) instant->m_factor.OnFixedUpdate(step);
  // Looked at after the stepping, so an instant force gets at least one step before it can be
  // removed.
  EndInstantForces(
      [](const InstantFactor& instant) { return instant.m_factor.State() != TimedForceFactor::StateId::Active; });
}

void ForceSystems::Clear() {
  m_ForceSystems.clear();
  EndInstantForces([](const InstantFactor&) { return true; });
}

template <class F> void ForceSystems::EndInstantForces(F isOver) {
  std::erase_if(m_instantForces, [&](std::unique_ptr<InstantFactor>& instant) {
    const bool ends = isOver(*instant);
    // The object has to be moved out before its slot is erased, or it would be destroyed instead
    // of going back to the pool.
    if (ends) m_IFs.ReturnToPool(std::move(instant));
    return ends;
  });
}

}  // namespace Zanter
