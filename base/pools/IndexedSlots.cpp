#include "base/pools/IndexedSlots.h"

#include <bit>
#include <numeric>

namespace Zanter {

void IndexedSlots::Grow(int count) {
  const int oldSize = Size();
  m_free.resize(size_t(oldSize + count));
  std::iota(m_free.begin(), m_free.begin() + count, oldSize);
  m_firstFree = 0;
  m_freeCount = count;

  std::vector<Taken> old(std::bit_ceil(m_free.size() * 2));
  old.swap(m_table);
  for (const Taken& taken : old) {
    if (taken.m_id >= 0) Put(taken);
  }
}

void IndexedSlots::Free(int id) {
  size_t gap = Search(id);
  m_free[(m_firstFree + size_t(m_freeCount++)) % m_free.size()] = m_table[gap].m_slot;

  // Entries that were placed further along because of the removed one move up. Otherwise searches would end at the gap.
  const auto distance = [this](size_t from, size_t to) { return (to - from) & (m_table.size() - 1); };
  for (size_t at = Next(gap); m_table[at].m_id >= 0; at = Next(at)) {
    if (distance(BucketOf(m_table[at].m_id), at) < distance(gap, at)) continue;
    m_table[gap] = m_table[at];
    gap = at;
  }
  m_table[gap].m_id = -1;
}

}  // namespace Zanter
