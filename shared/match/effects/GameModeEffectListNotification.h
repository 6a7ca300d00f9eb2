#pragma once
#include "shared/netcode/replication/NetworkNotificationBase.h"

namespace Zanter {

/// The server's script has run a list of effects, which the client runs from its own copy.
struct GameModeEffectListNotification final : NetworkNotificationBase<GameModeEffectListNotification, 2> {
  static constexpr int32_t MaxEffectLists = 255, InvalidEffecID = -1;

  int32_t m_EffectListID = 0;  // its place among the lists, by name

  template <class Packet> void OnSerialize(Packet& packet) {
    packet.SerializeInt(m_EffectListID, {InvalidEffecID, MaxEffectLists});
  }
};

}  // namespace Zanter
