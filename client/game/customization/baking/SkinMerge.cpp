#include "client/game/customization/baking/SkinMerge.h"

#include "engine/log/Log.h"
#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {
namespace {

/// Copies the chain of nodes from below `above` down to `innermost` into the node `into`. Returns the copy of the
/// innermost node, or `into` if there is nothing to copy.
Node& CopyChain(const Node* innermost, const Node& above, Node& into) {
  if (!innermost || innermost == &above) return into;
  Node& copy = *CopyChain(innermost->Parent(), above, into).AddChild(innermost->Name());
  copy.SetLocalPose(innermost->LocalPose());
  return copy;
}

/// Appends the vertex attributes `from` to `to`, and fills up with the default value until `to` has `count` elements.
/// A mesh without this attribute gets the default for all its vertices.
template <class T> void AppendStream(std::vector<T>& to, const std::vector<T>& from, size_t count, T otherwise) {
  to.insert(to.end(), from.begin(), from.end());
  to.resize(count, otherwise);
}

/// Reserves memory for the merged mesh. Lists that grow step by step would keep about a third more memory than they
/// need, for each skater and the whole match.
void MakeRoom(MeshData& mesh, std::span<const Ref<SkinnedModel>> models) {
  size_t points = 0, indices = 0;
  for (const Ref<SkinnedModel>& model : models) {
    points += model->GetMesh()->Data().m_positions.size();
    indices += model->GetMesh()->Data().m_indices.size();
  }
  const auto reserve = [points](auto&... lists) { (lists.reserve(points), ...); };
  reserve(mesh.m_positions, mesh.m_normals, mesh.m_uvs, mesh.m_colours, mesh.m_weights);
  mesh.m_indices.reserve(indices);
}

}  // namespace

Node* SkinMerge::FindSkeleton(const SkinnedModel& model) {
  for (const Node* above = model.GetNode().Parent(); above; above = above->Parent()) {
    if (Node* root = above->Child("B_Root")) return root;
  }
  return nullptr;
}

SkinMerge::SkinMerge(Node& bakedRoot, const Node& animated, Node& skeleton, std::span<const Ref<SkinnedModel>> models)
    : m_bakedRoot(bakedRoot) {
  BoneInfo& root = AddBone(skeleton);
  for (const Ref<SkinnedModel>& model : models) {
    if (const Node* skeletonOfModel = FindSkeleton(*model)) FillBoneInfoDictionary(root, *skeletonOfModel);
  }
  CreateAllBones(root, *CopyChain(skeleton.Parent(), animated, bakedRoot).AddChild(root.m_name));
  BindBones(models);
  MakeRoom(m_mesh, models);
  for (const Ref<SkinnedModel>& model : models) Append(*model);
  m_mesh.m_extraUvs.fill(m_mesh.m_uvs);
}

SkinMerge::BoneInfo& SkinMerge::AddBone(const Node& bone) {
  BoneInfo& info = m_boneInfos.emplace_back(BoneInfo{bone.Name(), bone.LocalPose()});
  m_boneInfosByName[info.m_name] = &info;
  return info;
}

void SkinMerge::FillBoneInfoDictionary(BoneInfo& parent, const Node& bone) {
  for (const auto& child : bone.Children()) {
    const auto known = m_boneInfosByName.find(child->Name());
    BoneInfo* info =
        known != m_boneInfosByName.end() ? known->second : parent.m_children.emplace_back(&AddBone(*child));
    FillBoneInfoDictionary(*info, *child);
  }
}

void SkinMerge::CreateAllBones(BoneInfo& info, Node& node) {
  info.m_generatedTrs = &node;
  node.SetLocalPose(info.m_localPose);
  for (BoneInfo* child : info.m_children) CreateAllBones(*child, *node.AddChild(child->m_name));
}

void SkinMerge::BindBones(std::span<const Ref<SkinnedModel>> models) {
  std::map<std::string, Mat4> bindPoses;
  for (const Ref<SkinnedModel>& model : models) {
    const std::vector<Mat4>& modelPoses = model->GetMesh()->Data().m_bindPoses;
    for (size_t i = 0; i < std::min(modelPoses.size(), model->Bones().size()); ++i) {
      if (const Ref<Node>& bone = model->Bones()[i]) bindPoses.try_emplace(bone->Name(), modelPoses[i]);
    }
  }
  for (const BoneInfo& info : m_boneInfos) {
    const auto bound = bindPoses.find(info.m_name);
    if (bound == bindPoses.end()) continue;
    m_boneIndices[info.m_name] = uint32_t(m_bones.size());
    m_bones.push_back(info.m_generatedTrs);
    m_mesh.m_bindPoses.push_back(bound->second);
  }
}

void SkinMerge::Append(const SkinnedModel& model) {
  const MeshData& from = model.GetMesh()->Data();
  const auto base = uint32_t(m_mesh.m_positions.size());
  const size_t count = base + from.m_positions.size();
  AppendStream(m_mesh.m_positions, from.m_positions, count, {});
  AppendStream(m_mesh.m_normals, from.m_normals, count, Vec3::Up);
  AppendStream(m_mesh.m_uvs, from.m_uvs, count, {});
  // The shaders multiply by the vertex colour, so the meshes of skaters need one for each vertex to be visible.
  AppendStream(m_mesh.m_colours, from.m_colours, count, Colour::Transparent);
  AppendWeights(model);
  m_mesh.m_weights.resize(count);
  for (size_t i = 0; i < from.m_submeshes.size(); ++i) {
    std::vector<uint32_t>& indices = GroupOf(model.GetMaterial(int(i))).m_indices;
    const auto [first, length] = from.m_submeshes[i];
    for (const uint32_t index : std::span(from.m_indices).subspan(first, length)) indices.push_back(base + index);
  }
}

void SkinMerge::AppendWeights(const SkinnedModel& model) {
  const MeshData& from = model.GetMesh()->Data();
  std::vector<std::optional<uint32_t>> merged(from.m_bindPoses.size());
  for (size_t i = 0; i < std::min(merged.size(), model.Bones().size()); ++i) {
    const Ref<Node>& bone = model.Bones()[i];
    if (!bone) continue;
    const auto index = m_boneIndices.find(bone->Name());
    if (index == m_boneIndices.end()) {
      Log(LogKind::Message, bone->Name());
    } else {
      merged[i] = index->second;
    }
  }
  for (BoneWeights weights : from.m_weights) {
    for (size_t i = 0; i < weights.m_bones.size(); ++i) {
      const std::optional<uint32_t> index = merged[weights.m_bones[i]];
      weights.m_bones[i] = index.value_or(0);
      if (!index) weights.m_weights[i] = 0;
    }
    m_mesh.m_weights.push_back(weights);
  }
}

SkinMerge::Group& SkinMerge::GroupOf(const Ref<Material>& material) {
  const auto found = std::ranges::find(m_groups, material, &Group::m_material);
  return found != m_groups.end() ? *found : m_groups.emplace_back(Group{material});
}

BakedAssets& SkinMerge::Finish(std::vector<std::unique_ptr<Material>> materials) {
  for (const Group& group : m_groups) {
    m_mesh.m_submeshes.push_back({uint32_t(m_mesh.m_indices.size()), uint32_t(group.m_indices.size())});
    m_mesh.m_indices.insert(m_mesh.m_indices.end(), group.m_indices.begin(), group.m_indices.end());
  }
  if (m_bones.empty()) m_mesh.m_weights.clear();

  Node& node = *m_bakedRoot.AddChild("Baked");
  node.SetLayer(m_bakedRoot.Layer());
  BakedAssets& assets = *node.Add<BakedAssets>();
  assets.m_mesh.Set(std::move(m_mesh));
  assets.m_materials = std::move(materials);
  SkinnedModel& model = *node.Add<SkinnedModel>();
  model.SetMesh(&assets.m_mesh);
  model.SetBones(m_bones);
  for (size_t i = 0; i < assets.m_materials.size(); ++i) model.SetMaterial(assets.m_materials[i].get(), int(i));
  return assets;
}

}  // namespace Zanter
