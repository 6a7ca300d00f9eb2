#include "base/binding/SuperType.h"

#include "base/binding/AssemblyManager.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"

#include <cxxabi.h>
#include <typeindex>
#include <unordered_map>

namespace Velk::Corvale::Loomark {
namespace {

/// Returns the full name of a type. Binding ids are computed from these names, so they must not depend on the compiler.
std::string FullNameOf(const std::type_info& type) {
  for (const BasicType& basic : AssemblyManager::BasicTypes()) {
    if (*basic.m_type == type) return std::string(basic.m_name);
  }
  const std::unique_ptr<char, void (*)(void*)> spelled(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                       std::free);
  std::string name = spelled ? spelled.get() : type.name();
  const auto replace = [&](std::string_view from, std::string_view to) {
    for (size_t at; (at = name.find(from)) != name.npos;) name.replace(at, from.size(), to);
  };
  replace("(anonymous namespace)::", "");
  replace("Zanter::", "");
  replace("::", ".");
  return name;
}

}  // namespace

SuperType SuperType::GetCachedSuperType(const std::type_info& value) {
  static auto& records = *new std::unordered_map<std::type_index, Record>;  // never destroyed
  auto known = records.find(value);
  if (known == records.end()) known = records.emplace(value, Record{&value, FullNameOf(value)}).first;
  SuperType type;
  type.m_record = &known->second;
  return type;
}

SuperType SuperType::FindType(std::string_view typeName) {
  if (typeName.empty()) return {};
  const SuperType found = AssemblyManager::Search(typeName);
  if (!found) {
    Log(LogKind::Error,
        Format("Cannot find type {0} in assemblies are you missing an assembly in LoomarkAssemblyData?", typeName));
  }
  return found;
}

const TypeInfo* SuperType::Descriptor() const { return m_record ? g_types.Find(*m_record->m_type) : nullptr; }

}  // namespace Velk::Corvale::Loomark
