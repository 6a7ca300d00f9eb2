#pragma once
#include <cstdint>
#include <cstdlib>
#include <new>

/// What `new` was asked for so far. A bench is one source file; including this there replaces the program's `new`.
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
