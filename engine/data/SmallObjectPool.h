#pragma once
#include <memory_resource>

namespace Engine {

/// Returns a memory pool for small objects that are often created and destroyed. It reuses freed memory, so that the
/// heap is only used when there are more objects than ever before. Thread-safe.
std::pmr::memory_resource* SmallObjectPool();

}  // namespace Engine
