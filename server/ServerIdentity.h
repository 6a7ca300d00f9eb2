#pragma once
#include "engine/data/Crypto.h"

namespace Engine {
class Files;
}

namespace Zanter::Server {
using namespace Engine;

/// What clients know a server by when packets are encrypted: the key with which it signs, and the part of all nonces
/// that never travels. It is made anew for each run, so nobody has to keep a secret between them.
struct ServerIdentity {
  KeyPair m_signingKeys;
  uint32_t m_ivFixedPart = 0;

  static ServerIdentity Make();
  /// Tells a client to encrypt and to trust this server, by the local configuration in its data folder. Other settings
  /// there stay. False when that can't be read or written.
  bool WriteTrustFile(const Files& dataFolder) const;
};

}  // namespace Zanter::Server
