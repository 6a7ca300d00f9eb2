#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// The server's authentication request. It contains the server's public key, and the operator's signature of that key.
struct ServerAuthenticationMessageData final : Message<ServerAuthenticationMessageData> {
  Buffer m_dhPublicKeyBytes, m_dhPublicKeySignatureBytes;

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeBytes(m_dhPublicKeyBytes);
    packet.SerializeBytes(m_dhPublicKeySignatureBytes);
  }
};

}  // namespace Zanter
