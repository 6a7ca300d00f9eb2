#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"
#include "engine/render/Material.h"
#include "engine/render/View.h"

#include <span>
#include <vector>

namespace Engine {

class Mesh;

/// Collects everything that one view shows. Drawables add themselves to it. Identical objects are then merged into one
/// draw call. The queue is reused for each picture, so it stops allocating soon.
class DrawQueue {
public:
  enum class Purpose : uint8_t { Picture, Shadow };

  /// A vertex of a rectangle that is created for each picture, such as a particle or a segment of a line or trail.
  struct Vertex {
    Vec3 m_position;  // in world space
    Vec2 m_uv;        // texture coordinates
    uint32_t m_colour = Pack({});

    static uint32_t Pack(Colour colour);
  };

  void Begin(const View& view, Purpose purpose);
  const View& GetView() const { return m_view; }
  Vec3 Eye() const { return m_eye; }
  /// In a shadow queue, only opaque objects count and materials are ignored.
  bool IsForShadow() const { return m_purpose == Purpose::Shadow; }

  /// Adds a submesh. If `material` is null, it is plain white. Values in `overrides` override those of the material.
  /// Mesh, material and overrides must stay valid until the picture is drawn. If `bones` has matrices, they transform
  /// the mesh, and `transform` is only used to sort it by its distance from the camera.
  void Add(const Mesh& mesh, int submesh, const Material* material, const Mat4& transform,
           const ShaderValues* overrides = nullptr, std::span<const Mat4> bones = {});
  /// Reserves `count` rectangles and returns their vertices, in this order for each: lower left, lower right, upper
  /// left, upper right. Fill them before adding anything else. `centre` is only used for sorting.
  std::span<Vertex> AddQuads(const Material* material, size_t count, Vec3 centre,
                             const ShaderValues* overrides = nullptr);

  // For the back end

  /// Kinds of surfaces in the order in which they are drawn: opaque ones, decals (Blend::Decal), transparent ones.
  enum class Stage : uint8_t { Opaque, Decal, Transparent };

  struct Batch {
    const Mesh* m_mesh = nullptr;          // null: rectangles
    const Material* m_material = nullptr;  // null in a shadow queue
    const ShaderValues* m_overrides = nullptr;
    int m_submesh = 0;
    Stage m_stage = Stage::Opaque;
    bool m_isMirrored = false;  // the transform mirrors the mesh, which reverses the winding order of its triangles
    int m_firstBone = -1;       // -1: no bones
    uint32_t m_first = 0, m_count = 0;  // range of matrices, or of vertices for rectangles
  };
  /// Sorts the queue and merges identical objects into batches.
  void Finish();
  std::span<const Batch> Batches(Stage stage) const;
  std::span<const Mat4> Transforms() const { return m_sortedTransforms; }
  std::span<const Mat4> Bones() const { return m_bones; }
  std::span<const Vertex> Vertices() const { return m_vertices; }

private:
  struct Entry {
    uint64_t m_key;
    Batch m_batch;
  };
  void AddEntry(Batch batch, const Material* material, const ShaderValues* overrides, Vec3 at);

  const Material m_plain{};
  View m_view;
  Vec3 m_eye;
  Purpose m_purpose = Purpose::Picture;
  std::vector<Entry> m_entries;
  std::vector<Mat4> m_transforms, m_sortedTransforms, m_bones;
  std::vector<Vertex> m_vertices;
  std::vector<Batch> m_batches;
};

}  // namespace Engine
