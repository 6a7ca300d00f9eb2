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

/// Up to four bones hold a point, with weights that make 1.
struct BoneWeights {
  std::array<uint32_t, 4> m_bones{};
  std::array<float, 4> m_weights{1, 0, 0, 0};
};

/// Triangles, as code makes and reads them. Lists that aren't empty have an entry for each point. Seen from its front,
/// a triangle's points follow each other clockwise.
struct MeshData {
  std::vector<Vec3> m_points, m_normals;
  std::vector<Vec2> m_places;                     // on the texture
  std::array<std::vector<Vec2>, 3> m_morePlaces;  // for further textures of an atlas; files don't hold them
  std::vector<Colour> m_colours;
  std::vector<BoneWeights> m_weights;
  std::vector<Mat4> m_bindPoses;  // for each bone, from the mesh to the bone as they were joined

  struct Part {
    uint32_t m_first = 0, m_count = 0;  // indices
  };
  std::vector<uint32_t> m_indices;
  std::vector<Part> m_parts;  // each has a material of its own; without any, all is one

  /// The form of `.mesh` files.
  Buffer Write() const;
  /// None when the bytes aren't a whole and sound mesh.
  static std::optional<MeshData> Read(Bytes bytes);
  /// Every list is complete, every index leads somewhere.
  bool IsSound() const;
};

/// A shape to show. `Meshes/box.json` says `{ "type": "Mesh" }`, and its triangles lie beside it in `Meshes/box.mesh`.
/// `engine/geometry/Shapes.h` makes simple ones. A mesh of which few players need more than a few, such as a garment in
/// each size, adds `"isOnDemand": true`: its triangles are read when somebody first asks for them.
class Mesh : public Asset {
public:
  Mesh() = default;
  explicit Mesh(MeshData data) { Set(std::move(data)); }

  const MeshData& Data() const {
    if (m_isUnread) const_cast<Mesh*>(this)->Read();
    return m_data;
  }
  /// Has another thread read the triangles of a mesh on demand, so that its first use holds up no frame.
  Routine Prepare();
  /// Data that isn't sound is refused with an error line.
  void Set(MeshData data);
  int PartCount() const { return int(Data().m_parts.size()); }
  const Bounds& GetBounds() const {
    Data();
    return m_bounds;
  }
  /// Rises with each change.
  uint32_t Version() const { return m_version; }
  /// The same for colliders, made when the first one asks. Those that have it keep it after a change.
  std::shared_ptr<const CollisionMesh> GetCollisionMesh() const;

  static void Describe(Schema<Mesh>&);

private:
  void WhenLoaded() override;
  /// None when the file is missing or damaged. Any thread.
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
