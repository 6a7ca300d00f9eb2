#include "engine/render/ShaderValues.h"

#include <algorithm>

namespace Engine {

void ShaderValues::Set(NameId name, const ShaderValue& value) {
  const auto known = std::ranges::find(m_values, name, [](auto& v) { return v.first; });
  if (known != m_values.end()) {
    known->second = value;
  } else {
    m_values.emplace_back(name, value);
  }
}

const ShaderValue* ShaderValues::Find(NameId name) const {
  for (const auto& [known, value] : m_values) {
    if (known == name) return &value;
  }
  return nullptr;
}

}  // namespace Engine
