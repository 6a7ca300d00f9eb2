#pragma once
#include "base/results/ZanterResult.h"
#include "engine/data/Bytes.h"
#include "engine/data/Crypto.h"

#include <string_view>

namespace Zanter {
using namespace Engine;

/// Encrypts the packets of one connection. It is created when the server requests authentication, and activated when
/// the server has accepted the client.
class BaseCryptographySystem {
public:
  virtual ~BaseCryptographySystem() = default;
  BaseCryptographySystem& operator=(BaseCryptographySystem&&) = default;

  virtual bool IsActivated() const = 0;
  virtual void SetActivated(bool activated) = 0;

  virtual ZanterResult Init() = 0;
  /// Derives the shared key from the server's public key, after verifying that the server's operator has signed it.
  /// `validatorPublicKey` is the operator's RSA key as base64. `ivFixedPart` must be the same on both ends.
  virtual ZanterResult GenerateKeyAndCreateCypherBlock(Bytes remotePublicKey, Bytes remoteSignature,
                                                       std::string_view validatorPublicKey, uint32_t ivFixedPart) = 0;
  virtual void ShutDown() = 0;
  /// Deletes all keys.
  void Reset() { ShutDown(); }

  // These results are valid until the next call of the same function. Check GetLastZanterResult before using them.
  virtual Bytes Encrypt(Bytes message) = 0;
  virtual Bytes Decrypt(Bytes packet) = 0;
  const ZanterResult& GetLastZanterResult() const { return m_lastZanterResult; }
  /// Returns whether the last decrypted packet had already been received before, or is too old to know.
  virtual bool WasReplayed() const { return false; }

  /// The public key, which the other end needs.
  Bytes GetDhPublicKeyBytes() const { return m_dhPublicKeyBytes; }

  Bytes GetDerivedSymetricKeyBytes() const { return m_derivedSymetricKeyBytes; }

protected:
  ZanterResult m_lastZanterResult;
  Buffer m_dhPublicKeyBytes = Buffer(1);
  Secret m_derivedSymetricKeyBytes = Secret(1);
};

}  // namespace Zanter
