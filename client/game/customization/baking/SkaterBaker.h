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

/// Merges a skater's body and clothing into one skinned model with one skeleton. This component is on the child
/// "Baker" of the node that has the skater's animator. The body and the clothing are below "Baker"; baking replaces
/// them with the node "BakedRoot".
class SkaterBaker : public ZanterBehaviour {
public:
  enum class MapType : int32_t { Albedo, MetalSmooth, Normal, ZoneID, Emissive };

  /// Throws if no mesh has "Body" in its name, or if the body has no skeleton.
  void BakeSkater();
  void BakeSkinRenderers(Animator& animator, std::span<const Ref<SkinnedModel>> renderers);
  /// Creates the material for the baked model. It is a copy of `old`, because the original is destroyed with the
  /// clothing.
  static std::unique_ptr<Material> BakeMaterial(const Material* old);

  /// Renders one map of a material in the texture coordinates of the mesh, and compresses it. Returns null if the type
  /// is unknown or the renderer doesn't draw.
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
