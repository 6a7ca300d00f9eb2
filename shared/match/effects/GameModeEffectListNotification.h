#pragma once
#include "shared/netcode/replication/NetworkNotificationBase.h"

namespace Zanter {

/// Sent when the server's script has launched a list of effects. The client launches its own copy of the list.
struct GameModeEffectListNotification final : NetworkNotificationBase<GameModeEffectListNotification, 2> {
  static constexpr int32_t MaxEffectLists = 255, InvalidEffecID = -1;

  int32_t m_EffectListID = 0;  // index in all lists, sorted by name

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeInt(m_EffectListID, {InvalidEffecID, MaxEffectLists});
  }
};

}  // namespace Zanter
