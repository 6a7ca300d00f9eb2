#pragma once
#include "engine/math/Curve.h"
#include "engine/physics/Body.h"

#include <string>

namespace Zanter {

using namespace Engine;

enum class ForceSystems : int32_t { None = -1, Gravity, Wind, Jump, Boost, Instant };
/// Under which a bundle's forces are found.
enum class ForceIDs : int32_t { WIND = 0, GRAVITY_NORMAL = 1, BOOST = 3, JUMPING = 4 };

/// How a force comes and goes.
struct TimedFactorParams {
  enum class TimeType : int32_t { Instant, OverTime };

  virtual ~TimedFactorParams() = default;

  bool m_ActivateOnStart = true;
  TimeType m_EnterOfType = TimeType::Instant, m_ExitOfType = TimeType::Instant;
  float m_EnterTime = 0;    // seconds in which it grows
  float m_ActiveTime = -1;  // seconds at full strength; below 0: without end
  float m_ExitTime = 0;     // seconds in which it fades

  static void Describe(Schema<TimedFactorParams>& schema);
};

/// A force that pushes a body in each step. Whoever pushes a body with it keeps it until the body is let go.
struct CommonFactorParams : TimedFactorParams {
  virtual ForceSystems GetForceSystem() const { return ForceSystems::None; }
  /// Only the first one counts.
  void SetUniqueID(int32_t id) {
    if (m_UniqueID < 0) m_UniqueID = id;
  }

  int32_t m_UniqueID = -1;
  std::string m_UserComment, m_EnumString;  // for whoever edits the file
  Push m_ForceType = Push::Impulse;

  static void Describe(Schema<CommonFactorParams>& schema);
};

struct GravityFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Gravity; }

  Vec3 m_Acceleration = {0, -10, 0};
  float m_Aerodynamism = 1;

  static void Describe(Schema<GravityFactorParams>& schema);
};

/// Brakes a body, more or less by its speed.
struct WindFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Wind; }

  float m_ObjectFriction = 1;
  Curve m_FrictionCurve;  // by the friction
  float m_MinForceAtVelocity_0 = 0, m_MaxForceAtVelocity_1 = 10;
  float m_MinVelocity = 0, m_MaxVelocity = 20;
  Curve m_WindByVelocity;  // from 0 at the lowest to 1 at the highest speed

  static void Describe(Schema<WindFactorParams>& schema);
};

/// Throws a body up once, as the body sees it.
struct JumpFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Jump; }

  float m_Impulse = 20;

  static void Describe(Schema<JumpFactorParams>& schema);
};

/// Drives a body forwards, by how upright it stands.
struct BoostFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Boost; }

  float m_ImpulseMin = 0, m_ImpulseMax = 15;
  Curve m_ImpulseVsNormal;

  static void Describe(Schema<BoostFactorParams>& schema);
};

/// One push. These come from a pool, never from a file.
struct InstantFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Instant; }

  std::string m_Name;
  Vec3 m_Force;
  int32_t ID = 0;
};

}  // namespace Zanter
