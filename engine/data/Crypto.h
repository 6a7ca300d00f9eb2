#pragma once
#include "engine/data/Secret.h"

#include <array>
#include <optional>
#include <string>

namespace Engine {

// Hashes --------------------------------------------------------------------------------------------------------------

using Hash256 = std::array<uint8_t, 32>;
Hash256 Sha256(Bytes);
Hash256 HmacSha256(Bytes key, Bytes message);
/// For ids that others compute in the same way. It protects nothing.
std::array<uint8_t, 16> Md5(Bytes);

/// What a password becomes before it is stored, beside a random salt. The default takes 32 MB and a tenth of a second.
struct ScryptCost {
  uint64_t m_rounds = 1 << 15;  // a power of two
  uint32_t m_blockSize = 8, m_parallel = 1;
};
std::optional<Secret> Scrypt(std::string_view password, Bytes salt, size_t size = 32, const ScryptCost& = {});

/// Takes the same time wherever the difference is, so it tells nobody how much of a guess was right.
bool SameBytes(Bytes, Bytes);

// Chance --------------------------------------------------------------------------------------------------------------

/// From the system's secure source, for keys, salts and ids.
void FillRandomly(std::span<uint8_t>);
/// "f81d4fae-7dec-41d0-a765-00a0c91e6bf6"
std::string NewGuid();

// Texts ---------------------------------------------------------------------------------------------------------------

std::string ToBase64(Bytes);
std::optional<Buffer> FromBase64(std::string_view);
/// Lower case.
std::string ToHex(Bytes);

// Keys ----------------------------------------------------------------------------------------------------------------

/// Public keys travel as DER SubjectPublicKeyInfo, private ones are kept as DER PKCS #8.
struct KeyPair {
  Buffer m_public;
  Secret m_private;
};

/// X25519: two sides that have each other's public key get the same 32 secret bytes.
std::optional<KeyPair> NewExchangeKeys();
std::optional<Secret> AgreeOnSecret(const Secret& ownPrivate, Bytes otherPublic);

/// RSA with 2048 bits, PKCS #1 version 1.5 and SHA-256.
std::optional<KeyPair> NewSigningKeys();
std::optional<Buffer> SignRsa(const Secret& privateKey, Bytes message);
bool IsRsaKey(Bytes publicKey);
bool IsSignedRsa(Bytes publicKey, Bytes message, Bytes signature);

}  // namespace Engine
