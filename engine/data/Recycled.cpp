#include "engine/data/Recycled.h"

namespace Engine {

std::pmr::memory_resource* RecycledMemory() {
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
  return std::pmr::new_delete_resource();  // a pool would hide from them what they look for
#else
  static auto* const pools = new std::pmr::synchronized_pool_resource;  // outlives whatever ends with the program
  return pools;
#endif
}

}  // namespace Engine
