#pragma once
#include "engine/data/Bytes.h"

#include <memory>
#include <optional>

namespace Engine {

/// AES-GCM with one key, ready for any number of messages without allocating: what was sealed can be read and changed
/// by nobody without the key. Header bytes stay readable, but can't be changed either.
///
/// A nonce must never be used twice with the same key, or the key is worth nothing any more. So two ends that share one
/// count from different starts.
class AesGcm {
public:
  static constexpr size_t TagSize = 16;

  /// None unless the key has 16 or 32 bytes and the nonces have 12 or 16.
  static std::optional<AesGcm> Make(Bytes key, size_t nonceSize = 12);
  AesGcm(AesGcm&&) noexcept;
  AesGcm& operator=(AesGcm&&) noexcept;
  ~AesGcm();

  /// `to` takes the message and the tag behind it. False when a size doesn't fit.
  bool Seal(Bytes nonce, Bytes header, Bytes message, std::span<uint8_t> to);
  /// False, and zeros in `to`, when the message isn't what was sealed.
  bool Open(Bytes nonce, Bytes header, Bytes sealed, std::span<uint8_t> to);

  /// The same in parts, for what is too large to be held whole. Each part comes out as long as it went in.
  bool BeginSealing(Bytes nonce, Bytes header = {});
  bool SealPart(Bytes part, std::span<uint8_t> to);
  bool EndSealing(std::span<uint8_t, TagSize> tag);

private:
  struct Contexts;
  explicit AesGcm(std::unique_ptr<Contexts>);
  std::unique_ptr<Contexts> m_contexts;
};

}  // namespace Engine
