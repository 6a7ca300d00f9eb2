#pragma once
#include "engine/data/Crypto.h"

namespace Engine {
class Files;
}

namespace Zanter::Server {
using namespace Engine;

/// Identifies a server to its clients when packets are encrypted: the key with which it signs, and the part of all
/// nonces that is never sent. Each run creates a new one, so no secret has to be stored.
struct ServerIdentity {
  KeyPair m_signingKeys;
  uint32_t m_ivFixedPart = 0;

  static ServerIdentity Make();
  /// Writes the local configuration in a client's data folder, so that the client encrypts and trusts this server.
  /// Other settings in the file are kept. Returns false if it can't be read or written.
  bool WriteTrustFile(const Files& dataFolder) const;
};

}  // namespace Zanter::Server
