#include "engine/type/Enum.h"

#include "engine/type/TemplateArguments.h"

#include <strings.h>

#include <algorithm>

namespace Engine {

EnumNames::EnumNames(const char* values, int first, const char* bits) {
  // The compiler writes a value without a name as a cast: "(Team)7".
  auto isName = [](std::string_view spelled) { return spelled.find(')') == spelled.npos; };
  int64_t value = first;
  Detail::EachTemplateArgument(values, "V = ", [&](std::string_view name) {
    if (isName(name)) m_entries.push_back({value, name});
    ++value;
  });
  const size_t inSpan = m_entries.size();
  uint64_t bit = 1;
  Detail::EachTemplateArgument(bits, "V = ", [&](std::string_view name) {
    if (isName(name) && !Find(name)) m_entries.push_back({int64_t(bit), name});
    bit <<= 1;
  });
  if (m_entries.size() == inSpan) return;
  std::sort(m_entries.begin(), m_entries.end(), [](const Entry& a, const Entry& b) { return a.m_value < b.m_value; });
}

std::string_view EnumNames::NameOf(int64_t value) const {
  const auto at = std::lower_bound(m_entries.begin(), m_entries.end(), value,
                                   [](const Entry& entry, int64_t wanted) { return entry.m_value < wanted; });
  return at != m_entries.end() && at->m_value == value ? at->m_name : std::string_view();
}

const EnumNames::Entry* EnumNames::Find(std::string_view name, bool ignoreCase) const {
  for (const Entry& entry : m_entries) {
    if (entry.m_name.size() != name.size()) continue;
    if (entry.m_name == name || (ignoreCase && !strncasecmp(entry.m_name.data(), name.data(), name.size()))) {
      return &entry;
    }
  }
  return nullptr;
}

}  // namespace Engine
