#include "client/game/customization/baking/SkinBaker.h"

#include "client/game/customization/baking/AtlasBuilder.h"
#include "client/game/customization/baking/SkaterBaker.h"
#include "client/game/customization/baking/SkinMerge.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/world/World.h"

#include <algorithm>
#include <bit>
#include <set>
#include <stdexcept>

namespace Zanter {
namespace {

using CellType = AtlasBuilder::CellType;

struct AtlasMap {
  const char* m_name;
  CellType m_type;
  int m_uvSet;  // index of the texture coordinates that the map uses
};
constexpr AtlasMap AtlasMaps[] = {{"_MainTex", CellType::Albedo, 0},
                                  {"_MetallicGlossMap", CellType::SmoothnessMetalness, 2},
                                  {"_BumpMap", CellType::Normal, 1},
                                  {"_EmissionMap", CellType::Emission, 3}};

Ref<Texture> MapOf(const Ref<Material>& material, const AtlasMap& map) {
  return material ? material->GetTexture(map.m_name) : nullptr;
}

void AllocateMaps(AtlasBuilder& atlas, std::span<const SkinMerge::Group> groups, Texture& black) {
  bool hasEmission = false;
  for (const SkinMerge::Group& group : groups) {
    for (const AtlasMap& map : AtlasMaps) {
      const Ref<Texture> texture = MapOf(group.m_material, map);
      if (!texture) continue;
      if (texture->Depth() != 1) throw std::invalid_argument(std::string(map.m_name) + " isn't a 2D texture.");
      const auto* colour = std::get_if<Colour>(group.m_material->Values().Find("_Color"));
      const Colour tint = colour && map.m_type == CellType::Albedo ? *colour : Colour::White;
      if (!atlas.AllocateTexture(map.m_type, *texture, tint))
        throw std::length_error("The atlas has no cell for a map.");
      hasEmission |= map.m_type == CellType::Emission;
    }
  }
  if (!hasEmission) atlas.AllocateTexture(CellType::Emission, black, Colour::White);
}

void RemapUvs(MeshData& mesh, const SkinMerge::Group& group, const AtlasBuilder& atlas) {
  for (const uint32_t vertex : std::set(group.m_indices.begin(), group.m_indices.end())) {
    const Vec2 wrapped{std::fmod(mesh.m_uvs[vertex].x, 1.0f), std::fmod(mesh.m_uvs[vertex].y, 1.0f)};
    for (const AtlasMap& map : AtlasMaps) {
      Vec2 scale = Vec2::One, offset;
      if (const auto texture = MapOf(group.m_material, map)) atlas.GetTextureUVScaleOffset(*texture, scale, offset);
      auto& uvs = map.m_uvSet ? mesh.m_extraUvs[size_t(map.m_uvSet - 1)] : mesh.m_uvs;
      uvs[vertex] = Vec2{wrapped.x * scale.x, wrapped.y * scale.y} + offset;
    }
  }
}

/// An output material that replaces all source materials with the same keywords.
struct MaterialTemplate {
  MaterialTemplate(const Ref<Material>& material, Texture* atlas)
      : m_keywords(KeywordsOf(material)),
        m_triangles{material},
        m_atlasedMaterial(SkaterBaker::BakeMaterial(material.Get())) {
    for (const AtlasMap& map : AtlasMaps) m_atlasedMaterial->Set(map.m_name, Ref<Texture>(atlas));
    m_atlasedMaterial->Set("_BumpScale", 1.0f);
    m_atlasedMaterial->Set("_Color", Colour::White);
    m_atlasedMaterial->SetKeyword("_ATLAS", true);
  }
  static std::vector<std::string> KeywordsOf(const Ref<Material>& material) {
    return material ? material->Keywords() : std::vector<std::string>();
  }

  std::vector<std::string> m_keywords;
  SkinMerge::Group m_triangles;
  std::unique_ptr<Material> m_atlasedMaterial;
};

/// Joins the groups whose materials have the same keywords. Returns one material for each of the remaining groups.
std::vector<std::unique_ptr<Material>> JoinGroups(std::vector<SkinMerge::Group>& groups, Texture* atlas) {
  std::vector<MaterialTemplate> templates;
  for (const SkinMerge::Group& group : std::exchange(groups, {})) {
    const auto keywords = MaterialTemplate::KeywordsOf(group.m_material);
    auto found = std::ranges::find(templates, keywords, &MaterialTemplate::m_keywords);
    if (found == templates.end()) found = templates.emplace(found, group.m_material, atlas);
    std::ranges::copy(group.m_indices, std::back_inserter(found->m_triangles.m_indices));
  }
  std::vector<std::unique_ptr<Material>> materials;
  for (MaterialTemplate& each : templates) {
    groups.push_back(std::move(each.m_triangles));
    materials.push_back(std::move(each.m_atlasedMaterial));
  }
  return materials;
}

}  // namespace

Ref<Node> SkinBaker::BakeSkinRenderers(const Animator& animator, std::span<const Ref<SkinnedModel>> renderers) {
  Node* skeleton = renderers.empty() ? nullptr : SkinMerge::FindSkeleton(*renderers.front());
  if (!skeleton) throw std::invalid_argument("There is no skeleton to bake.");
  World& world = animator.GetWorld();
  const Ref<Node> bakedRoot = world.Create("BakedRoot");
  SkinMerge merge(*bakedRoot, animator.GetNode(), *skeleton, renderers);

  AtlasBuilder builder(1024, 8192);
  Texture black(4, 4);
  Buffer pixels(4 * 4 * 4);
  for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) pixels[alpha] = 255;
  black.SetPixels(std::move(pixels));
  AllocateMaps(builder, merge.m_groups, black);
  std::unique_ptr<Texture> atlas = builder.BuildAtlas(Renderer::Of(world), AtlasBuilder::Compression::BC7_HQ);
  for (const SkinMerge::Group& group : merge.m_groups) RemapUvs(merge.m_mesh, group, builder);
  BakedAssets& assets = merge.Finish(JoinGroups(merge.m_groups, atlas.get()));
  assets.m_atlas = std::move(atlas);

  bakedRoot->Add<Animator>()->SetUpLike(animator);
  return bakedRoot;
}

int SkinBaker::ComputeRequiredTextureSize(const Model& renderer, const Mesh& mesh, float texelsPerMeter, int submesh) {
  const MeshData& data = mesh.Data();
  const auto areaOf = [range = data.m_submeshes.at(size_t(submesh)), &data](auto vertexAt) {
    float area = 0;
    for (uint32_t i = range.m_first; i + 3 <= range.m_first + range.m_count; i += 3) {
      const Vec3 first = vertexAt(data.m_indices[i]);
      area += Cross(vertexAt(data.m_indices[i + 1]) - first, vertexAt(data.m_indices[i + 2]) - first).Length() / 2;
    }
    return area;
  };
  const Mat4 toWorld = renderer.GetNode().WorldPose().Matrix();
  const float inWorld = areaOf([&](uint32_t i) { return toWorld.TransformPoint(data.m_positions[i]); });
  const float onTexture = areaOf([&](uint32_t i) { return Vec3{data.m_uvs.at(i).x, data.m_uvs[i].y, 0}; });
  if (onTexture <= 0) return 0;
  const auto side = unsigned(Clamp(std::sqrt(inWorld / onTexture) * texelsPerMeter, 0, 1 << 30));
  const unsigned below = std::bit_floor(side);
  return int(side - below < 2 * below - side ? below : 2 * below);
}

}  // namespace Zanter
