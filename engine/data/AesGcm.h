#pragma once
#include "engine/data/Bytes.h"

#include <memory>
#include <optional>

namespace Engine {

/// AES-GCM encryption with one key, for any number of messages without allocating memory. Without the key, nobody can
/// read or modify a sealed message. The additional authenticated data (AAD), such as a header, isn't encrypted.
///
/// Never use the same nonce twice with one key, as this makes the key insecure. If two sides share a key, let their
/// nonces start at different values.
class AesGcm {
public:
  static constexpr size_t TagSize = 16;

  /// Returns nullopt unless the key has 16 or 32 bytes and the nonce 12 or 16 bytes.
  static std::optional<AesGcm> Make(Bytes key, size_t nonceSize = 12);
  AesGcm(AesGcm&&) noexcept;
  AesGcm& operator=(AesGcm&&) noexcept;
  ~AesGcm();

  /// Writes the encrypted message followed by the tag to `to`. Returns false if a size is wrong.
  bool Seal(Bytes nonce, Bytes aad, Bytes message, std::span<uint8_t> to);
  /// Returns false, and fills `to` with zeros, if the message was modified or sealed with another key.
  bool Open(Bytes nonce, Bytes aad, Bytes sealed, std::span<uint8_t> to);

  /// These seal a message in parts, if it is too large to be in memory as a whole. Each part keeps its length.
  bool BeginSealing(Bytes nonce, Bytes aad = {});
  bool SealPart(Bytes part, std::span<uint8_t> to);
  bool EndSealing(std::span<uint8_t, TagSize> tag);

private:
  struct Contexts;
  explicit AesGcm(std::unique_ptr<Contexts>);
  std::unique_ptr<Contexts> m_contexts;
};

}  // namespace Engine
