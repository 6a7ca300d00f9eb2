#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Version of the sender's program and content (see ContentTables::Version). Client and server compare it with their
/// own. The client only logs a difference; the server rejects clients with different content.
struct VersionMessageData final : Message<VersionMessageData> {
  std::string m_Version;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeString(m_Version); }
};

}  // namespace Zanter
