#pragma once
#include <cstdint>
#include <cstdlib>
#include <new>

/// Number of memory allocations by `new` so far. Including this file replaces the program's `new`, so only one source
/// file of a benchmark may include it.
static int64_t s_allocations = 0;

[[gnu::noinline]] void* operator new(size_t size) {
  ++s_allocations;
  return std::malloc(size);
}
[[gnu::noinline]] void* operator new(size_t size, std::align_val_t alignment) {
  ++s_allocations;
  return std::aligned_alloc(size_t(alignment), size);
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
