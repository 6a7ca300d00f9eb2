#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// How a player's aim finds enemies. Distances are metres ahead of the camera, sizes are parts of the screen.
class BillboardTargetingSettings : public Asset {
public:
  float m_MaxDistanceForScaling = 20;  // where the curves end
  float m_MaxDistanceToAcquireTarget = 20;
  float m_MaxDistanceToLockTarget = 10;  // also to keep the lock
  Vec3 m_TargetOffset{0, 1.4f, 0};       // from a pawn's feet to where one looks

  // The size of the rectangles around an enemy, from 0 at the camera to 1.
  Curve m_ScreenWidthCurve, m_ScreenHeightCurve;
  Curve m_CamAdherenceSoftZoneScreenWidthCurve, m_CamAdherenceSoftZoneScreenHeightCurve;
  Curve m_CamAdherenceHardZoneScreenWidthCurve, m_CamAdherenceHardZoneScreenHeightCurve;
  Curve m_LockTargetWidthCurve, m_LockTargetHeightCurve;

  Vec2 m_ReticuleDimension{1, 1};
  Curve m_AdherenceMultiplierOverDistanceCurve;  // how hard the aim assist pulls; without keys 1

  static void Describe(Schema<BillboardTargetingSettings>& schema);
};

}  // namespace Zanter
