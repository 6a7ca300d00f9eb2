#include "engine/render/DrawQueue.h"

#include "engine/geometry/Mesh.h"

#include <algorithm>
#include <bit>

namespace Engine {
namespace {

DrawQueue::Stage StageOf(Blend blend) {
  switch (blend) {
    case Blend::Opaque: return DrawQueue::Stage::Opaque;
    case Blend::Decal: return DrawQueue::Stage::Decal;
    default: return DrawQueue::Stage::Transparent;
  }
}

/// Returns the bits of a positive float, which sort in the same order as the values.
uint64_t Bits(float distance) { return std::bit_cast<uint32_t>(Max(distance, 0)); }
uint64_t Slot(const Object* object) { return object ? object->Id() & (MaxObjects - 1) : 0; }

/// Returns a sort key. Opaque objects are grouped by material and mesh, and the nearest of a group comes first, so that
/// it hides the others before they are shaded. Transparent objects are sorted from far to near.
uint64_t KeyOf(const DrawQueue::Batch& batch, float distance) {
  const uint64_t stage = uint64_t(batch.m_stage) << 62;
  if (batch.m_stage == DrawQueue::Stage::Transparent) return stage | (~Bits(distance) & 0xFFFFFFFF);
  return stage | Slot(batch.m_material) << 42 | Slot(batch.m_mesh) << 22 | uint64_t(batch.m_submesh & 63) << 16 |
         Bits(distance) >> 16;
}

bool CanJoin(const DrawQueue::Batch& a, const DrawQueue::Batch& b) {
  return a.m_mesh == b.m_mesh && a.m_material == b.m_material && a.m_submesh == b.m_submesh &&
         a.m_overrides == b.m_overrides && a.m_isMirrored == b.m_isMirrored && a.m_firstBone < 0 && b.m_firstBone < 0;
}

bool IsMirrored(const Mat4& m) {
  return Dot(Cross(m.m_columns[0].Xyz(), m.m_columns[1].Xyz()), m.m_columns[2].Xyz()) < 0;
}

}  // namespace

uint32_t DrawQueue::Vertex::Pack(Colour colour) {
  const auto byte = [](float channel) { return uint32_t(Clamp01(channel) * 255 + 0.5f); };
  return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 | byte(colour.a) << 24;
}

void DrawQueue::Begin(const View& view, Purpose purpose) {
  m_view = view;
  m_eye = view.m_toCamera.Inverse().m_columns[3].Xyz();
  m_purpose = purpose;
  m_entries.clear();
  m_transforms.clear();
  m_bones.clear();
  m_vertices.clear();
}

void DrawQueue::AddEntry(Batch batch, const Material* material, const ShaderValues* overrides, Vec3 at) {
  if (!material) material = &m_plain;
  batch.m_stage = StageOf(material->GetBlend());
  if (!IsForShadow()) {
    batch.m_material = material;
    batch.m_overrides = overrides && !overrides->IsEmpty() ? overrides : nullptr;
  } else if (batch.m_stage != Stage::Opaque) {
    return;
  }
  m_entries.push_back({KeyOf(batch, Distance(at, m_eye)), batch});
}

void DrawQueue::Add(const Mesh& mesh, int submesh, const Material* material, const Mat4& transform,
                    const ShaderValues* overrides, std::span<const Mat4> bones) {
  if (submesh < 0 || submesh >= mesh.SubmeshCount()) return;
  const Batch batch{.m_mesh = &mesh,
                    .m_submesh = submesh,
                    .m_isMirrored = IsMirrored(bones.empty() ? transform : bones[0]),
                    .m_firstBone = bones.empty() ? -1 : int(m_bones.size()),
                    .m_first = uint32_t(m_transforms.size()),
                    .m_count = 1};
  m_transforms.push_back(transform);
  m_bones.insert(m_bones.end(), bones.begin(), bones.end());
  AddEntry(batch, material, overrides, transform.TransformPoint(mesh.GetBounds().Centre()));
}

std::span<DrawQueue::Vertex> DrawQueue::AddQuads(const Material* material, size_t count, Vec3 centre,
                                                 const ShaderValues* overrides) {
  const size_t first = m_vertices.size();
  m_vertices.resize(first + 4 * count);
  AddEntry({.m_first = uint32_t(first), .m_count = uint32_t(4 * count)}, material, overrides, centre);
  return std::span(m_vertices).subspan(first);
}

void DrawQueue::Finish() {
  const auto comesFirst = [](const Entry& a, const Entry& b) {
    return std::pair(a.m_key, a.m_batch.m_first) < std::pair(b.m_key, b.m_batch.m_first);
  };
  std::sort(m_entries.begin(), m_entries.end(), comesFirst);
  m_batches.clear();
  m_sortedTransforms.clear();
  for (const Entry& entry : m_entries) {
    Batch batch = entry.m_batch;
    if (batch.m_mesh) {
      m_sortedTransforms.push_back(m_transforms[batch.m_first]);
      batch.m_first = uint32_t(m_sortedTransforms.size() - 1);
    }
    if (batch.m_mesh && !m_batches.empty() && CanJoin(m_batches.back(), batch)) {
      ++m_batches.back().m_count;
    } else {
      m_batches.push_back(batch);
    }
  }
}

std::span<const DrawQueue::Batch> DrawQueue::Batches(Stage stage) const {
  const auto isBefore = [](const Batch& batch, Stage s) { return batch.m_stage < s; };
  const auto begin = std::lower_bound(m_batches.begin(), m_batches.end(), stage, isBefore);
  const auto end = std::lower_bound(begin, m_batches.end(), Stage(int(stage) + 1), isBefore);
  return {begin, end};
}

}  // namespace Engine
