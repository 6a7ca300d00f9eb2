#include "engine/type/Types.h"

#include <stdexcept>

namespace Engine {

Types g_types;

Types& Types::Module(std::string_view name) {
  m_module = name;
  return *this;
}

void Types::AddType(TypeInfo& type) {
  const auto [at, isNew] = m_byName.emplace(type.m_name, &type);
  if (!isNew && at->second != &type) throw std::logic_error("two classes are called " + type.m_name);
  if (!isNew) return;
  type.m_module = m_module;
  m_byId.emplace(type.m_id.name(), &type);
  m_all.push_back(&type);
}

const TypeInfo* Types::Find(std::string_view name) const {
  const auto at = m_byName.find(name);
  return at == m_byName.end() ? nullptr : at->second;
}

const TypeInfo* Types::Find(const std::type_info& id) const {
  const auto at = m_byId.find(id.name());
  return at == m_byId.end() ? nullptr : at->second;
}

std::vector<const TypeInfo*> Types::InModule(std::string_view name) const {
  std::vector<const TypeInfo*> found;
  for (const TypeInfo* type : m_all) {
    if (type->Module() == name) found.push_back(type);
  }
  return found;
}

std::vector<const TypeInfo*> Types::DerivedFrom(const std::type_info& base) const {
  std::vector<const TypeInfo*> found;
  for (const TypeInfo* type : m_all) {
    if (type->Id() != base && type->FindBase(base)) found.push_back(type);
  }
  return found;
}

}  // namespace Engine
