#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

class BillboardTargetingSettings;

/// A tap has chosen a point; the lock button has gone down; or neither.
enum class BillboardTargetingMode : int32_t { PreciseTargeting, AutoTargeting, NormalTargeting };
enum class BillboardZone : int32_t { MainZone, AdhesionSoftZone, AdhesionHardZone, LockTarget, Count };

/// Where and how the player aims. Positions on the screen are viewport coordinates, from 0 to 1.
struct BillboardCursor {
  static constexpr Vec2 ScreenCentre{0.5f, 0.5f};

  BillboardTargetingMode m_Mode = BillboardTargetingMode::NormalTargeting;
  Vec2 m_Position = ScreenCentre;
};

/// A rectangle on the screen around an enemy.
class Billboard {
public:
  /// The target's z is its distance ahead of the camera.
  Billboard(const BillboardTargetingSettings& settings, BillboardZone zone, uint32_t networkId, Vec3 target,
            const BillboardCursor& cursor);

  /// It is in range and touches the reticule. The lock button selects all that are in range.
  bool IsSelectedByCursor() const { return m_IsSelectedByCursor; }
  float WorldDistance() const { return m_WorldDistance; }
  uint32_t NetworkID() const { return m_NetworkID; }
  /// 0 when it is out of range.
  float SqrDistanceToCursor() const { return m_SqrDistanceToCursor; }
  Vec2 GetCenteredPosition() const { return (m_ScreenMin + m_ScreenMax) / 2; }
  Vec2 GetSize() const { return m_ScreenMax - m_ScreenMin; }

private:
  bool m_IsSelectedByCursor = false;
  float m_WorldDistance;
  uint32_t m_NetworkID;
  Vec2 m_ScreenMin, m_ScreenMax;
  float m_SqrDistanceToCursor = 0;
};

/// The rectangles of one enemy, all with the same centre.
class BillboardGroup {
public:
  BillboardGroup(const BillboardTargetingSettings& settings, uint32_t networkId, Vec3 target,
                 const BillboardCursor& cursor);

  const Billboard& MainZoneBillboard() const { return m_MainZoneBillboard; }
  const Billboard& SoftZoneBillboard() const { return m_SoftZoneBillboard; }
  const Billboard& HardZoneBillboard() const { return m_HardZoneBillboard; }
  const Billboard& LockTargetBillboard() const { return m_LockTargetBillboard; }
  /// The one by which a target is chosen in that mode.
  const Billboard& ChooseBillboard(BillboardTargetingMode mode) const;

private:
  Billboard m_MainZoneBillboard, m_SoftZoneBillboard, m_HardZoneBillboard, m_LockTargetBillboard;
};

}  // namespace Zanter
