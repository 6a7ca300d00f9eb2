#include "client/game/vfx/rendering/Decals.h"

#include "client/game/vfx/rendering/GameCamera.h"
#include "engine/geometry/Mesh.h"
#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Zanter {

void DynamicDecal::OnStart() { DynamicDeferredDecalSystem::Instance().AddDecal(*this); }
void DynamicDecal::OnDestroying() { DynamicDeferredDecalSystem::Instance().RemoveDecal(*this); }

void DynamicDecal::Describe(Schema<DynamicDecal>& schema) {
  using T = DynamicDecal;
  schema.Fields<&T::m_Material>();
}

DynamicDeferredDecalSystem& DynamicDeferredDecalSystem::Instance() {
  static DynamicDeferredDecalSystem system;
  return system;
}

void DynamicDeferredDecalSystem::AddDecal(const DynamicDecal& decal) {
  const auto takesIt = [&](const Batch& b) {
    return b.m_material == decal.m_Material && b.m_Decals.size() < BatchSize;
  };
  auto batch = std::ranges::find_if(m_batches, takesIt);
  if (batch == m_batches.end()) batch = m_batches.insert(batch, {decal.m_Material});
  batch->m_Decals.push_back(&decal);
  batch->m_DecalMatrices.push_back(decal.GetNode().WorldPose().Matrix());
}

void DynamicDeferredDecalSystem::RemoveDecal(const DynamicDecal& decal) {
  for (Batch& batch : m_batches) {
    const auto found = std::ranges::find(batch.m_Decals, &decal);
    if (found == batch.m_Decals.end()) continue;
    batch.m_DecalMatrices.erase(batch.m_DecalMatrices.begin() + (found - batch.m_Decals.begin()));
    batch.m_Decals.erase(found);
  }
  std::erase_if(m_batches, [](const Batch& batch) { return batch.m_Decals.empty(); });
}

void DynamicDeferredDecalRenderer::EachFrame() {
  Follow(GameCameraIn(GetWorld()));
  if (!m_camera) return;
  m_buf.Begin();  // draws to the geometry buffers, because the commands are attached before the lighting
  m_buf.SetGlobal("depths", Renderer::Of(GetWorld()).GetBuffer(PictureBuffer::Depth));
  for (const auto& batch : DynamicDeferredDecalSystem::Instance().Batches()) {
    if (batch.m_material) m_buf.DrawInstanced(*m_CubeMesh, 0, *batch.m_material, 0, batch.m_DecalMatrices);
  }
}

void DynamicDeferredDecalRenderer::WhenDisabled() {
  ZanterBehaviour::WhenDisabled();
  Follow(nullptr);
}

void DynamicDeferredDecalRenderer::Follow(Ref<Camera> camera) {
  if (camera == m_camera) return;
  if (m_camera) m_camera->At(PicturePoint::BeforeLighting).Detach(m_buf);
  m_camera = camera;
  if (m_camera) m_camera->At(PicturePoint::BeforeLighting).Attach(m_buf);
}

void DynamicDeferredDecalRenderer::Describe(Schema<DynamicDeferredDecalRenderer>& schema) {
  using T = DynamicDeferredDecalRenderer;
  schema.Fields<&T::m_CubeMesh>();
}

}  // namespace Zanter
