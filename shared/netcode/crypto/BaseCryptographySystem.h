#pragma once
#include "base/results/ZanterResult.h"
#include "engine/data/Bytes.h"
#include "engine/data/Crypto.h"

#include <string_view>

namespace Zanter {
using namespace Engine;

/// What happens to the packets of one connection. It is made when the server asks who is there, and activated when the
/// server accepts.
class BaseCryptographySystem {
public:
  virtual ~BaseCryptographySystem() = default;
  BaseCryptographySystem& operator=(BaseCryptographySystem&&) = default;

  virtual bool IsActivated() const = 0;
  virtual void SetActivated(bool activated) = 0;

  virtual ZanterResult Init() = 0;
  /// Takes the server's key, if `validatorPublicKey` tells that the server's owner has signed it. That one is the
  /// base64 text of an RSA key. Both ends know `ivFixedPart`.
  virtual ZanterResult GenerateKeyAndCreateCypherBlock(Bytes remotePublicKey, Bytes remoteSignature,
                                                       std::string_view validatorPublicKey, uint32_t ivFixedPart) = 0;
  virtual void ShutDown() = 0;
  /// Forgets all keys.
  void Reset() { ShutDown(); }

  // The result is valid until the next call of the same kind. Ask GetLastZanterResult before using it.
  virtual Bytes Encrypt(Bytes message) = 0;
  virtual Bytes Decrypt(Bytes packet) = 0;
  const ZanterResult& GetLastZanterResult() const { return m_lastZanterResult; }
  /// Whether the packet that was decrypted last had come before.
  virtual bool WasReplayed() const { return false; }

  /// What the other end needs to know.
  Bytes GetDhPublicKeyBytes() const { return m_dhPublicKeyBytes; }

  Bytes GetDerivedSymetricKeyBytes() const { return m_derivedSymetricKeyBytes; }

protected:
  ZanterResult m_lastZanterResult;
  Buffer m_dhPublicKeyBytes = Buffer(1);
  Secret m_derivedSymetricKeyBytes = Secret(1);
};

}  // namespace Zanter
