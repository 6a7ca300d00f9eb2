#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Curve.h"
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

namespace Zanter {
using namespace Engine;

/// How the player's aim selects enemies. Distances are in metres from the camera; sizes are fractions of the screen.
class BillboardTargetingSettings : public Asset {
public:
  float m_MaxDistanceForScaling = 20;  // distance that corresponds to 1 on the curves' horizontal axis
  float m_MaxDistanceToAcquireTarget = 20;
  float m_MaxDistanceToLockTarget = 10;  // the lock is released beyond this distance
  Vec3 m_TargetOffset{0, 1.4f, 0};       // offset from a pawn's position to the point that is aimed at

  // Sizes of the rectangles around an enemy, depending on the distance.
  Curve m_ScreenWidthCurve, m_ScreenHeightCurve;
  Curve m_CamAdherenceSoftZoneScreenWidthCurve, m_CamAdherenceSoftZoneScreenHeightCurve;
  Curve m_CamAdherenceHardZoneScreenWidthCurve, m_CamAdherenceHardZoneScreenHeightCurve;
  Curve m_LockTargetWidthCurve, m_LockTargetHeightCurve;

  Vec2 m_ReticuleDimension{1, 1};
  Curve m_AdherenceMultiplierOverDistanceCurve;  // strength of the aim assist; 1 if the curve is empty

  static void Describe(Schema<BillboardTargetingSettings>& schema);
};

}  // namespace Zanter
