#pragma once
#include "base/pools/ObjectPool.h"
#include "shared/pawn/movement/ForceFactors.h"

namespace Zanter {

/// The forces that push the bodies of a match. A single push takes what it needs from a pool.
class MatchForces {
public:
  static constexpr int INSTANTPHYSIC_COUNT = 10;

  /// The parameters outlive the registration.
  void RegisterForceEvaluator(Body& body, const CommonFactorParams& params);
  // Without parameters, all forces let go of the body.
  void UnRegisterForceEvaluator(const Body& body);
  void UnRegisterForceEvaluator(const Body& body, const CommonFactorParams& params);
  /// Pushes once: now, or with the next step. Until then it is found like any force, by an id that runs from 0 on.
  bool AddInstantForce(std::string_view debugName, Body& body, Vec3 force, bool applyNow, Push forceMode);
  /// None when no force has that number.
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
