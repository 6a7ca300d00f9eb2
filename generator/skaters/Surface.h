#pragma once
#include "engine/geometry/Mesh.h"
#include "generator/skaters/Skeleton.h"

#include <functional>
#include <span>

namespace Generator {

/// Selects the material of a face. The first six slots take colours from the team or the skin, the others are only
/// tinted.
enum class MaterialSlot { Team, Cloth, Skin, Shell, Face, Helmet, Matte, Gloss, Metal, Glow };

struct Paint {
  MaterialSlot m_slot = MaterialSlot::Matte;
  uint32_t m_tint = 0xFFFFFF;
  bool m_isFaceted = false;
};

/// How strongly each bone moves a vertex. The sum is 1.
struct Weights : std::array<float, BoneCount> {
  /// `toParent` is the share that the bone's parent gets.
  static Weights On(Bone bone, float toParent = 0);
};

/// A position on the body. `m_along` counts the edge loops of the limb. `m_around` is an angle in degrees: on the trunk
/// from the front to the right, on arms and legs from the outer side to the front.
enum class Limb { None, Trunk, Arm, Leg };
struct BodyPoint {
  Limb m_limb;
  float m_along, m_around;
};

/// A smooth surface of quads with bone weights. Each loft has its own cell of the texture, called a chart.
class Surface {
public:
  using Loop = std::vector<uint32_t>;
  struct Vertex {
    Vec3 m_position;
    Weights m_weights;
  };
  struct Quad {
    std::array<uint32_t, 4> m_vertices;
    std::array<Vec2, 4> m_uvs;  // texture coordinates within its chart, from 0 to 1
    size_t m_chart;
    Paint m_paint;
  };

  uint32_t Add(const Vertex& vertex);
  /// Connects loops of vertices, which have equal length, each to the next one. If `isClosed` is true, each loop is a
  /// ring. The faces point away from the centre of all loops.
  void Loft(std::span<const Loop> loops, bool isClosed, Paint paint, Limb limb = Limb::None);
  void Join(const Surface& other);
  BodyPoint BodyPointOf(const Quad& quad) const;

  /// Returns the surface after one step of Catmull-Clark subdivision. Open edges don't move.
  Surface Subdivided() const;
  /// Returns the surface with every vertex moved outwards, and with a hem from each open edge back to its old position.
  Surface Inflated(const std::function<float(const BodyPoint&)>& thickness) const;

  /// Returns a mesh with one submesh for each slot in the list. `bones` receives the bones that move the mesh. If it is
  /// null, the mesh is rigid.
  MeshData ToMesh(std::span<const MaterialSlot> slots, std::vector<Bone>* bones = nullptr) const;
  /// Returns the slots that the surface uses.
  std::vector<MaterialSlot> MaterialSlots() const;

  std::vector<Vertex> m_vertices;
  std::vector<Quad> m_quads;

private:
  struct Chart {
    Limb m_limb;
    size_t m_rows;
  };

  /// Returns the normal with a length of twice the quad's area.
  Vec3 NormalOf(const Quad& quad) const;
  std::vector<Vec3> Normals() const;

  std::vector<Chart> m_charts;
};

}  // namespace Generator
