#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

class BillboardTargetingSettings;

/// How the player currently aims: a tap has chosen a point, the lock button was pressed, or neither.
enum class BillboardTargetingMode : int32_t { PreciseTargeting, AutoTargeting, NormalTargeting };
/// The rectangles of an enemy, by purpose. The adhesion zones are for aim assist.
enum class BillboardZone : int32_t { MainZone, AdhesionSoftZone, AdhesionHardZone, LockTarget, Count };

/// Position and mode of the player's aim. Screen positions are viewport coordinates from 0 to 1.
struct BillboardCursor {
  static constexpr Vec2 ScreenCentre{0.5f, 0.5f};

  BillboardTargetingMode m_Mode = BillboardTargetingMode::NormalTargeting;
  Vec2 m_Position = ScreenCentre;
};

/// A rectangle around an enemy on the screen.
class Billboard {
public:
  /// The z coordinate of `target` is its distance from the camera.
  Billboard(const BillboardTargetingSettings& settings, BillboardZone zone, uint32_t networkId, Vec3 target,
            const BillboardCursor& cursor);

  /// True if the enemy is in range and the rectangle touches the reticule. In AutoTargeting mode, true for all enemies
  /// in range.
  bool IsSelectedByCursor() const { return m_IsSelectedByCursor; }
  float WorldDistance() const { return m_WorldDistance; }
  uint32_t NetworkID() const { return m_NetworkID; }
  /// Squared distance from the cursor on the screen, or 0 if the enemy is out of range.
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

/// The rectangles of one enemy. All have the same centre.
class BillboardGroup {
public:
  BillboardGroup(const BillboardTargetingSettings& settings, uint32_t networkId, Vec3 target,
                 const BillboardCursor& cursor);

  const Billboard& MainZoneBillboard() const { return m_MainZoneBillboard; }
  const Billboard& SoftZoneBillboard() const { return m_SoftZoneBillboard; }
  const Billboard& HardZoneBillboard() const { return m_HardZoneBillboard; }
  const Billboard& LockTargetBillboard() const { return m_LockTargetBillboard; }
  /// The rectangle that is used to choose a target in this mode.
  const Billboard& ChooseBillboard(BillboardTargetingMode mode) const;

private:
  Billboard m_MainZoneBillboard, m_SoftZoneBillboard, m_HardZoneBillboard, m_LockTargetBillboard;
};

}  // namespace Zanter
