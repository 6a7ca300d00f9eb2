#pragma once
#include "shared/netcode/replication/NetworkNotificationBase.h"

namespace Zanter {

/// Shows or hides the objective marker above a pawn.
struct ActivateObjectiveWidgetNotification final : NetworkNotificationBase<ActivateObjectiveWidgetNotification, 0> {
  uint32_t m_TargetId = 0;
  bool m_UseObjectiveWidget = false;

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeUInt(m_TargetId);
    packet.SerializeBool(m_UseObjectiveWidget);
  }
};

}  // namespace Zanter
