#pragma once
#include "engine/data/Crypto.h"
#include "shared/netcode/crypto/AesGcmBlockCypher.h"
#include "shared/netcode/crypto/BaseCryptographySystem.h"

namespace Zanter {

/// Encrypts all packets. Client and server generate a key pair for each connection, and derive from both pairs a shared
/// secret that is used as the encryption key. The server's key is signed, which prevents man-in-the-middle attacks.
class DhCryptographySystem : public BaseCryptographySystem {
public:
  bool IsActivated() const override { return m_isActivated; }
  void SetActivated(bool activated) override { m_isActivated = activated; }

  ZanterResult Init() override;
  ZanterResult GenerateKeyAndCreateCypherBlock(Bytes remotePublicKey, Bytes remoteSignature,
                                               std::string_view validatorPublicKey, uint32_t ivFixedPart) override;
  void ShutDown() override;

  Bytes Encrypt(Bytes message) override;
  Bytes Decrypt(Bytes packet) override;
  bool WasReplayed() const override { return m_payloadBlockCypher.WasReplayed(); }

private:
  Secret m_dhPrivateKey;
  AesGcmBlockCypher m_payloadBlockCypher;
  bool m_isActivated = false;
  Buffer m_lastEncryptedPayloadBytes, m_lastDecryptedPayloadBytes;
};

}  // namespace Zanter
