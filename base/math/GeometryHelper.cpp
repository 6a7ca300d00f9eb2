#include "base/math/GeometryHelper.h"

#include "engine/object/Node.h"
#include "engine/render/Camera.h"

#include <algorithm>

namespace Zanter {

void GeometryHelper::ExtractPlanesFromCamera(PlaneArray& outPlanes, const Camera& cam) {
  outPlanes = cam.GetView().Planes();
}

void GeometryHelper::AdjustCullingPlanesNearFar(const PlaneArray& originalPlanes, PlaneArray& outPlanes,
                                                const Camera& cam, float newNear, float newFar) {
  outPlanes = originalPlanes;
  const Vec3 position = cam.GetNode().Position(), forward = cam.GetNode().Forward();
  outPlanes[Near].m_offset = -Dot(position + forward * newNear, outPlanes[Near].m_normal);
  outPlanes[Far].m_offset = -Dot(position + forward * newFar, outPlanes[Far].m_normal);
}

bool GeometryHelper::SphereIntersectFrustum(const PlaneArray& planes, Vec3 pos, float radius) {
  return std::ranges::none_of(planes, [&](const Plane& plane) { return plane.Distance(pos) + radius < 0; });
}

bool GeometryHelper::BoundsIntersectFrustum(const PlaneArray& planes, const Bounds& objectBounds) {
  const Vec3 centre = objectBounds.Centre(), extents = objectBounds.Extents();
  return std::ranges::none_of(planes, [&](const Plane& plane) {
    return plane.Distance(centre) + Dot(extents, Max(plane.m_normal, -plane.m_normal)) < 0;
  });
}

void GeometryHelper::FastTRS(Mat4& outMat, Vec3 euler, Vec3 pos) {
  const Vec3 radians = euler * 0.017453292f;
  const float cx = std::cos(radians.x), cy = std::cos(radians.y), cz = std::cos(radians.z);
  const float sx = std::sin(radians.x), sy = std::sin(radians.y), sz = std::sin(radians.z);
  const Vec4 rows[] = {{cy * cz + sx * sy * sz, cz * sx * sy - cy * sz, cx * sy, pos.x},
                       {cx * sz, cx * cz, -sx, pos.y},
                       {cy * sx * sz - cz * sy, cy * cz * sx + sy * sz, cx * cy, pos.z}};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 4; ++column) outMat(row, column) = rows[row][column];
  }
  outMat(3, 3) = 1;
}

void GeometryHelper::FastTRSAndInvTRS(Mat4& outMat, Mat4& outMatInv, Vec3 euler, Vec3 pos) {
  FastTRS(outMat, euler, pos);
  for (int row = 0; row < 3; ++row) {
    const Vec3 axis = outMat.m_columns[row].Xyz();
    for (int column = 0; column < 3; ++column) outMatInv(row, column) = axis[column];
    outMatInv(row, 3) = -Dot(axis, pos);
  }
  outMatInv(3, 3) = 1;
}

}  // namespace Zanter
