#include "engine/physics/Separation.h"

#include <limits>

namespace Engine {
namespace {

/// Solids within this distance touch. Smaller distances are dominated by rounding errors.
constexpr float ContactTolerance = 1e-5f;

// Distance between a point and an axis-aligned box

/// Always inlined, as each move of a character calls it about a dozen times.
[[gnu::always_inline]] inline Separation SeparationToBox(Vec3 point, Vec3 halfExtents) {
  const Vec3 out = point - Max(-halfExtents, Min(point, halfExtents));
  if (const float squared = out.SquaredLength(); squared > 0) {
    const float distance = std::sqrt(squared);
    return {distance, out / distance};
  }
  const Vec3 depth = halfExtents - Abs(point);  // inside: the nearest face is the shortest way out
  const int axis = depth.y <= depth.x && depth.y <= depth.z ? 1 : depth.x <= depth.z ? 0 : 2;
  Vec3 normal;
  normal[axis] = Sign(point[axis]);
  return {-depth[axis], normal};
}

/// Returns whether two upright solids can be treated as a point and a box, which is enlarged by the height of `a`. For
/// this, `a` must have no width.
bool IsPointAndBox(const Solid& a, const Solid& b) {
  return a.m_kind == Solid::Upright && b.m_kind == Solid::Upright && a.m_halfExtents.x == 0 && a.m_halfExtents.z == 0;
}

// Distance between any two convex solids (GJK algorithm)

/// Double precision, as 32 bits aren't accurate enough for large boxes.
struct Vec3d {
  double x = 0, y = 0, z = 0;
  Vec3d() = default;
  Vec3d(double x, double y, double z) : x(x), y(y), z(z) {}
  Vec3d(Vec3 v) : x(v.x), y(v.y), z(v.z) {}
  friend Vec3d operator+(Vec3d a, Vec3d b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3d operator-(Vec3d a, Vec3d b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3d operator*(Vec3d a, double b) { return {a.x * b, a.y * b, a.z * b}; }
  friend double Dot(Vec3d a, Vec3d b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
  friend Vec3d Cross(Vec3d a, Vec3d b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
};

/// Returns the furthest point of the solid's core in a direction, relative to its centre.
Vec3d SupportPoint(const Solid& solid, Vec3d direction) {
  const auto& axes = solid.m_axes;
  const double along[] = {Dot(axes[0], direction), Dot(axes[1], direction), Dot(axes[2], direction)};
  if (solid.m_kind == Solid::Triangle) {
    return axes[along[0] >= along[1] && along[0] >= along[2] ? 0 : along[1] >= along[2] ? 1 : 2];
  }
  Vec3d sum;
  for (int i = 0; i < 3; ++i)
    sum = sum + Vec3d(axes[size_t(i)]) * (along[i] < 0 ? -solid.m_halfExtents[i] : solid.m_halfExtents[i]);
  return sum;
}

/// A simplex of up to four points of the Minkowski difference of two solids, and its point nearest to the origin.
class Simplex {
public:
  /// Adds a vertex. Returns false if the simplex then contains the origin. Otherwise keeps only the vertices that are
  /// needed for the nearest point. The new vertex is always among them, as it was selected for being nearer.
  bool Add(Vec3d vertex) {
    const std::array<Vec3d, 3> old = m_vertices;
    const int count = m_count;
    if (count == 3 && IsInside(vertex)) return false;
    m_best = std::numeric_limits<double>::max();
    Consider(vertex, {});
    for (int i = 0; i < count; ++i) {
      const Vec3d b = old[size_t(i)] - vertex;
      const double along = -Dot(vertex, b), length = Dot(b, b);
      if (along > 0 && along < length) Consider(vertex + b * (along / length), {&old[size_t(i)]});
      for (int j = i + 1; j < count; ++j) {
        const Vec3d c = old[size_t(j)] - vertex, normal = Cross(b, c);
        const double area = Dot(normal, normal);
        const double toB = Dot(Cross(c, vertex), normal), toC = Dot(Cross(vertex, b), normal);
        if (toB <= 0 || toC <= 0 || toB + toC >= area) continue;
        Consider(normal * (Dot(vertex, normal) / area), {&old[size_t(i)], &old[size_t(j)]});
      }
    }
    m_vertices[size_t(m_count++)] = vertex;
    return true;
  }
  Vec3d Nearest() const { return m_nearest; }

private:
  void Consider(Vec3d point, std::initializer_list<const Vec3d*> between) {
    const double squared = Dot(point, point);
    if (squared >= m_best) return;
    m_best = squared;
    m_nearest = point;
    m_count = 0;
    for (const Vec3d* vertex : between) m_vertices[size_t(m_count++)] = *vertex;
  }

  /// Returns whether the tetrahedron contains the origin: for each side, the origin and the opposite vertex must be on
  /// the same side of it.
  bool IsInside(Vec3d top) const {
    const Vec3d all[] = {m_vertices[0], m_vertices[1], m_vertices[2], top};
    for (int i = 0; i < 4; ++i) {
      const Vec3d a = all[i], normal = Cross(all[(i + 1) % 4] - a, all[(i + 2) % 4] - a);
      if (-Dot(a, normal) * Dot(all[(i + 3) % 4] - a, normal) <= 0) return false;
    }
    return true;
  }

  std::array<Vec3d, 3> m_vertices;
  int m_count = 0;
  Vec3d m_nearest;
  double m_best = 0;
};

/// Returns the shortest way to separate overlapping cores: along a face normal of either, or along the cross product of
/// two of their edges.
Separation PenetrationOfCores(const Solid& a, const Solid& b) {
  const Vec3d between = Vec3d(a.m_centre) - b.m_centre;
  double smallest = std::numeric_limits<double>::max();
  Vec3d best = Vec3::Up;
  const auto consider = [&](Vec3d direction) {
    const double squared = Dot(direction, direction);
    if (squared < 1e-12) return;
    direction = direction * ((Dot(between, direction) < 0 ? -1 : 1) / std::sqrt(squared));
    const double depth = Dot(SupportPoint(b, direction), direction) - Dot(SupportPoint(a, direction * -1), direction) -
                         Dot(between, direction);
    if (depth < smallest) {
      smallest = depth;
      best = direction;
    }
  };
  // Returns the edges of a triangle, or the axes of a box, which are both its edges and its face normals.
  const auto edges = [](const Solid& solid) -> std::array<Vec3d, 3> {
    const auto& [u, v, w] = solid.m_axes;
    if (solid.m_kind != Solid::Triangle) return {u, v, w};
    return {v - u, w - v, u - w};
  };
  const auto edgesOfA = edges(a), edgesOfB = edges(b);
  for (const auto& [solid, edgesOfSolid] : {std::pair(&a, &edgesOfA), std::pair(&b, &edgesOfB)}) {
    if (solid->m_kind == Solid::Triangle) {
      consider(Cross((*edgesOfSolid)[0], (*edgesOfSolid)[1]));
    } else {
      for (Vec3d face : *edgesOfSolid) consider(face);
    }
  }
  for (Vec3d u : edgesOfA) {
    for (Vec3d v : edgesOfB) consider(Cross(u, v));
  }
  return {float(-smallest), {float(best.x), float(best.y), float(best.z)}};
}

Separation SeparationOfCores(const Solid& a, const Solid& b) {
  const Vec3d between = Vec3d(a.m_centre) - b.m_centre;
  Simplex simplex;
  Vec3d nearest = between;
  for (int i = 0; i < 32; ++i) {
    const double squared = Dot(nearest, nearest);
    if (squared < ContactTolerance * ContactTolerance) return PenetrationOfCores(a, b);
    const Vec3d vertex = between + SupportPoint(a, nearest * -1) - SupportPoint(b, nearest);
    if (squared - Dot(nearest, vertex) <= 1e-9 * squared) break;  // there is no nearer point
    if (!simplex.Add(vertex)) return PenetrationOfCores(a, b);
    nearest = simplex.Nearest();
  }
  const double distance = std::sqrt(Dot(nearest, nearest));
  const Vec3d normal = nearest * (1 / distance);
  return {float(distance), {float(normal.x), float(normal.y), float(normal.z)}};
}

/// Computes the time of contact during a step by conservative advancement. The gap between two convex solids that move
/// in a straight line shrinks more and more slowly, and then grows. So it can't close earlier than at its current rate,
/// and each iteration safely advances by that time.
template <class SeparationAt> bool FollowGap(SeparationAt gapAt, Vec3 step, float contact, float skin, SweepHit& hit) {
  float time = 0;
  bool touches = false;
  for (int i = 0; i < 32; ++i) {
    const Separation gap = gapAt(time);
    const float rate = Dot(gap.m_normal, step), over = gap.m_distance - contact;
    if (rate >= 0 || over + rate * (1 - time) >= -skin) return false;
    if (!touches && over <= ContactTolerance) {
      touches = true;
      hit = {time, gap.m_normal};
    }
    if (over <= ContactTolerance - skin) return true;
    time += (touches ? over + skin : over) / -rate;
  }
  return touches;
}

}  // namespace

Separation SeparationBetween(const Solid& a, const Solid& b) {
  Separation gap;
  if (IsPointAndBox(a, b)) {
    gap = SeparationToBox(b.ToLocal(a.m_centre - b.m_centre), b.m_halfExtents + Vec3{0, a.m_halfExtents.y, 0});
    gap.m_normal = b.ToWorld(gap.m_normal);
  } else {
    gap = SeparationOfCores(a, b);
  }
  gap.m_distance -= a.m_radius + b.m_radius;
  return gap;
}

bool SweepAgainst(const Solid& moving, Vec3 step, const Solid& other, float skin, SweepHit& hit) {
  const float contact = moving.m_radius + other.m_radius;
  if (IsPointAndBox(moving, other)) {
    const Vec3 halfExtents = other.m_halfExtents + Vec3{0, moving.m_halfExtents.y, 0};
    const Vec3 from = other.ToLocal(moving.m_centre - other.m_centre), displacement = other.ToLocal(step);
    const Vec3 outside = Abs(from + displacement / 2) - halfExtents - Abs(displacement / 2);
    // Misses it, which is the most frequent case.
    if (Max(outside.x, Max(outside.y, outside.z)) > contact) return false;
    if (!FollowGap([&](float time) { return SeparationToBox(from + displacement * time, halfExtents); }, displacement,
                   contact, skin, hit)) {
      return false;
    }
    hit.m_normal = other.ToWorld(hit.m_normal);
    return true;
  }
  Solid moved = moving;
  const auto gapAt = [&](float time) {
    moved.m_centre = moving.m_centre + step * time;
    return SeparationOfCores(moved, other);
  };
  return FollowGap(gapAt, step, contact, skin, hit);
}

}  // namespace Engine
