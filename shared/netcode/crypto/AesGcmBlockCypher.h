#pragma once
#include "base/results/ZanterResult.h"
#include "engine/data/AesGcm.h"
#include "shared/netcode/crypto/ReplayWindow.h"

#include <array>

namespace Zanter {
using namespace Engine;

/// Seals the packets that one end of a connection sends, and opens those of the other end. A packet is a head that
/// anybody can read, the message, and a tag that nobody can make without the key:
///
///      0  how many packets its sender has sealed, as a varint
///      8  16 letters that the sender has chosen for this connection
///     24  the size of what follows, as a zigzag varint and a stop bit
///     28  the message, encrypted, and its tag of 16 bytes
///
/// Both ends have the same key, and no count may be used twice with it: they count from different starts.
class AesGcmBlockCypher {
public:
  static constexpr size_t IVCounterByteSize = 8, IVFixedPartByteSize = 4, AaadSize = 16, LengthByteSize = 4;
  static constexpr size_t TotalPrependByteLength = IVCounterByteSize + AaadSize + LengthByteSize;
  static constexpr size_t MacByteSize = AesGcm::TagSize;

  /// The first packet that is sealed has the count after `lastCount`.
  ZanterResult Init(Bytes key, uint32_t ivFixedPart, uint64_t lastCount = 0);

  // The results keep their memory when they are used again.
  ZanterResult Encrypt(Bytes message, Buffer& packet);
  ZanterResult Decrypt(Bytes packet, Buffer& message);

  /// Whether the packet that was opened last had come before.
  bool WasReplayed() const { return m_wasReplayed; }

private:
  using IV = std::array<uint8_t, IVCounterByteSize + IVFixedPartByteSize>;

  std::optional<AesGcm> m_cypher;
  IV m_sendingIV{}, m_receivingIV{};
  std::array<uint8_t, AaadSize> m_letters{};
  uint64_t m_ivCounter = 0;
  ReplayWindow m_received;
  bool m_wasReplayed = false;
};

}  // namespace Zanter
