#pragma once
#include <cstdint>

namespace Zanter {

class ControlZone;

/// Describes how the capture of a control zone changed the balance between two teams.
struct GameModeDominationNewCaptureInfo {
  ControlZone* m_ControlZone = nullptr;
  uint8_t m_NewOwner = 0, m_PreviousOwner = 0;  // 255 if no team
  uint8_t m_NewOwnerZoneCount = 0;
  bool m_PreviousOwnerLostLastZone = true;
  bool m_IsZoneDomination = true;  // the new owner now holds all zones
};

}  // namespace Zanter
