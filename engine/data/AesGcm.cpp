#include "engine/data/AesGcm.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <algorithm>
#include <array>
#include <climits>

namespace Engine {
namespace {

/// Returns the parameters that set the tag. EVP_CIPHER_CTX_ctrl would do the same, but takes a twentieth of the time
/// for a packet.
std::array<OSSL_PARAM, 2> TagParameter(const uint8_t* tag) {
  return {{OSSL_PARAM_octet_string(OSSL_CIPHER_PARAM_AEAD_TAG, const_cast<uint8_t*>(tag), AesGcm::TagSize),
           OSSL_PARAM_END}};
}

}  // namespace

/// Both contexts contain the expanded key, so that it is expanded only once.
struct AesGcm::Contexts {
  EVP_CIPHER_CTX* const m_seal = EVP_CIPHER_CTX_new();
  EVP_CIPHER_CTX* const m_open = EVP_CIPHER_CTX_new();
  size_t m_nonceSize = 0;

  ~Contexts() {
    EVP_CIPHER_CTX_free(m_seal);
    EVP_CIPHER_CTX_free(m_open);
  }
};

AesGcm::AesGcm(std::unique_ptr<Contexts> contexts) : m_contexts(std::move(contexts)) {}
AesGcm::AesGcm(AesGcm&&) noexcept = default;
AesGcm& AesGcm::operator=(AesGcm&&) noexcept = default;
AesGcm::~AesGcm() = default;

std::optional<AesGcm> AesGcm::Make(Bytes key, size_t nonceSize) {
  if ((key.size() != 16 && key.size() != 32) || (nonceSize != 12 && nonceSize != 16)) return {};
  const EVP_CIPHER* kind = key.size() == 16 ? EVP_aes_128_gcm() : EVP_aes_256_gcm();
  auto contexts = std::make_unique<Contexts>();
  contexts->m_nonceSize = nonceSize;
  for (EVP_CIPHER_CTX* context : {contexts->m_seal, contexts->m_open}) {
    const int sealing = context == contexts->m_seal;
    if (!context || !EVP_CipherInit_ex(context, kind, nullptr, nullptr, nullptr, sealing) ||
        !EVP_CIPHER_CTX_ctrl(context, EVP_CTRL_AEAD_SET_IVLEN, int(nonceSize), nullptr) ||
        !EVP_CipherInit_ex(context, nullptr, nullptr, key.data(), nullptr, sealing)) {
      return {};
    }
  }
  return AesGcm(std::move(contexts));
}

bool AesGcm::BeginSealing(Bytes nonce, Bytes aad) {
  EVP_CIPHER_CTX* context = m_contexts->m_seal;
  int done = 0;
  return nonce.size() == m_contexts->m_nonceSize && aad.size() <= INT_MAX &&
         EVP_EncryptInit_ex(context, nullptr, nullptr, nullptr, nonce.data()) &&
         (aad.empty() || EVP_EncryptUpdate(context, nullptr, &done, aad.data(), int(aad.size())));
}

bool AesGcm::SealPart(Bytes part, std::span<uint8_t> to) {
  int done = 0;
  return part.size() <= INT_MAX && to.size() >= part.size() &&
         (part.empty() || EVP_EncryptUpdate(m_contexts->m_seal, to.data(), &done, part.data(), int(part.size())));
}

bool AesGcm::EndSealing(std::span<uint8_t, TagSize> tag) {
  int done = 0;
  return EVP_EncryptFinal_ex(m_contexts->m_seal, tag.data(), &done) &&
         EVP_CIPHER_CTX_get_params(m_contexts->m_seal, TagParameter(tag.data()).data());
}

bool AesGcm::Seal(Bytes nonce, Bytes aad, Bytes message, std::span<uint8_t> to) {
  return to.size() == message.size() + TagSize && BeginSealing(nonce, aad) && SealPart(message, to) &&
         EndSealing(to.last<TagSize>());
}

bool AesGcm::Open(Bytes nonce, Bytes aad, Bytes sealed, std::span<uint8_t> to) {
  EVP_CIPHER_CTX* context = m_contexts->m_open;
  if (nonce.size() != m_contexts->m_nonceSize || sealed.size() < TagSize || sealed.size() > INT_MAX ||
      aad.size() > INT_MAX || to.size() != sealed.size() - TagSize) {
    return false;
  }
  int done = 0;
  uint8_t nothing[TagSize];
  const bool genuine = EVP_DecryptInit_ex(context, nullptr, nullptr, nullptr, nonce.data()) &&
                       (aad.empty() || EVP_DecryptUpdate(context, nullptr, &done, aad.data(), int(aad.size()))) &&
                       (to.empty() || EVP_DecryptUpdate(context, to.data(), &done, sealed.data(), int(to.size()))) &&
                       EVP_CIPHER_CTX_set_params(context, TagParameter(sealed.last(TagSize).data()).data()) &&
                       EVP_DecryptFinal_ex(context, nothing, &done) > 0;
  if (!genuine) std::ranges::fill(to, uint8_t(0));
  return genuine;
}

}  // namespace Engine
