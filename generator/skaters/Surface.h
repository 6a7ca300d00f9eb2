#pragma once
#include "engine/geometry/Mesh.h"
#include "generator/skaters/Skeleton.h"

#include <functional>
#include <span>

namespace Generator {

/// What a face is made of, which decides its material. The first six take the colours of team and skin; the others have
/// only their tint.
enum class Stuff { Team, Cloth, Skin, Shell, Face, Helmet, Matte, Gloss, Metal, Glow };

struct Paint {
  Stuff m_stuff = Stuff::Matte;
  uint32_t m_tint = 0xFFFFFF;
  bool m_isFaceted = false;
};

/// How much each bone moves a point, 1 in all.
struct Weights : std::array<float, BoneCount> {
  /// With a share that goes to the bone's parent.
  static Weights On(Bone bone, float toParent = 0);
};

/// Where on a body a face lies. `m_along` counts the loops of its limb. `m_around` is degrees: on the trunk from the
/// front to the right, on arms and legs from the outer side to the front.
enum class Limb { None, Trunk, Arm, Leg };
struct Spot {
  Limb m_limb;
  float m_along, m_around;
};

/// A smooth, skinned surface of quads. Each loft is a chart with a cell of its own on the texture.
class Surface {
public:
  using Loop = std::vector<uint32_t>;
  struct Vertex {
    Vec3 m_position;
    Weights m_weights;
  };
  struct Quad {
    std::array<uint32_t, 4> m_vertices;
    std::array<Vec2, 4> m_places;  // in its chart, from 0 to 1
    size_t m_chart;
    Paint m_paint;
  };

  uint32_t Add(const Vertex& vertex);
  /// Joins loops of equal length, one to the next. The faces look away from the middle of the whole.
  void Loft(std::span<const Loop> loops, bool isClosed, Paint paint, Limb limb = Limb::None);
  void Join(const Surface& other);
  Spot SpotOf(const Quad& quad) const;

  /// One step of Catmull-Clark subdivision. Open edges stay where they are.
  Surface Subdivided() const;
  /// The same with every vertex moved outwards, and a hem from each open edge back to where it was.
  Surface Inflated(const std::function<float(const Spot&)>& thickness) const;

  /// With a part for each stuff in the list. `bones` gets those that it hangs on; without the list it is rigid.
  MeshData ToMesh(std::span<const Stuff> stuffs, std::vector<Bone>* bones = nullptr) const;
  /// Those that its faces have.
  std::vector<Stuff> Stuffs() const;

  std::vector<Vertex> m_vertices;
  std::vector<Quad> m_quads;

private:
  struct Chart {
    Limb m_limb;
    size_t m_rows;
  };

  /// As long as twice the area.
  Vec3 NormalOf(const Quad& quad) const;
  std::vector<Vec3> Normals() const;

  std::vector<Chart> m_charts;
};

}  // namespace Generator
