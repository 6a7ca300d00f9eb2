#include "base/pools/PoolSize.h"

#include "engine/type/Schema.h"

namespace Zanter {

void PoolSize::Describe(Engine::Schema<PoolSize>& schema) {
  schema.Fields<&PoolSize::m_InitialSize, &PoolSize::m_ReallocAmount>();
}

}  // namespace Zanter
