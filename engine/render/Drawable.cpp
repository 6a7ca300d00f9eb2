#include "engine/render/Drawable.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"

namespace Engine {

Drawable::Drawable() = default;
Drawable::~Drawable() = default;

const Bounds& Drawable::GetBounds() const {
  if (!m_isMeasured) m_bounds = Measure();
  m_isMeasured = true;
  return m_bounds;
}

Ref<Material> Drawable::GetMaterial(int submesh) const {
  if (m_materials.empty()) return {};
  return m_materials[std::min(size_t(std::max(submesh, 0)), m_materials.size() - 1)];
}

void Drawable::SetMaterial(Ref<Material> material, int submesh) {
  const auto index = size_t(std::max(submesh, 0));
  if (index >= m_materials.size()) m_materials.resize(index + 1, GetMaterial(submesh));
  m_materials[index] = material;
}

Material& Drawable::OwnMaterial(int submesh) {
  const Ref<Material> current = GetMaterial(submesh);
  for (const auto& own : m_ownMaterials) {
    if (current == own.get()) return *own;
  }
  m_ownMaterials.push_back(current ? std::make_unique<Material>(*current) : std::make_unique<Material>());
  SetMaterial(m_ownMaterials.back().get(), submesh);
  return *m_ownMaterials.back();
}

void Drawable::WhenEnabled() {
  m_isMeasured = false;
  Renderer::Of(GetWorld()).Add(*this);
}
void Drawable::WhenDisabled() { Renderer::Of(GetWorld()).Remove(*this); }

void Drawable::Describe(Schema<Drawable>& s) {
  s.Fields<&Drawable::m_materials, &Drawable::m_castsShadow, &Drawable::m_shownFrom, &Drawable::m_shownTo>();
}

}  // namespace Engine
