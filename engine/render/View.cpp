#include "engine/render/View.h"

namespace Engine {
namespace {

/// Negates z: nodes look along +z, cameras along -z.
constexpr Mat4 Mirror{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, -1, 0}, {0, 0, 0, 1}}};

/// Divides by w. Points in the camera's plane have w = 0, and have no position in the picture.
Vec3 Divided(Vec4 v) { return v.w == 0 ? Vec3() : v.Xyz() / v.w; }

}  // namespace

View View::From(const Pose& camera, const Mat4& projection, Vec2 pixels) {
  const Quat back = camera.m_rotation.Inverse();
  return {Mirror * Mat4::FromPose(back * -camera.m_position, back), projection, pixels};
}

Vec3 View::ToViewport(Vec3 world) const {
  const Vec3 seen = m_toCamera.TransformPoint(world);
  const Vec3 clip = Divided(m_projection * Vec4{seen.x, seen.y, seen.z, 1});
  return {clip.x / 2 + 0.5f, clip.y / 2 + 0.5f, -seen.z};
}

Vec3 View::FromViewport(Vec3 viewport) const {
  const Mat4 back = m_projection.Inverse();
  const float x = viewport.x * 2 - 1, y = viewport.y * 2 - 1;
  const Vec3 near = Divided(back * Vec4{x, y, -1, 1}), far = Divided(back * Vec4{x, y, 1, 1});
  const float depth = far.z - near.z;
  const Vec3 seen = depth == 0 ? near : near + (far - near) * ((-viewport.z - near.z) / depth);
  return m_toCamera.Inverse().TransformPoint(seen);
}

Vec3 View::FromScreen(Vec3 screen) const {
  if (m_pixels.x <= 0 || m_pixels.y <= 0) return FromViewport({0.5f, 0.5f, screen.z});
  return FromViewport({screen.x / m_pixels.x, screen.y / m_pixels.y, screen.z});
}

Ray View::RayThrough(Vec2 pixel) const {
  const Mat4 back = (m_projection * m_toCamera).Inverse();
  const float x = m_pixels.x > 0 ? pixel.x / m_pixels.x * 2 - 1 : 0;
  const float y = m_pixels.y > 0 ? pixel.y / m_pixels.y * 2 - 1 : 0;
  const Vec3 near = Divided(back * Vec4{x, y, -1, 1}), far = Divided(back * Vec4{x, y, 1, 1});
  return {near, (far - near).Normalized()};
}

std::array<Plane, 6> View::Planes() const {
  const Mat4 m = m_projection * m_toCamera;
  std::array<Plane, 6> planes;
  for (int i = 0; i < 6; ++i) {
    const Vec4 side = i % 2 ? -m.Row(i / 2) : m.Row(i / 2);
    const Vec4 row = m.Row(3) + side;
    const float length = row.Xyz().Length();
    if (length > 0) planes[size_t(i)] = {row.Xyz() / length, row.w / length};
  }
  return planes;
}

bool Frustum::MaySee(const Bounds& bounds) const {
  const Vec3 centre = bounds.Centre(), extents = bounds.Extents();
  for (const Plane& plane : m_planes) {
    if (plane.Distance(centre) + Dot(Abs(plane.m_normal), extents) < 0) return false;
  }
  return true;
}

Mat4 ToGpu(const Mat4& projection) {
  constexpr Mat4 halve{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 0.5f, 0}, {0, 0, 0.5f, 1}}};
  return halve * projection;
}

}  // namespace Engine
