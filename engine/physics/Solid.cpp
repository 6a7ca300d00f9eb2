#include "engine/physics/Solid.h"

namespace Engine {

Solid::Solid(const Shape& shape, Vec3 position, Quat rotation)
    : m_kind(Oriented),
      m_centre(position),
      m_axes{rotation * Vec3::Right, rotation * Vec3::Up, rotation * Vec3::Forward},
      m_halfExtents(shape.m_halfExtents) {
  if (shape.m_kind != Shape::Box) {
    m_radius = shape.m_radius;
    m_halfExtents = {0, shape.m_kind == Shape::Capsule ? Max(shape.m_height / 2 - m_radius, 0) : 0, 0};
    if (m_halfExtents.y == 0) m_axes = {Vec3::Right, Vec3::Up, Vec3::Forward};
  }
  // If one of the box's axes is vertical, makes it the y axis.
  for (size_t i = 0; i < 3; ++i) {
    if (Max(Abs(m_axes[i].x), Abs(m_axes[i].z)) > 1e-6f) continue;
    const size_t next = (i + 1) % 3;
    m_halfExtents = {m_halfExtents[int(next)], m_halfExtents[int(i)], m_halfExtents[int((i + 2) % 3)]};
    const Vec3 right = Vec3{m_axes[next].x, 0, m_axes[next].z}.Normalized();
    m_axes = {right, Vec3::Up, Vec3{-right.z, 0, right.x}};
    m_kind = Upright;
    break;
  }
}

Solid::Solid(const std::array<Vec3, 3>& vertices)
    : m_kind(Triangle), m_centre((vertices[0] + vertices[1] + vertices[2]) / 3) {
  for (size_t i = 0; i < 3; ++i) m_axes[i] = vertices[i] - m_centre;
}

Bounds Solid::GetBounds() const {
  Bounds bounds;
  if (m_kind == Triangle) {
    for (Vec3 vertex : m_axes) bounds.Add(vertex);
  } else {
    const Vec3 size =
        Abs(m_axes[0]) * m_halfExtents.x + Abs(m_axes[1]) * m_halfExtents.y + Abs(m_axes[2]) * m_halfExtents.z;
    bounds = {-size, size};
  }
  return {m_centre + bounds.m_min - Vec3::One * m_radius, m_centre + bounds.m_max + Vec3::One * m_radius};
}

Vec3 Solid::SupportPoint(Vec3 direction) const {
  const Vec3 along = ToLocal(direction);
  Vec3 core;
  for (int i = 0; i < 3; ++i) core[i] = Abs(along[i]) < 0.001f ? 0 : Sign(along[i]) * m_halfExtents[i];
  return m_centre + ToWorld(core) + direction * m_radius;
}

float Solid::GroundNormalY(Vec3 normal) const {
  constexpr float tolerance = 0.001f;
  float best = normal.y;
  if (m_radius > 0) return best;
  if (m_kind == Triangle) {
    const Vec3 face = Cross(m_axes[1] - m_axes[0], m_axes[2] - m_axes[0]).Normalized();
    const float side = Dot(face, normal);
    return Abs(side) > tolerance ? Max(best, face.y * Sign(side)) : best;
  }
  for (Vec3 face : m_axes) {
    const float side = Dot(face, normal);
    if (Abs(side) > tolerance) best = Max(best, face.y * Sign(side));
  }
  return best;
}

}  // namespace Engine
