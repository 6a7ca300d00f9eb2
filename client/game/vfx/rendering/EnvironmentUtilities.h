// Components that help to build the surroundings of an arena.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/geometry/Mesh.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"

#include <memory>
#include <string>

namespace Zanter {

/// Creates a grid of water tiles around its node.
class GenerateOcean : public ZanterBehaviour {
public:
  static constexpr float TileSize = 400;  // in metres

  void GenerateWater();

  int m_Width = 1, m_Height = 1;  // number of tiles
  Ref<Node> m_Preb;               // template of a tile

  static void Describe(Schema<GenerateOcean>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

/// Makes a model with a lower level of detail use the lightmap of the detailed model. The engine doesn't bake
/// lightmaps. A shader that supports them reads the model's own values "lightmap" and "lightmapScaleOffset".
class CopyLodLightmap : public Component {
public:
  void CopyLightmapParametersFromSource() const;

  Ref<Model> m_LightmapSourceRenderer;

  static void Describe(Schema<CopyLodLightmap>& schema);

private:
  void WhenWoken() override { CopyLightmapParametersFromSource(); }
};

/// Merges several copies of a mesh into one mesh.
class MeshReplicateAndBake {
public:
  explicit MeshReplicateAndBake(const Mesh& source) : m_source(source.Data()) {}

  void AddInstance(const Mat4& transform);
  void AddInstance(const Mat4& transform, Colour overrideColor);
  std::unique_ptr<Mesh> Finalize() const { return std::make_unique<Mesh>(m_concatenated); }

private:
  MeshData m_source, m_concatenated;
};

/// Shows a texture on the model of its node, masked by one channel of another texture.
class Switch_UI_MaskChannel : public Component {
public:
  /// The first call only creates the material.
  void UpdateMaterial();

  std::string m_UIMaskShader = "masked";
  Ref<Material> m_UIMaskMaterial;
  Vec4 m_Channel;
  Ref<Texture> m_ColorTexture, m_MaskTexture;
  float m_Cutoff = 0;

  static void Describe(Schema<Switch_UI_MaskChannel>& schema);

private:
  void WhenEnabled() override { UpdateMaterial(); }
  void WhenStarted() override { UpdateMaterial(); }

  std::unique_ptr<Material> m_ownMaterial;
};

}  // namespace Zanter
