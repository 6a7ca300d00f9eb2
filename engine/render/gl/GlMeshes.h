#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/gl/GlObject.h"

#include <unordered_map>

namespace Engine {

/// Meshes on the GPU, and the data of a DrawQueue for the current picture: matrices, bones and rectangles.
class GlMeshes {
public:
  GlMeshes();
  void Upload(const DrawQueue& queue) { Upload(queue.Transforms(), queue.Bones(), queue.Vertices()); }
  void Upload(std::span<const Mat4> transforms, std::span<const Mat4> bones = {},
              std::span<const DrawQueue::Vertex> vertices = {});

  /// Draws instances with the current program. `firstInstance` is an index in the transforms of the last upload.
  void Draw(const Mesh& mesh, int submesh, uint32_t firstInstance, uint32_t count);
  void DrawQuads(uint32_t firstVertex, uint32_t vertexCount);
  /// Draws vertices without data, for shaders that compute their own positions.
  void DrawProcedural(GLenum shape, int count);
  void FreeUnused(uint64_t frame);

private:
  struct Entry {
    GlObject m_array, m_vertices, m_indices;
    Ref<const Mesh> m_mesh;
    uint32_t m_version = 0;
    uint64_t m_usedIn = 0;
  };
  Entry& Get(const Mesh& mesh);
  void Make(Entry& entry, const Mesh& mesh);

  GlObject m_transforms, m_bones, m_quadVertices, m_quadIndices, m_quads, m_noAttributes;
  size_t m_quadCount = 0;  // number of rectangles for which m_quadIndices has indices
  std::unordered_map<uint64_t, Entry> m_entries;
  uint64_t m_frame = 0;
};

}  // namespace Engine
