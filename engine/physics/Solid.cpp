#include "engine/physics/Solid.h"

#include <limits>

namespace Engine {
namespace {

/// Solids of this size are still told apart from the way between them.
constexpr float Close = 1e-5f;

// --- A point and a box in line with the axes ------------------------------------------------------------------------

Gap GapToBox(Vec3 point, Vec3 half) {
  const Vec3 out = point - Max(-half, Min(point, half));
  if (const float squared = out.SquaredLength(); squared > 0) {
    const float distance = std::sqrt(squared);
    return {distance, out / distance};
  }
  const Vec3 depth = half - Abs(point);  // inside: the nearest face is the way out
  const int axis = depth.y <= depth.x && depth.y <= depth.z ? 1 : depth.x <= depth.z ? 0 : 2;
  Vec3 normal;
  normal[axis] = Sign(point[axis]);
  return {-depth[axis], normal};
}

/// Two upright solids, one of them without width, are as far apart as a point is from a box that has both heights.
bool IsPointAndBox(const Solid& a, const Solid& b) {
  return a.m_kind == Solid::Upright && b.m_kind == Solid::Upright && a.m_half.x == 0 && a.m_half.z == 0;
}

// --- Any two convex solids (Gilbert, Johnson, Keerthi) --------------------------------------------------------------

/// Large boxes lose too much in 32 bits.
struct Exact {
  double x = 0, y = 0, z = 0;
  Exact() = default;
  Exact(double x, double y, double z) : x(x), y(y), z(z) {}
  Exact(Vec3 v) : x(v.x), y(v.y), z(v.z) {}
  friend Exact operator+(Exact a, Exact b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Exact operator-(Exact a, Exact b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Exact operator*(Exact a, double b) { return {a.x * b, a.y * b, a.z * b}; }
  friend double Dot(Exact a, Exact b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
  friend Exact Cross(Exact a, Exact b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
};

/// The point of a core that lies furthest in a direction, seen from its centre.
Exact Furthest(const Solid& solid, Exact direction) {
  const auto& axes = solid.m_axes;
  const double along[] = {Dot(axes[0], direction), Dot(axes[1], direction), Dot(axes[2], direction)};
  if (solid.m_kind == Solid::Triangle) {
    return axes[along[0] >= along[1] && along[0] >= along[2] ? 0 : along[1] >= along[2] ? 1 : 2];
  }
  Exact sum;
  for (int i = 0; i < 3; ++i) sum = sum + Exact(axes[size_t(i)]) * (along[i] < 0 ? -solid.m_half[i] : solid.m_half[i]);
  return sum;
}

/// Up to four points of the difference of two solids, and the one of their hull that is nearest to the origin.
class Simplex {
public:
  /// False when the origin lies inside.
  bool Add(Exact corner) {
    m_corners[m_count++] = corner;
    m_best = std::numeric_limits<double>::max();
    const int n = m_count;
    int nearest[4] = {};  // as many corners as it takes, the newest first: an older part can't be nearer than before
    int used = 0;
    const auto consider = [&](std::initializer_list<int> part, Exact point) {
      if (const double squared = Dot(point, point); squared < m_best) {
        m_best = squared;
        m_nearest = point;
        used = 0;
        for (int corner : part) nearest[used++] = corner;
      }
    };
    const int newest = n - 1;
    const Exact a = m_corners[newest];
    consider({newest}, a);
    for (int i = 0; i < newest; ++i) {
      const Exact ab = m_corners[i] - a;
      const double along = -Dot(a, ab), length = Dot(ab, ab);
      if (along > 0 && along < length) consider({newest, i}, a + ab * (along / length));
      for (int j = i + 1; j < newest; ++j) {
        const Exact ac = m_corners[j] - a, normal = Cross(ab, ac);
        const double area = Dot(normal, normal);
        const double toB = Dot(Cross(a, ac), normal) * -1, toC = Dot(Cross(ab, a), normal) * -1;
        if (area > 0 && toB > 0 && toC > 0 && toB + toC < area) {
          consider({newest, i, j}, normal * (Dot(a, normal) / area));
        }
      }
    }
    if (n == 4 && HoldsOrigin()) return false;
    const Exact kept[] = {m_corners[nearest[0]], m_corners[nearest[1]], m_corners[nearest[2]]};
    m_count = used;
    for (int i = 0; i < used; ++i) m_corners[i] = kept[i];
    return true;
  }
  Exact Nearest() const { return m_nearest; }

private:
  bool HoldsOrigin() const {
    for (int i = 0; i < 4; ++i) {
      const Exact a = m_corners[i], b = m_corners[(i + 1) % 4], c = m_corners[(i + 2) % 4], d = m_corners[(i + 3) % 4];
      const Exact normal = Cross(b - a, c - a);
      if (Dot(a, normal) * -1 * Dot(d - a, normal) <= 0) return false;
    }
    return true;
  }

  Exact m_corners[4], m_nearest;
  int m_count = 0;
  double m_best = 0;
};

/// The shortest way out for cores that overlap: along a face of one of them, or across two of their edges.
Gap WayOut(const Solid& a, const Solid& b) {
  const Exact between = Exact(a.m_centre) - b.m_centre;
  double least = std::numeric_limits<double>::max();
  Exact way = Vec3::Up;
  const auto consider = [&](Exact direction) {
    const double squared = Dot(direction, direction);
    if (squared < 1e-12) return;
    direction = direction * ((Dot(between, direction) < 0 ? -1 : 1) / std::sqrt(squared));
    const double depth =
        Dot(Furthest(b, direction), direction) - Dot(Furthest(a, direction * -1), direction) - Dot(between, direction);
    if (depth < least) {
      least = depth;
      way = direction;
    }
  };
  // A triangle's edges and its face, a box's edges, which are its faces' normals as well.
  const auto edges = [](const Solid& solid) -> std::array<Exact, 3> {
    const auto& [u, v, w] = solid.m_axes;
    if (solid.m_kind != Solid::Triangle) return {u, v, w};
    return {v - u, w - v, u - w};
  };
  const auto edgesOfA = edges(a), edgesOfB = edges(b);
  for (const auto& [solid, own] : {std::pair(&a, &edgesOfA), std::pair(&b, &edgesOfB)}) {
    if (solid->m_kind == Solid::Triangle) {
      consider(Cross((*own)[0], (*own)[1]));
    } else {
      for (Exact face : *own) consider(face);
    }
  }
  for (Exact u : edgesOfA) {
    for (Exact v : edgesOfB) consider(Cross(u, v));
  }
  return {float(-least), {float(way.x), float(way.y), float(way.z)}};
}

Gap GapOfCores(const Solid& a, const Solid& b) {
  const Exact between = Exact(a.m_centre) - b.m_centre;
  Simplex simplex;
  Exact nearest = between;
  for (int i = 0; i < 32; ++i) {
    const double squared = Dot(nearest, nearest);
    if (squared < Close * Close) return WayOut(a, b);
    const Exact corner = between + Furthest(a, nearest * -1) - Furthest(b, nearest);
    if (squared - Dot(nearest, corner) <= 1e-9 * squared) break;  // nothing lies nearer
    if (!simplex.Add(corner)) return WayOut(a, b);
    nearest = simplex.Nearest();
  }
  const double distance = std::sqrt(Dot(nearest, nearest));
  const Exact normal = nearest * (1 / distance);
  return {float(distance), {float(normal.x), float(normal.y), float(normal.z)}};
}

/// Follows a gap over a step. Two convex solids on a straight way come closer ever more slowly and then part ever
/// faster, so the gap can never close sooner than it would at its present rate. Each round goes as far as that is safe.
template <class GapAt> bool FollowGap(GapAt gapAt, Vec3 step, float contact, float skin, Touch& touch) {
  float time = 0;
  bool touches = false;
  for (int i = 0; i < 32; ++i) {
    const Gap gap = gapAt(time);
    const float rate = Dot(gap.m_normal, step), over = gap.m_distance - contact;
    if (rate >= 0 || over + rate * (1 - time) >= -skin) return false;
    if (!touches && over <= Close) {
      touches = true;
      touch = {time, gap.m_normal};
    }
    if (over <= Close - skin) return true;
    time += (touches ? over + skin : over) / -rate;
  }
  return touches;
}

}  // namespace

Solid::Solid(const Shape& shape, Vec3 position, Quat rotation)
    : m_kind(Turned),
      m_centre(position),
      m_axes{rotation * Vec3::Right, rotation * Vec3::Up, rotation * Vec3::Forward},
      m_half(shape.m_half) {
  if (shape.m_kind != Shape::Box) {
    m_radius = shape.m_radius;
    m_half = {0, shape.m_kind == Shape::Capsule ? Max(shape.m_height / 2 - m_radius, 0) : 0, 0};
    if (m_half.y == 0) m_axes = {Vec3::Right, Vec3::Up, Vec3::Forward};
  }
  // A box may lie on any of its sides: what points up becomes its y.
  for (size_t i = 0; i < 3; ++i) {
    if (Max(Abs(m_axes[i].x), Abs(m_axes[i].z)) > 1e-6f) continue;
    const size_t next = (i + 1) % 3;
    m_half = {m_half[int(next)], m_half[int(i)], m_half[int((i + 2) % 3)]};
    const Vec3 right = Vec3{m_axes[next].x, 0, m_axes[next].z}.Normalized();
    m_axes = {right, Vec3::Up, Vec3{-right.z, 0, right.x}};
    m_kind = Upright;
    break;
  }
}

Solid::Solid(const std::array<Vec3, 3>& corners)
    : m_kind(Triangle), m_centre((corners[0] + corners[1] + corners[2]) / 3) {
  for (size_t i = 0; i < 3; ++i) m_axes[i] = corners[i] - m_centre;
}

Bounds Solid::GetBounds() const {
  Bounds bounds;
  if (m_kind == Triangle) {
    for (Vec3 corner : m_axes) bounds.Add(corner);
  } else {
    const Vec3 size = Abs(m_axes[0]) * m_half.x + Abs(m_axes[1]) * m_half.y + Abs(m_axes[2]) * m_half.z;
    bounds = {-size, size};
  }
  return {m_centre + bounds.m_min - Vec3::One * m_radius, m_centre + bounds.m_max + Vec3::One * m_radius};
}

Vec3 Solid::Outermost(Vec3 direction) const {
  const Vec3 along = In(direction);
  Vec3 core;
  for (int i = 0; i < 3; ++i) core[i] = Abs(along[i]) < 0.001f ? 0 : Sign(along[i]) * m_half[i];
  return m_centre + Out(core) + direction * m_radius;
}

float Solid::Upness(Vec3 normal) const {
  constexpr float belongs = 0.001f;
  float best = normal.y;
  if (m_radius > 0) return best;
  if (m_kind == Triangle) {
    const Vec3 face = Cross(m_axes[1] - m_axes[0], m_axes[2] - m_axes[0]).Normalized();
    const float side = Dot(face, normal);
    return Abs(side) > belongs ? Max(best, face.y * Sign(side)) : best;
  }
  for (Vec3 face : m_axes) {
    const float side = Dot(face, normal);
    if (Abs(side) > belongs) best = Max(best, face.y * Sign(side));
  }
  return best;
}

Gap GapBetween(const Solid& a, const Solid& b) {
  Gap gap;
  if (IsPointAndBox(a, b)) {
    gap = GapToBox(b.In(a.m_centre - b.m_centre), b.m_half + Vec3{0, a.m_half.y, 0});
    gap.m_normal = b.Out(gap.m_normal);
  } else {
    gap = GapOfCores(a, b);
  }
  gap.m_distance -= a.m_radius + b.m_radius;
  return gap;
}

bool Meets(const Solid& moving, Vec3 step, const Solid& other, float skin, Touch& touch) {
  const float contact = moving.m_radius + other.m_radius;
  if (IsPointAndBox(moving, other)) {
    const Vec3 half = other.m_half + Vec3{0, moving.m_half.y, 0};
    const Vec3 from = other.In(moving.m_centre - other.m_centre), way = other.In(step);
    if (!FollowGap([&](float time) { return GapToBox(from + way * time, half); }, way, contact, skin, touch)) {
      return false;
    }
    touch.m_normal = other.Out(touch.m_normal);
    return true;
  }
  Solid moved = moving;
  const auto gapAt = [&](float time) {
    moved.m_centre = moving.m_centre + step * time;
    return GapOfCores(moved, other);
  };
  return FollowGap(gapAt, step, contact, skin, touch);
}

}  // namespace Engine
