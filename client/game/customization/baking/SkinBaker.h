#pragma once
#include "engine/object/Object.h"

#include <span>

namespace Engine {
class Animator;
class Mesh;
class Model;
class Node;
class SkinnedModel;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

/// Merges skinned models as the SkaterBaker does, and packs the maps of all their materials into one compressed atlas,
/// so that only materials with other keywords need a draw call of their own. The materials are those of the shader
/// "Zanter/UberCustomization". The sources stay as they are.
class SkinBaker {
public:
  /// Returns "BakedRoot", which stands at the world's origin with an animator of its own. Throws when there is no
  /// skeleton, when a map is no flat texture, or when the maps don't fit into the atlas.
  static Ref<Node> BakeSkinRenderers(const Animator& animator, std::span<const Ref<SkinnedModel>> renderers);

  /// The side of a texture, a power of two, that gives a part of the mesh so many texels for each metre.
  static int ComputeRequiredTextureSize(const Model& renderer, const Mesh& mesh, float texelsPerMeter, int submesh);
};

}  // namespace Zanter
