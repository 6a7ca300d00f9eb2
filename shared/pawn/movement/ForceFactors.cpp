#include "shared/pawn/movement/ForceFactors.h"

#include "base/logging/Logs.h"
#include "engine/math/Math.h"
#include "engine/object/Node.h"

namespace Zanter {

std::unique_ptr<TimedForceFactor> TimedForceFactor::CreateForceSystem(ForceSystems kind) {
  switch (kind) {
    case ForceSystems::Gravity: return std::make_unique<GravityFactor>();
    case ForceSystems::Wind: return std::make_unique<WindFactor>();
    case ForceSystems::Jump: return std::make_unique<JumpFactor>();
    case ForceSystems::Boost: return std::make_unique<BoostFactor>();
    case ForceSystems::Instant:
      Logs::LogError(Logs::Cat::CCC, "TimedForceFactor:CreateForceSystem InstantForce must not use CreateForceSystem.");
      return nullptr;
    default:
      Logs::LogError(Logs::Cat::CCC, "TimedForceFactor:CreateForceSystem invalid type, game might not work properly.");
      return nullptr;
  }
}

Vec3 GravityFactor::ComputeForceInternal(const Body&) {
  const auto& gravity = As<GravityFactorParams>();
  return gravity.m_Acceleration * gravity.m_Aerodynamism;
}

std::string GravityFactor::GetDebugString() const {
  return Format("Aerodynamism: {0}, ", As<GravityFactorParams>().m_Aerodynamism);
}

Vec3 WindFactor::ComputeForceInternal(const Body& body) {
  const auto& wind = As<WindFactorParams>();
  const Vec3 velocity = body.Velocity();
  const float range = Max(wind.m_MaxVelocity - wind.m_MinVelocity, 1e-3f);
  const float strength = wind.m_WindByVelocity.At(Clamp01((velocity.Length() - wind.m_MinVelocity) / range));
  const float friction = wind.m_FrictionCurve.At(wind.m_ObjectFriction);
  return velocity.Normalized() * -strength * (friction * wind.m_MaxForceAtVelocity_1 - wind.m_MinForceAtVelocity_0);
}

std::string WindFactor::GetDebugString() const {
  return Format("Friction: {0}, ", As<WindFactorParams>().m_ObjectFriction);
}

Vec3 JumpFactor::ComputeForceInternal(const Body& body) {
  StopFactor();
  return body.GetNode().Up() * As<JumpFactorParams>().m_Impulse;
}

Vec3 BoostFactor::ComputeForceInternal(const Body& body) {
  const auto& boost = As<BoostFactorParams>();
  const float strength = boost.m_ImpulseVsNormal.At(Clamp01(Dot(body.GetNode().Up(), Vec3::Up)));
  return body.GetNode().Forward() * Lerp(boost.m_ImpulseMin, boost.m_ImpulseMax, strength);
}

std::string InstantFactor::GetDebugString() const { return Format("Name:{0} ", As<InstantFactorParams>().m_Name); }

}  // namespace Zanter
