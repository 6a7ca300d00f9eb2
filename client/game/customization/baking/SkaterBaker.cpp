#include "client/game/customization/baking/SkaterBaker.h"

#include "client/game/customization/baking/AtlasBuilder.h"
#include "client/game/customization/baking/CharacterSetup.h"
#include "client/game/customization/baking/SkinMerge.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnInfo.h"

#include <algorithm>
#include <stdexcept>

namespace Zanter {
namespace {

constexpr const char* BakePasses[] = {"BAKE_ALBEDO", "BAKE_METALSMOOTH", "BAKE_NORMAL", "BAKE_ZONEID", "BAKE_EMISSIVE"};

void CollectSkinnedModels(const Ref<Node>& tree, std::vector<Ref<SkinnedModel>>& models) {
  // Only checks the parts' own state, because a hidden skater must be baked too.
  if (!tree || !tree->IsSwitchedOn()) return;
  if (const Ref<SkinnedModel> model = tree->Find<SkinnedModel>(); model && model->GetMesh()) models.push_back(model);
  for (const auto& child : tree->Children()) CollectSkinnedModels(child.get(), models);
}

bool IsLowestQuality(const World& world) {
  const GraphicsOptionsManager* options = world.Get<GraphicsOptionsManager>();
  return options && options->QualityLevel() == 0;
}

}  // namespace

void SkaterBaker::Describe(Schema<SkaterBaker>& schema) {
  schema.Optional<&SkaterBaker::m_SkaterBody>().Fields<&SkaterBaker::m_SkaterParts>();
}

void SkaterBaker::BakeSkater() {
  std::vector<Ref<SkinnedModel>> renderers;
  CollectSkinnedModels(m_SkaterBody, renderers);
  for (const Ref<Node>& part : m_SkaterParts) CollectSkinnedModels(part, renderers);
  BakeSkinRenderers(*GetNode().Parent()->Find<Animator>(), renderers);
}

void SkaterBaker::BakeSkinRenderers(Animator& animator, std::span<const Ref<SkinnedModel>> renderers) {
  animator.SetEnabled(false);
  const auto isBody = [](const auto& model) { return model->GetMesh()->Path().find("Body") != std::string::npos; };
  Node* skeleton = m_SkaterBody->Child("B_Root");
  if (!skeleton || std::ranges::none_of(renderers, isBody)) throw std::invalid_argument("There is no body to bake.");

  Customization::CharacterSetup constraints;
  constraints.SetBoneDefinitionsFromHierarchy(*skeleton);
  auto bakedRoot = std::make_unique<Node>("BakedRoot");
  bakedRoot->SetLayer(renderers.front()->GetNode().Layer());
  SkinMerge merge(*bakedRoot, animator.GetNode(), *skeleton, renderers);
  constraints.ApplyConstraintsOnSceneObjects(&merge.RootBone());

  if (const Ref<PawnInfo> info = GetNode().Find<PawnInfo>(In::Parents)) {
    std::vector<Ref<Node>> wheels = merge.Bones();
    std::erase_if(wheels, [](const auto& bone) { return bone->Name().find("WheelBone") == std::string::npos; });
    info->SetWheelBones(std::move(wheels));
  }
  std::vector<std::unique_ptr<Material>> materials;
  for (const SkinMerge::Group& group : merge.m_groups) materials.push_back(BakeMaterial(group.m_material.Get()));
  merge.Finish(std::move(materials));

  for (const auto& child : GetNode().Children()) Destroy(*child);
  m_SkaterParts.clear();
  GetNode().AddChild(std::move(bakedRoot));
  GetWorld().Run(ResetAnimator(&animator));  // the world runs the routine, so it also works while the skater is hidden
}

std::unique_ptr<Material> SkaterBaker::BakeMaterial(const Material* old) {
  return old ? std::make_unique<Material>(*old) : std::make_unique<Material>();
}

/// Waits until the old skeletons are destroyed, because their bones have the same names.
Routine SkaterBaker::ResetAnimator(Ref<Animator> animator) {
  co_await EndOfFrame();
  if (!animator) co_return;
  animator->Rebind();
  animator->SetEnabled(true);
}

std::unique_ptr<Texture> SkaterBaker::GenerateTexture(const Material& material, const Mesh& mesh, MapType type) const {
  if (size_t(type) >= std::size(BakePasses)) {
    Log(LogKind::Error, "Invalid map type", this);
    return nullptr;
  }
  Renderer& renderer = Renderer::Of(GetWorld());
  const Ref<Shader> shader = renderer.FindShader(material.ShaderName());
  const int pass = shader ? std::max(shader->FindPass(BakePasses[size_t(type)]), 0) : 0;
  const int size = IsLowestQuality(GetWorld()) ? 512 : 1024;
  Material flat(material);
  flat.SetTwoSided(true);  // triangles can be mirrored on the texture
  Material dilate("Hidden/Dilate");
  dilate.Set("_MaxSteps", 8);

  CommandBuffer commands;
  const Ref<Texture> drawn = commands.Temporary(size, size), dilated = commands.Temporary(size, size);
  commands.SetTargets({drawn});
  commands.Clear(Colour::Transparent);
  for (int submesh = 0; submesh < mesh.SubmeshCount(); ++submesh) commands.Draw(mesh, submesh, flat, pass, {});
  commands.Blit(drawn, dilated, dilate, 0);
  renderer.Run(commands);
  return AtlasBuilder::ConvertToTexture2DAndReleaseRT(renderer, *dilated, AtlasBuilder::Compression::DXT5_HQ);
}

}  // namespace Zanter
