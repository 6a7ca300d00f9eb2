#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The sender's network version. Both ends compare, and only log a difference.
struct VersionMessageData final : Message<VersionMessageData> {
  std::string m_Version;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeString(m_Version); }
};

}  // namespace Zanter
