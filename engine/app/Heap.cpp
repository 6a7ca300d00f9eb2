#include "engine/app/Heap.h"

#include <malloc.h>

#include <array>

namespace Engine {
namespace {

constexpr int Megabyte = 1 << 20, MinPageSize = 4096;

/// Writes to 12 MB of memory and frees it. Uses blocks of 1 MB, so that gaps in the heap are reused.
bool TouchFreeMemory() {
  std::array<std::unique_ptr<volatile char[]>, 12> pieces;
  for (auto& piece : pieces) {
    piece.reset(new char[Megabyte]);
    for (size_t at = 0; at < Megabyte; at += MinPageSize) piece[at] = 0;
  }
  return true;
}

}  // namespace

void KeepFreedMemory() {
  mallopt(M_MMAP_THRESHOLD, 16 * Megabyte);
  mallopt(M_TRIM_THRESHOLD, 64 * Megabyte);
  mallopt(M_TOP_PAD, 16 * Megabyte);
  mallopt(M_ARENA_MAX, 1);
}

Routine WarmHeap() {
  auto touching = Background(TouchFreeMemory);
  co_await touching;
}

}  // namespace Engine
