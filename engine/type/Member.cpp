#include "engine/type/Member.h"

#include "engine/type/ListenerFromFile.h"

namespace Engine {

Value Member::Call(void* object, std::span<const Value> arguments) const {
  if (!m_function.m_simple) return Value();
  if (arguments.size() >= m_function.m_arguments) return m_function.m_simple(In(object), arguments.data());
  std::vector<Value> filled(arguments.begin(), arguments.end());
  filled.resize(m_function.m_arguments);
  return m_function.m_simple(In(object), filled.data());
}

void ListenerFromFile::Run(std::span<const Value> eventArguments) const {
  const std::span<const Value> constant(&m_constant, 1);
  m_function->Call(dynamic_cast<void*>(m_target.Get()), m_constant.IsNull() ? eventArguments : constant);
}

}  // namespace Engine
