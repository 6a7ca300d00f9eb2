#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/gl/GlObject.h"

#include <unordered_map>

namespace Engine {

/// Meshes on the GPU, and the data of a queue for the current picture: matrices, bones and rectangles.
class GlMeshes {
public:
  GlMeshes();
  void Upload(const DrawQueue& queue) { Upload(queue.Places(), queue.Bones(), queue.Corners()); }
  void Upload(std::span<const Mat4> places, std::span<const Mat4> bones = {},
              std::span<const DrawQueue::Corner> corners = {});

  /// Draws instances with the current program. `firstPlace` is an index in the places of the last upload.
  void Draw(const Mesh& mesh, int part, uint32_t firstPlace, uint32_t count);
  void DrawQuads(uint32_t firstCorner, uint32_t count);
  /// Draws vertices without data, for shaders that compute their own positions.
  void DrawPoints(GLenum shape, int count);
  void FreeUnused(uint64_t frame);

private:
  struct Entry {
    GlObject m_array, m_points, m_indices;
    Ref<const Mesh> m_mesh;
    uint32_t m_version = 0;
    uint64_t m_usedIn = 0;
  };
  Entry& Get(const Mesh& mesh);
  void Make(Entry& entry, const Mesh& mesh);

  GlObject m_places, m_bones, m_corners, m_quadIndices, m_quads, m_nothing;
  size_t m_quadCount = 0;  // number of rectangles for which m_quadIndices has indices
  std::unordered_map<uint64_t, Entry> m_entries;
  uint64_t m_frame = 0;
};

}  // namespace Engine
