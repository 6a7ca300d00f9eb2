#include "client/game/vfx/rendering/EnvironmentUtilities.h"

#include "engine/render/Material.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {

void GenerateOcean::GenerateWater() {
  for (int column = 0; column < m_Width; ++column) {
    for (int row = 0; row < m_Height; ++row) {
      const Ref<Node> tile = GetWorld().Instantiate(m_Preb, {.m_parent = &GetNode()});
      tile->SetLocalPosition(Vec3{float(column - m_Width / 2), 0, float(row - m_Height / 2)} * TileSize);
    }
  }
}

void GenerateOcean::Describe(Schema<GenerateOcean>& schema) {
  using T = GenerateOcean;
  schema.Fields<&T::m_Width, &T::m_Height, &T::m_Preb>();
}

void CopyLodLightmap::CopyLightmapParametersFromSource() const {
  const Ref<Model> model = GetNode().Find<Model>();
  if (!model || !m_LightmapSourceRenderer) return;
  for (const char* name : {"lightmap", "lightmapScaleOffset"}) {
    if (const ShaderValue* value = m_LightmapSourceRenderer->FindValue(name)) model->SetValue(name, *value);
  }
}

void CopyLodLightmap::Describe(Schema<CopyLodLightmap>& schema) {
  using T = CopyLodLightmap;
  schema.Optional<&T::m_LightmapSourceRenderer>();
}

void MeshReplicateAndBake::AddInstance(const Mat4& transform) {
  const auto base = uint32_t(m_concatenated.m_positions.size());
  for (const Vec3 point : m_source.m_positions) m_concatenated.m_positions.push_back(transform.TransformPoint(point));
  for (const Vec3 normal : m_source.m_normals) m_concatenated.m_normals.push_back(transform.TransformDirection(normal));
  for (const uint32_t index : m_source.m_indices) m_concatenated.m_indices.push_back(base + index);
  m_concatenated.m_colours.insert(m_concatenated.m_colours.end(), m_source.m_colours.begin(), m_source.m_colours.end());
  m_concatenated.m_colours.resize(m_concatenated.m_positions.size(), Colour::White);
}

void MeshReplicateAndBake::AddInstance(const Mat4& transform, Colour overrideColor) {
  AddInstance(transform);
  std::ranges::fill(std::span(m_concatenated.m_colours).last(m_source.m_positions.size()), overrideColor);
}

void Switch_UI_MaskChannel::UpdateMaterial() {
  if (m_UIMaskMaterial) {
    m_UIMaskMaterial->Set("_MaskChannel", m_Channel);
    m_UIMaskMaterial->Set("_MainTex", m_ColorTexture);
    m_UIMaskMaterial->Set("_MaskTex", m_MaskTexture);
    m_UIMaskMaterial->Set("_Cutoff", m_Cutoff);
  } else {
    m_ownMaterial = std::make_unique<Material>(m_UIMaskShader, Blend::Transparent);
    m_UIMaskMaterial = m_ownMaterial.get();
  }
  if (const Ref<Model> model = GetNode().Find<Model>()) model->SetMaterial(m_UIMaskMaterial);
}

void Switch_UI_MaskChannel::Describe(Schema<Switch_UI_MaskChannel>& schema) {
  using T = Switch_UI_MaskChannel;
  schema.Fields<&T::m_UIMaskShader, &T::m_Channel, &T::m_ColorTexture, &T::m_MaskTexture, &T::m_Cutoff>();
  schema.Optional<&T::m_UIMaskMaterial>();
}

}  // namespace Zanter
