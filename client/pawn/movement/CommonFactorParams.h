#pragma once
#include <string>
#include "engine/math/Curve.h"
#include "engine/physics/Body.h"

namespace Zanter {
using namespace Engine;

/// A force that pushes a body in each step: how strong it is, and how it comes and goes. Whoever pushes a body with it
/// keeps it until the body is let go.
class CommonFactorParams {
public:
  enum class TimeType : int32_t { Instant, OverTime };

  virtual ~CommonFactorParams() = default;
  virtual Vec3 ForceOn(const Body& body) const = 0;
  /// Such a force stops itself with its first push.
  virtual bool PushesOnce() const { return false; }

  bool m_ActivateOnStart = true;
  TimeType m_EnterOfType = TimeType::Instant, m_ExitOfType = TimeType::Instant;
  float m_EnterTime = 0, m_ExitTime = 0;  // seconds in which it grows and fades
  float m_ActiveTime = -1;                // seconds at full strength; below 0: without end
  Push m_ForceType = Push::Impulse;
  int32_t m_UniqueID = -1;  // to find it by
  std::string m_DebugName;
};

class GravityFactorParams final : public CommonFactorParams {
public:
  Vec3 ForceOn(const Body&) const override { return m_Acceleration * m_Aerodynamism; }

  Vec3 m_Acceleration{0, -10, 0};
  float m_Aerodynamism = 1;
};

/// Brakes a body, more or less by its speed.
class WindFactorParams final : public CommonFactorParams {
public:
  Vec3 ForceOn(const Body& body) const override;

  float m_ObjectFriction = 1;
  Curve m_FrictionCurve;  // by the friction
  float m_MinForceAtVelocity_0 = 0, m_MaxForceAtVelocity_1 = 10;
  float m_MinVelocity = 0, m_MaxVelocity = 20;
  Curve m_WindByVelocity;  // from 0 at the lowest to 1 at the highest speed
};

/// Throws a body up, as the body sees it.
class JumpFactorParams final : public CommonFactorParams {
public:
  Vec3 ForceOn(const Body& body) const override;
  bool PushesOnce() const override { return true; }

  float m_Impulse = 20;
};

/// Drives a body forwards, by how upright it stands.
class BoostFactorParams final : public CommonFactorParams {
public:
  Vec3 ForceOn(const Body& body) const override;

  float m_ImpulseMin = 0, m_ImpulseMax = 15;
  Curve m_ImpulseVsNormal;
};

class InstantFactorParams final : public CommonFactorParams {
public:
  Vec3 ForceOn(const Body&) const override { return m_Force; }

  Vec3 m_Force;
};

}  // namespace Zanter
