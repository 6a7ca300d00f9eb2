#pragma once
#include "engine/math/Mat4.h"
#include "engine/render/Drawable.h"

#include <span>

namespace Engine {

class Mesh;
class Node;

/// Draws a mesh with the position, rotation and scale of its node (a mesh renderer).
class Model : public Drawable {
public:
  Ref<Mesh> GetMesh() const { return m_mesh; }
  void SetMesh(Ref<Mesh> mesh);
  /// Returns a matrix for each bone that converts from the mesh to world space, for the current pose. Empty for a model
  /// without bones.
  virtual std::span<const Mat4> SkinningMatrices() const { return {}; }
  static void Describe(Schema<Model>&);

protected:
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override;

private:
  Ref<Mesh> m_mesh;
  mutable Mat4 m_transform;
};

/// Draws a mesh that is deformed by bones. The bones are nodes, in the order of the mesh's bind poses. Vertices of a
/// missing bone follow the model's own node.
class SkinnedModel : public Model {
public:
  const std::vector<Ref<Node>>& Bones() const { return m_bones; }
  void SetBones(std::vector<Ref<Node>> bones) { m_bones = std::move(bones); }
  std::span<const Mat4> SkinningMatrices() const override;
  static void Describe(Schema<SkinnedModel>&);

private:
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override;

  std::vector<Ref<Node>> m_bones;
  mutable std::vector<Mat4> m_skinning;
};

}  // namespace Engine
