#pragma once
#include "shared/netcode/replication/NetworkNotificationBase.h"

namespace Zanter {

/// Sent when a pawn has died. If nobody killed it, both ids are the same.
struct KillNotification final : NetworkNotificationBase<KillNotification, 3> {
  uint32_t m_KillerId = 0, m_TargetId = 0;
  int32_t m_Points = 0;                 // points that the killer's team gets
  int32_t m_PersonalPointsOnKill = 0;   // points that the killer gets
  int32_t m_PersonalPointsOnDeath = 0;  // points that the victim gets

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeUInt(m_KillerId);
    packet.SerializeUInt(m_TargetId);
    packet.SerializeInt(m_Points);
    packet.SerializeInt(m_PersonalPointsOnKill);
    packet.SerializeInt(m_PersonalPointsOnDeath);
  }
};

}  // namespace Zanter
