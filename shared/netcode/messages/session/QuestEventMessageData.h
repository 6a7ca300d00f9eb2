#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

struct QuestEventMessageData final : Message<QuestEventMessageData> {
  std::string m_questEventId;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeString(m_questEventId); }
};

}  // namespace Zanter
