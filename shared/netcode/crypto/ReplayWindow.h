#pragma once
#include <bitset>
#include <cstdint>

namespace Zanter {

/// Finds packets that somebody has recorded and sends again. Packets may overtake each other, but nobody remembers what
/// is far behind the newest one, so that is refused as well.
class ReplayWindow {
public:
  static constexpr uint64_t Size = 1024;

  /// False when the packet of that count has come before.
  bool Accept(uint64_t count) {
    if (count > m_newest) {
      // The places of all that was skipped are free again.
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
  std::bitset<Size> m_seen;  // by count, modulo the size
};

}  // namespace Zanter
