#include "client/game/ui_toolkit/graphics/ProceduralGraphics.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/geometry/Mesh.h"
#include "engine/particles/Particles.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Orvix {
namespace {

Texture* PictureOf(const Particles& particles) {
  const Ref<Material> material = particles.GetMaterial();
  const auto* picture = std::get_if<Ref<Texture>>(material ? material->Values().Find(NameId("colourMap")) : nullptr);
  return picture ? picture->Get() : nullptr;
}

}  // namespace

void UIScalableVectorGraphic::Draw(const RectTransform& transform, QuadList& quads) {
  if (!m_sprite || !m_sprite->m_mesh) return Image::Draw(transform, quads);
  const MeshData& mesh = m_sprite->m_mesh->Data();
  const Rect onTexture = m_sprite->TextureRect();
  const Colour tint = m_tint * Shade();
  const auto vertex = [&](size_t index) {
    const uint32_t i = mesh.m_indices[index];
    const Vec2 uv = mesh.m_uvs.empty() ? Vec2() : mesh.m_uvs[i];
    return QuadVertex{Scale({mesh.m_positions[i].x, mesh.m_positions[i].y}, transform.Size()),
                      onTexture.At({uv.x, 1 - uv.y}), mesh.m_colours.empty() ? tint : mesh.m_colours[i] * tint};
  };
  for (size_t i = 0; i + 2 < mesh.m_indices.size(); i += 3) {
    quads.m_pieces.push_back({{vertex(i), vertex(i + 1), vertex(i + 2), vertex(i + 2)}, m_sprite->m_texture.Get()});
  }
}

// Particles

void UIParticleRenderer::WhenStarted() {
  if (!m_particleTemplate) return;
  m_effect = GetWorld().Instantiate(m_particleTemplate);
  m_effect->KeepAcrossScenes();
  m_particleSystem = m_effect->FindAll<Particles>();
  for (const Ref<Particles>& particles : m_particleSystem) particles->m_shownFrom = std::numeric_limits<float>::max();
  Reset();
}

void UIParticleRenderer::Reset() {
  for (const Ref<Particles>& particles : m_particleSystem) {
    particles->Clear();
    particles->Play();
  }
}

void UIParticleRenderer::WhenEnabled() {
  if (m_effect) m_effect->SetActive(true);
}

void UIParticleRenderer::WhenDisabled() {
  if (m_effect) m_effect->SetActive(false);
}

void UIParticleRenderer::Draw(const RectTransform& transform, QuadList& quads) {
  const Vec2 perMetre = transform.Size() * m_scale;
  const Colour tint = m_tint * Shade();
  for (const Ref<Particles>& particles : m_particleSystem) {
    Texture* texture = PictureOf(*particles);
    const Rect onTexture{{}, texture ? Vec2{float(texture->Width()), float(texture->Height())} : Vec2()};
    for (size_t i = 0, count = particles->CountShown(); i < count; ++i) {
      const auto [position, width, rotation, colour] = particles->ShownAt(i);
      quads.Add({Vec2{-width, -width} / 2, Vec2{width, width} / 2}, colour * tint, texture, onTexture);
      const Affine toCanvas{{Cos(rotation), Sin(rotation)}, {-Sin(rotation), Cos(rotation)}, {position.x, position.y}};
      for (QuadVertex& vertex : quads.m_pieces.back().m_quad)
        vertex.m_position = Scale(toCanvas.TransformPoint(vertex.m_position), perMetre);
    }
  }
}

void UIParticleRenderer::Describe(Schema<UIParticleRenderer>& s) {
  s.Optional<&UIParticleRenderer::m_particleTemplate>().Fields<&UIParticleRenderer::m_scale>();
  s.Calls<&UIParticleRenderer::Reset>();
}

void UISpinner::EachFrame() {
  const Vec3 angles = GetNode().LocalPose().m_rotation.ToEuler();
  GetNode().SetLocalRotation(Quat::FromEuler(angles + m_spinSpeed * GetWorld().GetTime().Delta()));
}

void UISpinner::Describe(Schema<UISpinner>& s) { s.Fields<&UISpinner::m_spinSpeed>(); }

}  // namespace Velk::Corvale::Orvix
