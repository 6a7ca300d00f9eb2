#pragma once
#include "engine/math/Curve.h"
#include "engine/physics/Body.h"

#include <string>

namespace Zanter {

using namespace Engine;

enum class ForceSystems : int32_t { None = -1, Gravity, Wind, Jump, Boost, Instant };
/// Ids by which the forces of a bundle are found.
enum class ForceIDs : int32_t { WIND = 0, GRAVITY_NORMAL = 1, BOOST = 3, JUMPING = 4 };

/// How a force starts and ends.
struct TimedFactorParams {
  enum class TimeType : int32_t { Instant, OverTime };

  virtual ~TimedFactorParams() = default;

  bool m_ActivateOnStart = true;
  TimeType m_EnterOfType = TimeType::Instant, m_ExitOfType = TimeType::Instant;
  float m_EnterTime = 0;    // seconds until it reaches full strength
  float m_ActiveTime = -1;  // seconds at full strength; a negative value means until it is stopped
  float m_ExitTime = 0;     // seconds until it has faded

  static void Describe(Schema<TimedFactorParams>& schema);
};

/// Parameters of a force that acts on a body in each physics step. They must exist until the force is unregistered.
struct CommonFactorParams : TimedFactorParams {
  virtual ForceSystems GetForceSystem() const { return ForceSystems::None; }
  /// Only the first call has an effect.
  void SetUniqueID(int32_t id) {
    if (m_UniqueID < 0) m_UniqueID = id;
  }

  int32_t m_UniqueID = -1;
  std::string m_UserComment, m_EnumString;  // notes for editing the file
  ForceMode m_ForceType = ForceMode::Impulse;

  static void Describe(Schema<CommonFactorParams>& schema);
};

struct GravityFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Gravity; }

  Vec3 m_Acceleration = {0, -10, 0};
  float m_Aerodynamism = 1;

  static void Describe(Schema<GravityFactorParams>& schema);
};

/// A force that slows a body down, depending on its speed.
struct WindFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Wind; }

  float m_ObjectFriction = 1;
  Curve m_FrictionCurve;  // maps m_ObjectFriction to a factor
  float m_MinForceAtVelocity_0 = 0, m_MaxForceAtVelocity_1 = 10;
  float m_MinVelocity = 0, m_MaxVelocity = 20;
  Curve m_WindByVelocity;  // input: 0 at the minimum velocity, 1 at the maximum

  static void Describe(Schema<WindFactorParams>& schema);
};

/// A single upward push in the body's local space.
struct JumpFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Jump; }

  float m_Impulse = 20;

  static void Describe(Schema<JumpFactorParams>& schema);
};

/// A forward force that depends on how upright the body is.
struct BoostFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Boost; }

  float m_ImpulseMin = 0, m_ImpulseMax = 15;
  Curve m_ImpulseVsNormal;

  static void Describe(Schema<BoostFactorParams>& schema);
};

/// A single push. These parameters come from a pool and are never loaded from a file.
struct InstantFactorParams : CommonFactorParams {
  ForceSystems GetForceSystem() const override { return ForceSystems::Instant; }

  std::string m_Name;
  Vec3 m_Force;
  int32_t ID = 0;
};

}  // namespace Zanter
