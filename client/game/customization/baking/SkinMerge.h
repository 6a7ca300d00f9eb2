// Code that is shared by the two bakers of skinned models.
#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/math/Pose.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"

#include <deque>
#include <map>

namespace Zanter {

using namespace Engine;

/// Owns the assets that a bake has created, for as long as the baked model exists.
struct BakedAssets : Component {
  Mesh m_mesh;
  std::vector<std::unique_ptr<Material>> m_materials;
  std::unique_ptr<Texture> m_atlas;
};

/// Merges skinned models, each with its own copy of a skeleton, into one mesh with a new skeleton. Bones with the same
/// name are merged. Their pose and bind pose are taken from the first model that has the bone.
class SkinMerge {
public:
  /// All triangles that use the same material.
  struct Group {
    Ref<Material> m_material;
    std::vector<uint32_t> m_indices;
  };

  /// Returns the closest "B_Root" that is a sibling of the model's node or of one of its ancestors, or null if there
  /// is none.
  static Node* FindSkeleton(const SkinnedModel& model);

  /// Builds the skeleton below `bakedRoot`, and also copies the nodes between the animator's node `animated` and
  /// `skeleton`.
  SkinMerge(Node& bakedRoot, const Node& animated, Node& skeleton, std::span<const Ref<SkinnedModel>> models);

  Node& RootBone() const { return *m_boneInfos.front().m_generatedTrs; }
  /// Returns the bones to which at least one model is bound.
  const std::vector<Ref<Node>>& Bones() const { return m_bones; }
  /// Creates the node "Baked" with one submesh and material for each group. Can be called only once, because it moves
  /// the mesh.
  BakedAssets& Finish(std::vector<std::unique_ptr<Material>> materials);

  MeshData m_mesh;              // has no triangles until Finish is called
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
  std::deque<BoneInfo> m_boneInfos;  // the root is the first
  std::map<std::string, BoneInfo*> m_boneInfosByName;
  std::vector<Ref<Node>> m_bones;
  std::map<std::string, uint32_t> m_boneIndices;
};

}  // namespace Zanter
