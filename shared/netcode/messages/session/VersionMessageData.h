#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The version of the sender's program and content (ContentTables::Version). Both ends compare it: the client logs a
/// difference, and the server refuses clients with other content.
struct VersionMessageData final : Message<VersionMessageData> {
  std::string m_Version;

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeString(m_Version); }
};

}  // namespace Zanter
