#include "engine/render/Model.h"

#include "engine/geometry/Mesh.h"
#include "engine/object/Node.h"
#include "engine/render/DrawQueue.h"
#include "engine/type/Schema.h"

namespace Engine {
namespace {

/// Returns the axis-aligned box around a transformed box.
Bounds Moved(const Bounds& bounds, const Mat4& transform) {
  const Vec3 extents = bounds.Extents();
  const Vec3 half = Abs(transform.m_columns[0].Xyz()) * extents.x + Abs(transform.m_columns[1].Xyz()) * extents.y +
                    Abs(transform.m_columns[2].Xyz()) * extents.z;
  return Bounds::Around(transform.TransformPoint(bounds.Centre()), half * 2);
}

}  // namespace

void Model::SetMesh(Ref<Mesh> mesh) {
  m_mesh = mesh;
  InvalidateBounds();
}

Bounds Model::Measure() const {
  m_transform = GetNode().WorldPose().Matrix();
  return m_mesh ? Moved(m_mesh->GetBounds(), m_transform) : Bounds::Empty;
}

void Model::Draw(DrawQueue& queue) const {
  const Mesh* mesh = m_mesh.Get();
  for (int submesh = 0; mesh && submesh < mesh->SubmeshCount(); ++submesh) {
    queue.Add(*mesh, submesh, GetMaterial(submesh).Get(), m_transform, Overrides());
  }
}

Bounds SkinnedModel::Measure() const {
  // In animations, arms and legs can reach beyond the bind pose.
  const Bounds bounds = Model::Measure();
  const Vec3 size = bounds.Size();
  return bounds.Expanded(Max(size.x, Max(size.y, size.z)) / 2);
}

std::span<const Mat4> SkinnedModel::SkinningMatrices() const {
  const Ref<Mesh> mesh = GetMesh();
  if (!mesh) return {};
  const Mat4 transform = GetNode().WorldPose().Matrix();
  const std::vector<Mat4>& bindPoses = mesh->Data().m_bindPoses;
  m_skinning.resize(bindPoses.size());
  for (size_t i = 0; i < bindPoses.size(); ++i) {
    const Node* bone = i < m_bones.size() ? m_bones[i].Get() : nullptr;
    m_skinning[i] = bone ? bone->WorldPose().Matrix() * bindPoses[i] : transform;
  }
  return m_skinning;
}

void SkinnedModel::Draw(DrawQueue& queue) const {
  const Ref<Mesh> mesh = GetMesh();
  if (!mesh) return;
  const Mat4 transform = GetNode().WorldPose().Matrix();
  const std::span<const Mat4> bones = SkinningMatrices();
  for (int submesh = 0; submesh < mesh->SubmeshCount(); ++submesh) {
    queue.Add(*mesh, submesh, GetMaterial(submesh).Get(), transform, Overrides(), bones);
  }
}

void Model::Describe(Schema<Model>& s) { s.Fields<&Model::m_mesh>(); }
void SkinnedModel::Describe(Schema<SkinnedModel>& s) { s.Fields<&SkinnedModel::m_bones>(); }

}  // namespace Engine
