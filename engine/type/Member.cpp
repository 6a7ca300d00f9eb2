#include "engine/type/Member.h"

namespace Engine {

Value Member::Call(void* object, std::span<const Value> arguments) const {
  if (!m_function.m_simple) return Value();
  if (arguments.size() >= m_function.m_arguments) return m_function.m_simple(In(object), arguments.data());
  std::vector<Value> filled(arguments.begin(), arguments.end());
  filled.resize(m_function.m_arguments);
  return m_function.m_simple(In(object), filled.data());
}

}  // namespace Engine
