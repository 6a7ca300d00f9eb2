#pragma once
#include "base/results/ZanterResult.h"
#include "engine/data/AesGcm.h"
#include "shared/netcode/crypto/ReplayWindow.h"

#include <array>

namespace Zanter {
using namespace Engine;

/// Encrypts the packets that one end of a connection sends, and decrypts those of the other end. A packet consists of a
/// readable header, the message, and an authentication tag that can't be created without the key. The numbers are byte
/// offsets:
///
///      0  number of packets that the sender has encrypted, as a varint
///      8  16 random characters that the sender has chosen for this connection
///     24  size of the rest, as a zigzag varint with a stop bit
///     28  the encrypted message, followed by its tag of 16 bytes
///
/// Both ends have the same key, and a counter value must never be used twice with it. They therefore start counting
/// from different values.
class AesGcmBlockCypher {
public:
  static constexpr size_t IVCounterByteSize = 8, IVFixedPartByteSize = 4, AaadSize = 16, LengthByteSize = 4;
  static constexpr size_t TotalPrependByteLength = IVCounterByteSize + AaadSize + LengthByteSize;
  static constexpr size_t MacByteSize = AesGcm::TagSize;

  /// The first encrypted packet gets the counter value `lastCount` + 1. `ivFixedPart` is the constant part of the
  /// nonce, and must be the same on both ends.
  ZanterResult Init(Bytes key, uint32_t ivFixedPart, uint64_t lastCount = 0);

  // Reusing the result buffers avoids allocations.
  ZanterResult Encrypt(Bytes message, Buffer& packet);
  ZanterResult Decrypt(Bytes packet, Buffer& message);

  /// Returns whether the last decrypted packet had already been received before, or is too old to know.
  bool WasReplayed() const { return m_wasReplayed; }

private:
  using IV = std::array<uint8_t, IVCounterByteSize + IVFixedPartByteSize>;

  std::optional<AesGcm> m_cypher;
  IV m_sendingIV{}, m_receivingIV{};
  std::array<uint8_t, AaadSize> m_aad{};  // additional authenticated data
  uint64_t m_ivCounter = 0;
  ReplayWindow m_received;
  bool m_wasReplayed = false;
};

}  // namespace Zanter
