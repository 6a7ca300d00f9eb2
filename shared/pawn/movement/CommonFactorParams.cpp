#include "shared/pawn/movement/CommonFactorParams.h"

#include "engine/type/Schema.h"

namespace Zanter {

void TimedFactorParams::Describe(Schema<TimedFactorParams>& schema) {
  using T = TimedFactorParams;
  schema.Fields<&T::m_ActivateOnStart, &T::m_EnterOfType, &T::m_ExitOfType, &T::m_EnterTime, &T::m_ActiveTime,
                &T::m_ExitTime>();
}

void CommonFactorParams::Describe(Schema<CommonFactorParams>& schema) {
  using T = CommonFactorParams;
  schema.Fields<&T::m_UniqueID, &T::m_UserComment, &T::m_EnumString, &T::m_ForceType>();
}

void GravityFactorParams::Describe(Schema<GravityFactorParams>& schema) {
  using T = GravityFactorParams;
  schema.Fields<&T::m_Acceleration, &T::m_Aerodynamism>();
}

void WindFactorParams::Describe(Schema<WindFactorParams>& schema) {
  using T = WindFactorParams;
  schema.Fields<&T::m_ObjectFriction, &T::m_FrictionCurve, &T::m_MinForceAtVelocity_0, &T::m_MaxForceAtVelocity_1,
                &T::m_MinVelocity, &T::m_MaxVelocity, &T::m_WindByVelocity>();
}

void JumpFactorParams::Describe(Schema<JumpFactorParams>& schema) { schema.Fields<&JumpFactorParams::m_Impulse>(); }

void BoostFactorParams::Describe(Schema<BoostFactorParams>& schema) {
  using T = BoostFactorParams;
  schema.Fields<&T::m_ImpulseMin, &T::m_ImpulseMax, &T::m_ImpulseVsNormal>();
}

}  // namespace Zanter
