#include "engine/render/gl/GlMeshes.h"

#include "engine/render/gl/GlTextures.h"

#include <cstddef>

namespace Engine {
namespace {

/// Locations of the vertex attributes. Must match engine/render/shaders/common.glsl.
enum Location : GLuint {
  Positions,
  Normals,
  Uvs,
  Colours,
  Bones,
  Weights,
  ObjectToWorld,
  ExtraUvs = ObjectToWorld + 4
};
constexpr GLuint TransformBinding = 8;

template <class T> void Fill(GLuint buffer, std::span<const T> from, GLenum use) {
  glNamedBufferData(buffer, GLsizeiptr(from.size_bytes()), from.data(), use);
}

}  // namespace

GlMeshes::GlMeshes()
    : m_transforms(GlObject::Buffer()),
      m_bones(GlObject::Buffer()),
      m_quadVertices(GlObject::Buffer()),
      m_quadIndices(GlObject::Buffer()),
      m_quads(GlObject::VertexArray()),
      m_noAttributes(GlObject::VertexArray()) {
  const auto add = [&](GLuint location, GLint count, GLenum type, GLboolean isNormalized, size_t offset) {
    glEnableVertexArrayAttrib(m_quads, location);
    glVertexArrayAttribFormat(m_quads, location, count, type, isNormalized, GLuint(offset));
    glVertexArrayAttribBinding(m_quads, location, 0);
  };
  add(Positions, 3, GL_FLOAT, GL_FALSE, offsetof(DrawQueue::Vertex, m_position));
  add(Uvs, 2, GL_FLOAT, GL_FALSE, offsetof(DrawQueue::Vertex, m_uv));
  add(Colours, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(DrawQueue::Vertex, m_colour));
  glVertexArrayVertexBuffer(m_quads, 0, m_quadVertices, 0, sizeof(DrawQueue::Vertex));
  glVertexArrayElementBuffer(m_quads, m_quadIndices);

  // Default values for attributes that a mesh doesn't have: white, a normal that points up, no transformation.
  glVertexAttrib4f(Colours, 1, 1, 1, 1);
  glVertexAttrib4f(Normals, 0, 1, 0, 0);
  for (GLuint column = 0; column < 4; ++column) {
    const Vec4 c = Mat4().m_columns[column];
    glVertexAttrib4f(ObjectToWorld + column, c.x, c.y, c.z, c.w);
  }
}

void GlMeshes::Upload(std::span<const Mat4> transforms, std::span<const Mat4> bones,
                      std::span<const DrawQueue::Vertex> vertices) {
  static constexpr Mat4 identity;
  if (!transforms.empty()) Fill(m_transforms, transforms, GL_STREAM_DRAW);
  Fill(m_bones, bones.empty() ? std::span(&identity, 1) : bones, GL_STREAM_DRAW);
  glBindBufferBase(GL_SHADER_STORAGE_BUFFER, 0, m_bones);
  if (vertices.empty()) return;
  Fill(m_quadVertices, vertices, GL_STREAM_DRAW);
  if (vertices.size() / 4 <= m_quadCount) return;
  m_quadCount = std::max(2 * m_quadCount, vertices.size() / 4);
  std::vector<uint32_t> indices;
  for (uint32_t first = 0; first < 4 * m_quadCount; first += 4) {
    for (const uint32_t vertex : {0, 2, 1, 1, 2, 3}) indices.push_back(first + vertex);
  }
  Fill(m_quadIndices, std::span<const uint32_t>(indices), GL_STATIC_DRAW);
}

GlMeshes::Entry& GlMeshes::Get(const Mesh& mesh) {
  Entry& entry = m_entries[mesh.Id()];
  if (!entry.m_array || entry.m_version != mesh.Version()) Make(entry, mesh);
  entry.m_usedIn = m_frame;
  return entry;
}

void GlMeshes::Make(Entry& entry, const Mesh& mesh) {
  entry = {GlObject::VertexArray(), GlObject::Buffer(), GlObject::Buffer(), &mesh, mesh.Version()};
  const MeshData& data = mesh.Data();
  const GLuint array = entry.m_array;

  // The buffer contains all attribute lists, one after the other.
  const auto sizeOf = [](const auto&... lists) { return (std::span(lists).size_bytes() + ...); };
  const auto& [second, third, fourth] = data.m_extraUvs;
  const size_t size =
      sizeOf(data.m_positions, data.m_normals, data.m_uvs, second, third, fourth, data.m_colours, data.m_weights);
  glNamedBufferData(entry.m_vertices, GLsizeiptr(size), nullptr, GL_STATIC_DRAW);
  GLintptr end = 0;
  const auto add = [&](GLuint location, const auto& list, GLint count, size_t offset = 0) {
    if (list.empty()) return;
    glEnableVertexArrayAttrib(array, location);
    glVertexArrayAttribFormat(array, location, count, GL_FLOAT, GL_FALSE, GLuint(offset));
    glVertexArrayAttribBinding(array, location, location);
    glVertexArrayVertexBuffer(array, location, entry.m_vertices, end, sizeof(list[0]));
    glNamedBufferSubData(entry.m_vertices, end, GLsizeiptr(sizeOf(list)), list.data());
    end += GLintptr(sizeOf(list));
  };
  add(Positions, data.m_positions, 3);
  add(Normals, data.m_normals, 3);
  add(Uvs, data.m_uvs, 2);
  for (GLuint i = 0; i < data.m_extraUvs.size(); ++i) add(ExtraUvs + i, data.m_extraUvs[i], 2);
  add(Colours, data.m_colours, 4);
  add(Weights, data.m_weights, 4, offsetof(BoneWeights, m_weights));
  if (!data.m_weights.empty()) {  // the bone indices are part of the same records
    glEnableVertexArrayAttrib(array, Bones);
    glVertexArrayAttribIFormat(array, Bones, 4, GL_UNSIGNED_INT, offsetof(BoneWeights, m_bones));
    glVertexArrayAttribBinding(array, Bones, Weights);
  }
  Fill(entry.m_indices, std::span<const uint32_t>(data.m_indices), GL_STATIC_DRAW);
  glVertexArrayElementBuffer(array, entry.m_indices);

  for (GLuint column = 0; column < 4; ++column) {
    glEnableVertexArrayAttrib(array, ObjectToWorld + column);
    glVertexArrayAttribFormat(array, ObjectToWorld + column, 4, GL_FLOAT, GL_FALSE, GLuint(column * sizeof(Vec4)));
    glVertexArrayAttribBinding(array, ObjectToWorld + column, TransformBinding);
  }
  glVertexArrayBindingDivisor(array, TransformBinding, 1);
  glVertexArrayVertexBuffer(array, TransformBinding, m_transforms, 0, sizeof(Mat4));
}

void GlMeshes::Draw(const Mesh& mesh, int submesh, uint32_t firstInstance, uint32_t count) {
  if (submesh < 0 || submesh >= mesh.SubmeshCount()) return;
  const MeshData::Submesh& indices = mesh.Data().m_submeshes[size_t(submesh)];
  glBindVertexArray(Get(mesh).m_array);
  glDrawElementsInstancedBaseInstance(GL_TRIANGLES, GLsizei(indices.m_count), GL_UNSIGNED_INT,
                                      reinterpret_cast<const void*>(size_t(indices.m_first) * sizeof(uint32_t)),
                                      GLsizei(count), firstInstance);
}

void GlMeshes::DrawQuads(uint32_t firstVertex, uint32_t vertexCount) {
  glBindVertexArray(m_quads);
  glDrawElements(GL_TRIANGLES, GLsizei(vertexCount / 4 * 6), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(size_t(firstVertex) / 4 * 6 * sizeof(uint32_t)));
}

void GlMeshes::DrawProcedural(GLenum shape, int count) {
  glBindVertexArray(m_noAttributes);
  glDrawArrays(shape, 0, count);
}

void GlMeshes::FreeUnused(uint64_t frame) {
  m_frame = frame;
  std::erase_if(m_entries,
                [&](auto& entry) { return !entry.second.m_mesh || entry.second.m_usedIn + FramesUnused < frame; });
}

}  // namespace Engine
