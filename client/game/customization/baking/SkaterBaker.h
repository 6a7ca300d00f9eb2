#pragma once
#include "base/core/ZanterBehaviour.h"

#include <memory>
#include <span>
#include <vector>

namespace Engine {
class Animator;
class Material;
class Mesh;
class SkinnedModel;
class Texture;
}  // namespace Engine

namespace Zanter {

/// Turns a body and the parts that it wears into one skinned model on one skeleton. It stands on the child "Baker" of
/// the node with the skater's animator. The body and the parts stand below it; "BakedRoot" takes their place.
class SkaterBaker : public ZanterBehaviour {
public:
  enum class MapType : int32_t { Albedo, MetalSmooth, Normal, ZoneID, Emissive };

  /// Throws when no mesh has "Body" in its name, or the body has no skeleton.
  void BakeSkater();
  void BakeSkinRenderers(Animator& animator, std::span<const Ref<SkinnedModel>> renderers);
  /// What the baked model is drawn with in the place of `old`: a copy, which outlives the parts.
  static std::unique_ptr<Material> BakeMaterial(const Material* old);

  /// One map of a material, laid out as the mesh's texture coordinates say, and compressed. None for an unknown map,
  /// and where nothing is drawn.
  std::unique_ptr<Texture> GenerateTexture(const Material& material, const Mesh& mesh, MapType type) const;

  Ref<Node> m_SkaterBody;
  std::vector<Ref<Node>> m_SkaterParts;

  static void Describe(Schema<SkaterBaker>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
  static Routine ResetAnimator(Ref<Animator> animator);
};

}  // namespace Zanter
