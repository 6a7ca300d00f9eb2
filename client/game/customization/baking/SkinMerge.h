// What the two bakers of skinned models share.
#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"

#include <deque>
#include <map>

namespace Zanter {

using namespace Engine;

/// Owns what a bake has made, for as long as the baked model lives.
struct BakedAssets : Component {
  Mesh m_mesh;
  std::vector<std::unique_ptr<Material>> m_materials;
  std::unique_ptr<Texture> m_atlas;
};

/// Joins skinned models, each with a copy of a skeleton, into one mesh on a new skeleton. Bones of one name become one
/// bone, placed and bound as in the first model that has it.
class SkinMerge {
public:
  /// The triangles of one material.
  struct Group {
    Ref<Material> m_material;
    std::vector<uint32_t> m_indices;
  };

  /// The nearest "B_Root" beside a model's node or above it. None when there is none.
  static Node* FindSkeleton(const SkinnedModel& model);

  /// Builds the skeleton below `bakedRoot`, with a copy of what lies between the animator's node and `skeleton`.
  SkinMerge(Node& bakedRoot, const Node& animated, Node& skeleton, std::span<const Ref<SkinnedModel>> models);

  Node& RootBone() const { return *m_boneInfos.front().m_generatedTrs; }
  /// Those that a model is bound to.
  const std::vector<Ref<Node>>& Bones() const { return m_bones; }
  /// Creates "Baked", with a part and a material for each group, and uses the mesh up.
  BakedAssets& Finish(std::vector<std::unique_ptr<Material>> materials);

  MeshData m_mesh;              // without its triangles
  std::vector<Group> m_groups;  // in the order in which their materials first appear

private:
  struct BoneInfo {
    std::string m_name;
    Pose m_localPose;
    std::vector<BoneInfo*> m_children;
    Node* m_generatedTrs = nullptr;
  };

  BoneInfo& AddBone(const Node& bone);
  void FillBoneInfoDictionary(BoneInfo& parent, const Node& bone);
  static void CreateAllBones(BoneInfo& info, Node& node);
  void BindBones(std::span<const Ref<SkinnedModel>> models);
  void Append(const SkinnedModel& model);
  void AppendWeights(const SkinnedModel& model);
  Group& GroupOf(const Ref<Material>& material);

  Node& m_bakedRoot;
  std::deque<BoneInfo> m_boneInfos;  // the root first
  std::map<std::string, BoneInfo*> m_boneInfosByName;
  std::vector<Ref<Node>> m_bones;
  std::map<std::string, uint32_t> m_boneIndices;
};

}  // namespace Zanter
