// Deferred decals: boxes that paint whatever lies inside them, before the light falls on it.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/render/Commands.h"

#include <vector>

namespace Engine {
class Camera;
}

namespace Zanter {

/// Its node's unit cube is the box, and the picture is projected downwards through it. It stays where it was at its
/// start. The material has the shader "decal".
class DynamicDecal : public ZanterBehaviour {
public:
  Ref<Material> m_Material;

  static void Describe(Schema<DynamicDecal>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void OnDestroying() override;
};

/// All decals that have started and still exist, in batches that can each be drawn at once.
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

/// Draws the decals into the geometry buffers of the game's camera.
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

  Commands m_buf;
  Ref<Camera> m_camera;  // to which it is attached
};

}  // namespace Zanter
