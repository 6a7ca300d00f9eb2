#pragma once
#include "engine/data/Secret.h"

#include <array>
#include <optional>
#include <string>

namespace Engine {

// Hashes

using Hash256 = std::array<uint8_t, 32>;
Hash256 Sha256(Bytes);
Hash256 HmacSha256(Bytes key, Bytes message);
/// Only for ids that other programs compute in the same way. MD5 isn't secure.
std::array<uint8_t, 16> Md5(Bytes);

/// The cost of deriving a key from a password. The defaults take 32 MB of memory and a tenth of a second.
struct ScryptCost {
  uint64_t m_rounds = 1 << 15;  // a power of two
  uint32_t m_blockSize = 8, m_parallel = 1;
};
/// Derives a key of `size` bytes from a password. Programs store this key and its random salt instead of the password.
/// Returns nullopt if the cost is invalid or needs more than 256 MB of memory.
std::optional<Secret> Scrypt(std::string_view password, Bytes salt, size_t size = 32, const ScryptCost& = {});

/// Compares in constant time, so that the time doesn't reveal how much of a guess was right.
bool EqualInConstantTime(Bytes, Bytes);

// Random data

/// Uses the system's secure random source. For keys, salts and ids.
void FillRandom(std::span<uint8_t>);
/// Returns a random id such as "f81d4fae-7dec-41d0-a765-00a0c91e6bf6".
std::string NewGuid();

// Text encodings

std::string ToBase64(Bytes);
std::optional<Buffer> FromBase64(std::string_view);
/// Returns lower-case digits.
std::string ToHex(Bytes);

// Keys

/// Public keys have the format DER SubjectPublicKeyInfo, which can be sent to others. Private ones have the format DER
/// PKCS #8.
struct KeyPair {
  Buffer m_public;
  Secret m_private;
};

/// X25519 key exchange: two sides that know each other's public key compute the same secret of 32 bytes.
std::optional<KeyPair> NewExchangeKeys();
std::optional<Secret> DeriveSharedSecret(const Secret& ownPrivate, Bytes otherPublic);

/// RSA signatures with 2048 bits, PKCS #1 version 1.5 and SHA-256.
std::optional<KeyPair> NewSigningKeys();
std::optional<Buffer> SignRsa(const Secret& privateKey, Bytes message);
bool IsRsaKey(Bytes publicKey);
bool VerifyRsa(Bytes publicKey, Bytes message, Bytes signature);

}  // namespace Engine
