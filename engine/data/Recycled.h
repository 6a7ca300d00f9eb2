#pragma once
#include <memory_resource>

namespace Engine {

/// Memory for small things that come and go on the hot path: what was given back is handed out again, so that the heap
/// is asked only when there are more of them than ever before. Any thread.
std::pmr::memory_resource* RecycledMemory();

}  // namespace Engine
