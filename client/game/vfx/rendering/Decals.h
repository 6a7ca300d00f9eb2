// Deferred decals: boxes that project a material onto all surfaces inside them, before lighting is applied.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/render/CommandBuffer.h"

#include <vector>

namespace Engine {
class Camera;
}

namespace Zanter {

/// A decal. Its box is the unit cube of its node, and the material is projected downwards. The decal doesn't follow
/// its node after the start. The material must use the shader "decal".
class DynamicDecal : public ZanterBehaviour {
public:
  Ref<Material> m_Material;

  static void Describe(Schema<DynamicDecal>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void OnDestroying() override;
};

/// Contains all active decals, grouped into batches that can be drawn with one call each.
class DynamicDeferredDecalSystem {
public:
  static constexpr size_t BatchSize = 500;
  struct Batch {
    Ref<Material> m_material;
    std::vector<const DynamicDecal*> m_Decals;
    std::vector<Mat4> m_DecalMatrices;
  };

  static DynamicDeferredDecalSystem& Instance();
  void AddDecal(const DynamicDecal& decal);
  void RemoveDecal(const DynamicDecal& decal);
  const std::vector<Batch>& Batches() const { return m_batches; }

private:
  std::vector<Batch> m_batches;
};

/// Draws the decals into the G-buffer of the game's camera.
class DynamicDeferredDecalRenderer : public ZanterBehaviour {
public:
  Ref<Mesh> m_CubeMesh;

  static void Describe(Schema<DynamicDeferredDecalRenderer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
  void EachFrame() override;
  void WhenDisabled() override;
  void Follow(Ref<Camera> camera);

  CommandBuffer m_buf;
  Ref<Camera> m_camera;  // camera to which m_buf is attached
};

}  // namespace Zanter
