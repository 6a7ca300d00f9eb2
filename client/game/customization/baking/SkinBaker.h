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

/// Merges skinned models like SkaterBaker does, and packs the maps of all their materials into one compressed atlas.
/// This reduces draw calls: only materials with different shader keywords need separate ones. The materials must use
/// the shader "Zanter/UberCustomization". The source models aren't changed.
class SkinBaker {
public:
  /// Returns the new node "BakedRoot", which is at the world's origin and has its own animator. Throws if there is no
  /// skeleton, if a map isn't a 2D texture, or if the maps don't fit into the atlas.
  static Ref<Node> BakeSkinRenderers(const Animator& animator, std::span<const Ref<SkinnedModel>> renderers);

  /// Returns the width of the square texture, a power of two, that gives the submesh the requested number of texels
  /// per metre.
  static int ComputeRequiredTextureSize(const Model& renderer, const Mesh& mesh, float texelsPerMeter, int submesh);
};

}  // namespace Zanter
