#include "engine/data/SmallObjectPool.h"

namespace Engine {

std::pmr::memory_resource* SmallObjectPool() {
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
  return std::pmr::new_delete_resource();  // as a pool would hide errors from the sanitizers
#else
  // Never destroyed, as static objects use it until the program ends.
  static auto* const pools = new std::pmr::synchronized_pool_resource;
  return pools;
#endif
}

}  // namespace Engine
