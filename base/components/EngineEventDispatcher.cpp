#include "base/components/EngineEventDispatcher.h"

#include "engine/type/Schema.h"

#include <stdexcept>

namespace Zanter {

void EngineEventDispatcher::Describe(Schema<EngineEventDispatcher>& schema) {
  schema.Fields<&EngineEventDispatcher::m_Callbacks>().Calls<&EngineEventDispatcher::Dispatch>();
}

void EngineEventDispatcher::Dispatch(int32_t index) const {
  if (index < 0) throw std::out_of_range("EngineEventDispatcher has no callbacks at a negative index");
  if (size_t(index) < m_Callbacks.size()) m_Callbacks[size_t(index)].Raise();
}

}  // namespace Zanter
