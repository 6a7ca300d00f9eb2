#include "engine/render/Material.h"

#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Engine {

void Material::WhenLoaded() {
  const auto take = [&](const auto& values) {
    for (const auto& [name, value] : values) m_values.Set(std::string_view(name), value);
  };
  take(m_numbers);
  take(m_vectors);
  take(m_colours);
  take(m_textures);
}

void Material::Describe(Schema<Material>& s) {
  s.Fields<&Material::m_shader, &Material::m_blend, &Material::m_twoSided, &Material::m_numbers, &Material::m_vectors,
           &Material::m_colours, &Material::m_textures>();
}

}  // namespace Engine
