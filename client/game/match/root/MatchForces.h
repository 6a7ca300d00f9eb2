#pragma once
#include "base/pools/ObjectPool.h"
#include "shared/pawn/movement/ForceFactors.h"

namespace Zanter {

/// Applies forces to the physics bodies of a match. One-time pushes are taken from a pool.
class MatchForces {
public:
  static constexpr int INSTANTPHYSIC_COUNT = 10;

  /// `params` must stay alive until the force is unregistered.
  void RegisterForceEvaluator(Body& body, const CommonFactorParams& params);
  // Without parameters, removes all forces from the body.
  void UnRegisterForceEvaluator(const Body& body);
  void UnRegisterForceEvaluator(const Body& body, const CommonFactorParams& params);
  /// Pushes the body once: immediately if `applyNow` is set, otherwise in the next physics step. Always returns true.
  /// Until that step has run, GetForceSystem finds the push by its id. Ids belong to the objects of the pool, and are
  /// reused with them.
  bool AddInstantForce(std::string_view debugName, Body& body, Vec3 force, bool applyNow, ForceMode forceMode);
  /// Returns null if no force has this id.
  TimedForceFactor* GetForceSystem(int32_t uniqueId);

  void OnUpdate(float seconds);
  void OnFixedUpdate(float step);
  void Clear();

private:
  struct InstantForce {
    InstantForce() { m_params.SetUniqueID(m_params.ID = s_IFPID++); }
    InstantFactorParams m_params;
    InstantFactor m_factor;
  };
  template <class F> void EndInstantForces(F isOver);

  static inline int32_t s_IFPID = 0;
  std::vector<std::unique_ptr<TimedForceFactor>> m_ForceSystems;
  std::vector<std::unique_ptr<InstantForce>> m_instantForces;
  ObjectPool<InstantForce> m_IFs{"MatchForces", INSTANTPHYSIC_COUNT, {}, INSTANTPHYSIC_COUNT};
};

}  // namespace Zanter
