#include "shared/netcode/crypto/DhCryptographySystem.h"

namespace Zanter {
namespace {

using enum ZanterResult::Code;

ZanterResult FailKeyExchange(ZanterResult::Code code, std::string_view operation, std::string_view error) {
  const ZanterResult result(code, 0, "DhCryptographySystem -> {0} -> {1}", operation, error);
  Logs::LogError(Logs::Cat::NETWORK, "{0}", result.Description());
  return result;
}

}  // namespace

ZanterResult DhCryptographySystem::Init() {
  auto keys = NewExchangeKeys();
  if (!keys) return FailKeyExchange(Cryptography_KeyIntialization_Failed, "Init", "no key pair can be made");
  m_dhPublicKeyBytes = std::move(keys->m_public);
  m_dhPrivateKey = std::move(keys->m_private);
  return Success;
}

ZanterResult DhCryptographySystem::GenerateKeyAndCreateCypherBlock(Bytes remotePublicKey, Bytes remoteSignature,
                                                                   std::string_view validatorPublicKey,
                                                                   uint32_t ivFixedPart) {
  if (remotePublicKey.empty()) return Cryptography_SignatureValidation_Failed;
  const auto validator = FromBase64(validatorPublicKey);
  if (!validator || !IsRsaKey(*validator)) {
    return FailKeyExchange(Cryptography_SignatureValidation_Failed, "ValidateRemoteDhPublicKeySignature",
                           "the validator's key is no RSA key");
  }
  if (!VerifyRsa(*validator, remotePublicKey, remoteSignature)) {
    constexpr std::string_view error = "DH remote key signature verification FAILED!";
    Logs::LogError(Logs::Cat::NETWORK, error);
    return {Cryptography_SignatureValidation_Failed, 0, error};
  }
  const auto key = DeriveSharedSecret(m_dhPrivateKey, remotePublicKey);
  if (!key) {
    return FailKeyExchange(Cryptography_KeyDerivation_Failed, "GenerateDhDerivedPrivateKeyInternal",
                           "the keys don't agree");
  }
  m_derivedSymetricKeyBytes = Secret(Bytes(*key));
  return m_payloadBlockCypher.Init(*key, ivFixedPart);
}

void DhCryptographySystem::ShutDown() { *this = {}; }

Bytes DhCryptographySystem::Encrypt(Bytes message) {
  m_lastZanterResult = m_payloadBlockCypher.Encrypt(message, m_lastEncryptedPayloadBytes);
  return m_lastEncryptedPayloadBytes;
}

Bytes DhCryptographySystem::Decrypt(Bytes packet) {
  m_lastZanterResult = m_payloadBlockCypher.Decrypt(packet, m_lastDecryptedPayloadBytes);
  return m_lastDecryptedPayloadBytes;
}

}  // namespace Zanter
