#include "engine/render/Material.h"

#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {

void Material::WhenLoaded() {
  const auto take = [&](const auto& values) {
    for (const auto& [name, value] : values) m_values.Set(std::string_view(name), value);
  };
  take(m_numbers);
  take(m_vectors);
  take(m_colours);
  take(m_textures);
  for (const std::string& keyword : std::exchange(m_keywords, {})) SetKeyword(keyword.c_str(), true);
}

Ref<Texture> Material::GetTexture(NameId name) const {
  const auto* texture = std::get_if<Ref<Texture>>(m_values.Find(name));
  return texture ? *texture : nullptr;
}

void Material::SetKeyword(const char* keyword, bool isOn) {
  Set(keyword, isOn ? 1.0f : 0.0f);
  const auto at = std::ranges::lower_bound(m_keywords, std::string_view(keyword));
  const bool wasOn = at != m_keywords.end() && *at == keyword;
  if (isOn && !wasOn) m_keywords.emplace(at, keyword);
  if (!isOn && wasOn) m_keywords.erase(at);
}

void Material::Describe(Schema<Material>& s) {
  s.Fields<&Material::m_shader, &Material::m_blend, &Material::m_twoSided, &Material::m_numbers, &Material::m_vectors,
           &Material::m_colours, &Material::m_textures, &Material::m_keywords>();
}

}  // namespace Engine
