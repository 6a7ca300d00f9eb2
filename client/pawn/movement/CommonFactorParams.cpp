#include "client/pawn/movement/CommonFactorParams.h"

#include "engine/math/Math.h"
#include "engine/object/Node.h"

namespace Zanter {

Vec3 WindFactorParams::ForceOn(const Body& body) const {
  const Vec3 velocity = body.Velocity();
  const float range = Max(m_MaxVelocity - m_MinVelocity, 1e-3f);
  const float wind = m_WindByVelocity.At(Clamp01((velocity.Length() - m_MinVelocity) / range));
  const float friction = m_FrictionCurve.At(m_ObjectFriction);
  return velocity.Normalized() * -wind * (friction * m_MaxForceAtVelocity_1 - m_MinForceAtVelocity_0);
}

Vec3 JumpFactorParams::ForceOn(const Body& body) const { return body.GetNode().Up() * m_Impulse; }

Vec3 BoostFactorParams::ForceOn(const Body& body) const {
  const float strength = m_ImpulseVsNormal.At(Clamp01(Dot(body.GetNode().Up(), Vec3::Up)));
  return body.GetNode().Forward() * Lerp(m_ImpulseMin, m_ImpulseMax, strength);
}

}  // namespace Zanter
