#pragma once
#include <bitset>
#include <cstdint>

namespace Zanter {

/// Detects replayed packets, which an attacker has recorded and sends again. Packets may arrive out of order, but one
/// that is `Size` or more behind the newest is rejected, because it isn't remembered whether it was received.
class ReplayWindow {
public:
  static constexpr uint64_t Size = 1024;

  /// Returns false if the packet with this counter value was already received, or if it is too old.
  bool Accept(uint64_t count) {
    if (count > m_newest) {
      // Clear the entries of the skipped values, because they belong to older packets.
      const uint64_t skipped = count - m_newest < Size ? m_newest + 1 : count - Size + 1;
      for (uint64_t i = skipped; i != count + 1; ++i) m_seen.reset(i % Size);
      m_newest = count;
    }
    const bool isNew = m_newest - count < Size && !m_seen.test(count % Size);
    if (isNew) m_seen.set(count % Size);
    return isNew;
  }

private:
  uint64_t m_newest = 0;
  std::bitset<Size> m_seen;  // indexed by the counter value modulo Size
};

}  // namespace Zanter
