#pragma once
#include "shared/pawn/movement/TimedForceFactor.h"

namespace Zanter {

class GravityFactor final : public TimedForceFactor {
  Vec3 ComputeForceInternal(const Body& body) override;
  std::string GetDebugString() const override;
};

class WindFactor final : public TimedForceFactor {
  Vec3 ComputeForceInternal(const Body& body) override;
  std::string GetDebugString() const override;
};

class JumpFactor final : public TimedForceFactor {
  Vec3 ComputeForceInternal(const Body& body) override;
};

class BoostFactor final : public TimedForceFactor {
  Vec3 ComputeForceInternal(const Body& body) override;
};

class InstantFactor final : public TimedForceFactor {
  Vec3 ComputeForceInternal(const Body&) override { return As<InstantFactorParams>().m_Force; }
  std::string GetDebugString() const override;
  void OnDoneEnter() override { UpdateDebugPanel(As<InstantFactorParams>().ID); }
};

}  // namespace Zanter
