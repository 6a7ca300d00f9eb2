#include "engine/content/Layers.h"

#include "engine/log/Log.h"
#include "engine/text/Format.h"

#include <algorithm>

namespace Engine {

void Layers::Describe(Schema<Layers>& s) { s.Fields<&Layers::m_names, &Layers::m_collide>(); }

std::optional<int> Layers::Find(std::string_view name) const {
  const auto at = std::find(m_names.begin(), m_names.end(), name);
  return at == m_names.end() ? std::nullopt : std::optional(int(at - m_names.begin()));
}

void Layers::WhenLoaded() {
  if (m_names.size() > m_masks.size()) Log(LogKind::Warning, Format("{0} has more than 32 layers", Path()));
  m_names.resize(std::min(m_names.size(), m_masks.size()));
  for (const auto& [name, others] : m_collide) {
    for (const std::string& other : others) {
      const std::optional<int> a = Find(name), b = Find(other);
      if (!a || !b) {
        Log(LogKind::Warning, Format("{0} has no layer called {1}", Path(), a ? other : name));
        continue;
      }
      m_masks[size_t(*a)].m_bits |= 1u << *b;
      m_masks[size_t(*b)].m_bits |= 1u << *a;
    }
  }
}

}  // namespace Engine
