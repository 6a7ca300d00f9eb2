#include "engine/data/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/x509.h>
#include <memory>
#include <stdexcept>

namespace Engine {

namespace {

template <auto Free> struct FreeWith {
  template <class T> void operator()(T* thing) const { Free(thing); }
};
using Key = std::unique_ptr<EVP_PKEY, FreeWith<EVP_PKEY_free>>;
using KeyContext = std::unique_ptr<EVP_PKEY_CTX, FreeWith<EVP_PKEY_CTX_free>>;
using DigestContext = std::unique_ptr<EVP_MD_CTX, FreeWith<EVP_MD_CTX_free>>;

constexpr size_t MaxKeySize = 8192;  // in bytes; a limit, as keys also come from other computers

template <size_t N> std::array<uint8_t, N> Digest(const EVP_MD* kind, Bytes bytes) {
  std::array<uint8_t, N> hash;
  if (!EVP_Digest(bytes.data(), bytes.size(), hash.data(), nullptr, kind, nullptr)) {
    throw std::runtime_error("The hash can't be computed.");  // can only happen if the library is broken
  }
  return hash;
}

/// Parses a key with one of OpenSSL's two functions. Returns null if the data is invalid or another kind of key.
template <class Parse> Key ReadKey(Parse parse, Bytes der, const char* kind) {
  const uint8_t* at = der.data();
  if (der.empty() || der.size() > MaxKeySize) return {};
  Key key(parse(nullptr, &at, long(der.size())));
  if (!key || at != der.data() + der.size() || !EVP_PKEY_is_a(key.get(), kind)) return {};
  return key;
}
Key ReadPublic(Bytes der, const char* kind) { return ReadKey(d2i_PUBKEY, der, kind); }
Key ReadPrivate(Bytes der, const char* kind) { return ReadKey(d2i_AutoPrivateKey, der, kind); }

std::optional<KeyPair> Encode(Key key) {
  if (!key) return {};
  const int publicSize = i2d_PUBKEY(key.get(), nullptr), privateSize = i2d_PrivateKey(key.get(), nullptr);
  if (publicSize <= 0 || privateSize <= 0) return {};
  KeyPair pair{Buffer(size_t(publicSize)), Secret(size_t(privateSize))};
  uint8_t *publicTo = pair.m_public.data(), *privateTo = pair.m_private.Data();
  if (i2d_PUBKEY(key.get(), &publicTo) <= 0 || i2d_PrivateKey(key.get(), &privateTo) <= 0) return {};
  return pair;
}

}  // namespace

void Secret::Wipe() { OPENSSL_cleanse(m_bytes.data(), m_bytes.size()); }

Secret& Secret::operator=(Secret&& other) noexcept {
  Wipe();
  m_bytes = std::move(other.m_bytes);
  return *this;
}

Hash256 Sha256(Bytes bytes) { return Digest<32>(EVP_sha256(), bytes); }
std::array<uint8_t, 16> Md5(Bytes bytes) { return Digest<16>(EVP_md5(), bytes); }

Hash256 HmacSha256(Bytes key, Bytes message) {
  Hash256 hash;
  if (!HMAC(EVP_sha256(), key.data(), int(key.size()), message.data(), message.size(), hash.data(), nullptr)) {
    throw std::runtime_error("The hash can't be computed.");
  }
  return hash;
}

std::optional<Secret> Scrypt(std::string_view password, Bytes salt, size_t size, const ScryptCost& cost) {
  constexpr uint64_t maxMemory = 256 << 20;
  Secret key(size);
  if (!EVP_PBE_scrypt(password.data(), password.size(), salt.data(), salt.size(), cost.m_rounds, cost.m_blockSize,
                      cost.m_parallel, maxMemory, key.Data(), size)) {
    return {};
  }
  return key;
}

bool EqualInConstantTime(Bytes a, Bytes b) {
  return a.size() == b.size() && !CRYPTO_memcmp(a.data(), b.data(), a.size());
}

void FillRandom(std::span<uint8_t> to) {
  if (RAND_bytes(to.data(), int(to.size())) != 1) throw std::runtime_error("The system's random source has failed.");
}

std::string NewGuid() {
  std::array<uint8_t, 16> bytes;
  FillRandom(bytes);
  bytes[6] = (bytes[6] & 0x0F) | 0x40;  // marks it as a random UUID (version 4)
  bytes[8] = (bytes[8] & 0x3F) | 0x80;
  std::string text = ToHex(bytes);
  for (const size_t at : {20, 16, 12, 8}) text.insert(at, 1, '-');
  return text;
}

std::string ToHex(Bytes bytes) {
  std::string text;
  text.reserve(2 * bytes.size());
  for (const uint8_t byte : bytes) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return text;
}

std::string ToBase64(Bytes bytes) {
  std::string text(4 * ((bytes.size() + 2) / 3), '\0');
  EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.data(), int(bytes.size()));
  return text;
}

std::optional<Buffer> FromBase64(std::string_view text) {
  // OpenSSL accepts padding anywhere and decodes it as zeros, so check and remove it here.
  const size_t content = std::min(text.find('='), text.size()), padding = text.size() - content;
  if (text.size() % 4 || padding > 2 || text.find_first_not_of('=', content) != text.npos) return {};
  Buffer bytes(text.size() / 4 * 3);
  if (EVP_DecodeBlock(bytes.data(), BytesOf(text).data(), int(text.size())) != int(bytes.size())) return {};
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::optional<KeyPair> NewExchangeKeys() { return Encode(Key(EVP_PKEY_Q_keygen(nullptr, nullptr, "X25519"))); }
std::optional<KeyPair> NewSigningKeys() {
  return Encode(Key(EVP_PKEY_Q_keygen(nullptr, nullptr, "RSA", size_t(2048))));
}

std::optional<Secret> DeriveSharedSecret(const Secret& ownPrivate, Bytes otherPublic) {
  const Key own = ReadPrivate(ownPrivate, "X25519"), other = ReadPublic(otherPublic, "X25519");
  if (!own || !other) return {};
  const KeyContext context(EVP_PKEY_CTX_new(own.get(), nullptr));
  Secret shared(32);
  size_t size = shared.Size();
  // This also fails if the other side sent an invalid key that results in a secret of zeros.
  if (!context || EVP_PKEY_derive_init(context.get()) <= 0 ||
      EVP_PKEY_derive_set_peer(context.get(), other.get()) <= 0 ||
      EVP_PKEY_derive(context.get(), shared.Data(), &size) <= 0 || size != shared.Size()) {
    return {};
  }
  return shared;
}

std::optional<Buffer> SignRsa(const Secret& privateKey, Bytes message) {
  const Key key = ReadPrivate(privateKey, "RSA");
  const DigestContext context(EVP_MD_CTX_new());
  if (!key || !context) return {};
  size_t size = size_t(EVP_PKEY_get_size(key.get()));
  Buffer signature(size);
  if (EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, key.get()) <= 0 ||
      EVP_DigestSign(context.get(), signature.data(), &size, message.data(), message.size()) <= 0) {
    return {};
  }
  signature.resize(size);
  return signature;
}

bool IsRsaKey(Bytes publicKey) { return bool(ReadPublic(publicKey, "RSA")); }

bool VerifyRsa(Bytes publicKey, Bytes message, Bytes signature) {
  const Key key = ReadPublic(publicKey, "RSA");
  const DigestContext context(EVP_MD_CTX_new());
  return key && context && EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, key.get()) > 0 &&
         EVP_DigestVerify(context.get(), signature.data(), signature.size(), message.data(), message.size()) > 0;
}

}  // namespace Engine
