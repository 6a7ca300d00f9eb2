#pragma once
#include <cstddef>
#include <vector>

namespace Zanter {

/// The bookkeeping of an indexed pool: which slots are free, and which id belongs to which slot. Ids count up and are
/// never reused. Only growing allocates memory.
class IndexedSlots {
public:
  struct Taken {
    int m_id = -1, m_slot = -1;
  };

  int Size() const { return int(m_free.size()); }
  int UsedCount() const { return Size() - m_freeCount; }
  bool HasFree() const { return m_freeCount > 0; }

  /// Adds slots. May only be called while no slot is free.
  void Grow(int count);
  /// Assigns a new id to the slot that has been free for the longest time. There must be a free slot.
  Taken Take() {
    const Taken taken{m_nextId++, m_free[m_firstFree]};
    m_firstFree = m_firstFree + 1 < m_free.size() ? m_firstFree + 1 : 0;
    --m_freeCount;
    Put(taken);
    return taken;
  }
  /// Returns the id's slot, or -1 if the id isn't in use.
  int Find(int id) const {
    const size_t at = Search(id);
    return at == None ? -1 : m_table[at].m_slot;
  }
  /// Releases the id and frees its slot. The id must be in use.
  void Free(int id);

private:
  static constexpr size_t None = size_t(-1);

  /// Ids in use are stored in a hash table with linear probing. The last bits of an id determine its bucket. At least
  /// half of the table is empty, and because ids count up, they rarely collide.
  size_t BucketOf(int id) const { return size_t(id) & (m_table.size() - 1); }
  size_t Next(size_t at) const { return (at + 1) & (m_table.size() - 1); }
  void Put(const Taken& taken) {
    size_t at = BucketOf(taken.m_id);
    while (m_table[at].m_id >= 0) at = Next(at);
    m_table[at] = taken;
  }
  size_t Search(int id) const {
    if (id < 0 || m_table.empty()) return None;
    for (size_t at = BucketOf(id); m_table[at].m_id >= 0; at = Next(at)) {
      if (m_table[at].m_id == id) return at;
    }
    return None;
  }

  std::vector<int> m_free;  // a ring buffer with room for all slots
  size_t m_firstFree = 0;
  int m_freeCount = 0;
  int m_nextId = 0;
  std::vector<Taken> m_table;  // its size is a power of two
};

}  // namespace Zanter
