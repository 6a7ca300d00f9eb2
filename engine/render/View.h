#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Plane.h"
#include "engine/math/Pose.h"
#include "engine/math/Vec2.h"

#include <array>

namespace Engine {

/// From where and how a picture is seen, as plain arithmetic: the same with and without a window.
///
/// A point has three names. In the world it is a Vec3 of metres. In the viewport x and y go from 0 to 1 from the lower
/// left corner of the picture, and z tells how many metres ahead it is. On the screen x and y count pixels instead.
struct View {
  Mat4 m_toCamera;    // a camera looks along its own -z
  Mat4 m_projection;  // depth from -w to w
  Vec2 m_pixels;      // the size of the picture

  static View From(const Pose& camera, const Mat4& projection, Vec2 pixels);

  Vec3 ToViewport(Vec3 world) const;
  Vec3 FromViewport(Vec3 viewport) const;
  Vec3 ToScreen(Vec3 world) const { return Scale(ToViewport(world), {m_pixels.x, m_pixels.y, 1}); }
  Vec3 FromScreen(Vec3 screen) const;
  /// From the nearest visible point under a pixel, with a direction of length 1.
  Ray RayThrough(Vec2 pixel) const;

  /// Left, right, bottom, top, near, far. What is seen lies on the inner side of all six.
  std::array<Plane, 6> Planes() const;
};

/// The planes of a view, ready for many boxes.
class Frustum {
public:
  explicit Frustum(const View& view) : m_planes(view.Planes()) {}
  /// False only for what is certainly out of sight.
  bool MaySee(const Bounds& bounds) const;

private:
  std::array<Plane, 6> m_planes;
};

/// The same projection with a depth from 0 to w, which the GPU uses. Drawing applies it by itself.
Mat4 ToGpu(const Mat4& projection);

}  // namespace Engine
