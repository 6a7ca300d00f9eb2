#pragma once
#include "engine/content/Asset.h"
#include "engine/data/Bytes.h"
#include "engine/math/Bounds.h"
#include "engine/math/Colour.h"
#include "engine/math/Mat4.h"
#include "engine/math/Vec2.h"

#include <array>
#include <memory>
#include <optional>

namespace Engine {

class CollisionMesh;
class Routine;

/// The bones that move a vertex, up to four. The sum of the weights is 1.
struct BoneWeights {
  std::array<uint32_t, 4> m_bones{};
  std::array<float, 4> m_weights{1, 0, 0, 0};
};

/// The triangles of a mesh, as a plain structure for code that creates or reads meshes. Each list of vertex attributes
/// is either empty or has an entry for each vertex. Seen from the front, a triangle's vertices are in clockwise order.
struct MeshData {
  std::vector<Vec3> m_positions, m_normals;
  std::vector<Vec2> m_uvs;                      // texture coordinates
  std::array<std::vector<Vec2>, 3> m_extraUvs;  // additional texture coordinates for atlases; not saved in files
  std::vector<Colour> m_colours;
  std::vector<BoneWeights> m_weights;
  std::vector<Mat4> m_bindPoses;  // for each bone, the matrix from mesh to bone space in the bind pose

  struct Submesh {
    uint32_t m_first = 0, m_count = 0;  // range in m_indices
  };
  std::vector<uint32_t> m_indices;
  std::vector<Submesh> m_submeshes;  // each has a material of its own; empty: a single submesh

  /// Converts the mesh to the format of `.mesh` files.
  Buffer Write() const;
  /// Returns nullopt if the data is incomplete or invalid.
  static std::optional<MeshData> Read(Bytes bytes);
  /// Returns whether all lists have the right length and all indices are valid.
  bool IsValid() const;
};

/// A mesh asset. `Meshes/box.json` contains `{ "type": "Mesh" }`, and its triangles are in `Meshes/box.mesh`.
/// `engine/geometry/Shapes.h` creates simple shapes. If most players need only a few of many meshes, such as a garment
/// in each size, add `"isOnDemand": true`: the triangles are then loaded when they are first used.
class Mesh : public Asset {
public:
  Mesh() = default;
  explicit Mesh(MeshData data) { Set(std::move(data)); }

  const MeshData& Data() const {
    if (m_isUnread) const_cast<Mesh*>(this)->Read();
    return m_data;
  }
  /// Loads the triangles of a mesh on demand on another thread, so that its first use doesn't delay a frame.
  Routine Prepare();
  /// Replaces the mesh. Invalid data is rejected, and an error is logged.
  void Set(MeshData data);
  int SubmeshCount() const { return int(Data().m_submeshes.size()); }
  const Bounds& GetBounds() const {
    Data();
    return m_bounds;
  }
  /// Increases with each change.
  uint32_t Version() const { return m_version; }
  /// Returns the triangles for colliders, which are created by the first call. Colliders that already have them aren't
  /// affected by later changes of the mesh.
  std::shared_ptr<const CollisionMesh> GetCollisionMesh() const;

  static void Describe(Schema<Mesh>&);

private:
  void WhenLoaded() override;
  /// Returns nullopt if the file is missing or damaged. Thread-safe.
  std::optional<MeshData> ReadFile() const;
  void Read();
  void Take(std::optional<MeshData> read);

  bool m_isOnDemand = false, m_isUnread = false;
  MeshData m_data;
  Bounds m_bounds{};
  uint32_t m_version = 0;
  mutable std::shared_ptr<const CollisionMesh> m_collisionMesh;
};

}  // namespace Engine
