#include "client/game/input/targeting/Billboard.h"

#include "shared/input/BillboardTargetingSettings.h"

namespace Zanter {
namespace {

Vec2 SizeOfZone(const BillboardTargetingSettings& settings, BillboardZone zone, float distance) {
  using T = BillboardTargetingSettings;
  static constexpr std::pair<Curve T::*, Curve T::*> Curves[] = {
      {&T::m_ScreenWidthCurve, &T::m_ScreenHeightCurve},
      {&T::m_CamAdherenceSoftZoneScreenWidthCurve, &T::m_CamAdherenceSoftZoneScreenHeightCurve},
      {&T::m_CamAdherenceHardZoneScreenWidthCurve, &T::m_CamAdherenceHardZoneScreenHeightCurve},
      {&T::m_LockTargetWidthCurve, &T::m_LockTargetHeightCurve},
  };
  const float at = distance < settings.m_MaxDistanceForScaling ? distance / settings.m_MaxDistanceForScaling : 1;
  const auto size = [at](const Curve& curve, float without) { return curve.Keys().empty() ? without : curve.At(at); };
  const auto& [width, height] = Curves[size_t(zone)];
  return {size(settings.*width, 0.05f), size(settings.*height, 0.1f)};
}

}  // namespace

Billboard::Billboard(const BillboardTargetingSettings& settings, BillboardZone zone, uint32_t networkId, Vec3 target,
                     const BillboardCursor& cursor)
    : m_WorldDistance(target.z), m_NetworkID(networkId) {
  const Vec2 centre{target.x, target.y}, half = SizeOfZone(settings, zone, target.z) / 2;
  m_ScreenMin = centre - half;
  m_ScreenMax = centre + half;

  const bool isLocking = cursor.m_Mode != BillboardTargetingMode::NormalTargeting;
  if (target.z > (isLocking ? settings.m_MaxDistanceToLockTarget : settings.m_MaxDistanceToAcquireTarget)) return;
  const Vec2 offset = cursor.m_Position - centre, range = half + settings.m_ReticuleDimension / 2;
  m_SqrDistanceToCursor = offset.SquaredLength();
  m_IsSelectedByCursor =
      cursor.m_Mode == BillboardTargetingMode::AutoTargeting || (Abs(offset.x) <= range.x && Abs(offset.y) <= range.y);
}

BillboardGroup::BillboardGroup(const BillboardTargetingSettings& settings, uint32_t networkId, Vec3 target,
                               const BillboardCursor& cursor)
    : m_MainZoneBillboard(settings, BillboardZone::MainZone, networkId, target, cursor),
      m_SoftZoneBillboard(settings, BillboardZone::AdhesionSoftZone, networkId, target, cursor),
      m_HardZoneBillboard(settings, BillboardZone::AdhesionHardZone, networkId, target, cursor),
      m_LockTargetBillboard(settings, BillboardZone::LockTarget, networkId, target, cursor) {}

const Billboard& BillboardGroup::ChooseBillboard(BillboardTargetingMode mode) const {
  if (mode == BillboardTargetingMode::PreciseTargeting) return m_LockTargetBillboard;
  return mode == BillboardTargetingMode::AutoTargeting ? m_HardZoneBillboard : m_MainZoneBillboard;
}

}  // namespace Zanter
