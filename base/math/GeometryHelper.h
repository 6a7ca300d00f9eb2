#pragma once
#include "engine/math/Bounds.h"
#include "engine/math/Mat4.h"
#include "engine/math/Plane.h"

#include <array>

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

/// Helpers for culling and placing many instances in each frame.
class GeometryHelper {
public:
  enum Planes { Left, Right, Bottom, Top, Near, Far };
  /// Planes of a camera's frustum in world space. Their normals point inwards.
  using PlaneArray = std::array<Plane, 6>;

  static void ExtractPlanesFromCamera(PlaneArray& outPlanes, const Camera& cam);
  /// Copies the planes, but moves the near and far ones to these distances from the camera.
  static void AdjustCullingPlanesNearFar(const PlaneArray& originalPlanes, PlaneArray& outPlanes, const Camera& cam,
                                         float newNear, float newFar);
  /// These return false only if the object is completely outside one of the planes.
  static bool SphereIntersectFrustum(const PlaneArray& planes, Vec3 pos, float radius);
  static bool BoundsIntersectFrustum(const PlaneArray& planes, const Bounds& objectBounds);

  /// Rotates by Euler angles in degrees, then translates. The first three numbers of the last row aren't written.
  static void FastTRS(Mat4& outMat, Vec3 euler, Vec3 pos);
  static void FastTRSAndInvTRS(Mat4& outMat, Mat4& outMatInv, Vec3 euler, Vec3 pos);
};

}  // namespace Zanter
