#pragma once
#include <cstdint>

namespace Zanter {

class ControlZone;

/// A zone has a new owner, and what that means for both teams.
struct GameModeDominationNewCaptureInfo {
  ControlZone* m_ControlZone = nullptr;
  uint8_t m_NewOwner = 0, m_PreviousOwner = 0;  // 255: nobody
  uint8_t m_NewOwnerZoneCount = 0;
  bool m_PreviousOwnerLostLastZone = true;
  bool m_IsZoneDomination = true;  // the new owner has them all
};

}  // namespace Zanter
