#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Plane.h"
#include "engine/math/Pose.h"
#include "engine/math/Vec2.h"

#include <array>

namespace Engine {

/// The position and projection of a camera, without a dependency on a window or GPU.
///
/// Points have three kinds of coordinates. World coordinates are in metres. Viewport coordinates have x and y from 0 to
/// 1 from the lower left corner of the picture, and z is the distance in front of the camera in metres. Screen
/// coordinates have x and y in pixels instead.
struct View {
  Mat4 m_toCamera;    // the view matrix: transforms from world to camera space, where the camera looks along -z
  Mat4 m_projection;  // to clip space, where the depth is from -w (near) to w (far)
  Vec2 m_pixels;      // size of the picture

  static View From(const Pose& camera, const Mat4& projection, Vec2 pixels);

  Vec3 ToViewport(Vec3 world) const;
  Vec3 FromViewport(Vec3 viewport) const;
  Vec3 ToScreen(Vec3 world) const { return Scale(ToViewport(world), {m_pixels.x, m_pixels.y, 1}); }
  Vec3 FromScreen(Vec3 screen) const;
  /// Returns a ray from the near plane through a pixel, with a direction of length 1.
  Ray RayThrough(Vec2 pixel) const;

  /// Returns the planes of the view frustum: left, right, bottom, top, near, far. Visible points are on the positive
  /// side of all six.
  std::array<Plane, 6> Planes() const;
};

/// The planes of a view frustum, precomputed to test many boxes.
class Frustum {
public:
  explicit Frustum(const View& view) : m_planes(view.Planes()) {}
  /// Returns false if the box is certainly not visible. Some invisible boxes near the edges pass the test.
  bool MaySee(const Bounds& bounds) const;

private:
  std::array<Plane, 6> m_planes;
};

/// Converts a projection to the GPU's depth range, from 0 to w. Use it only for drawing.
Mat4 ToGpu(const Mat4& projection);

}  // namespace Engine
