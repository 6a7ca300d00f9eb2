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

/// For culling and placing many instances in each frame.
class GeometryHelper {
public:
  enum Planes { Left, Right, Bottom, Top, Near, Far };
  /// In the world, with their normals inwards.
  using PlaneArray = std::array<Plane, 6>;

  static void ExtractPlanesFromCamera(PlaneArray& outPlanes, const Camera& cam);
  /// The same planes, but the near and far ones lie at these distances before the camera.
  static void AdjustCullingPlanesNearFar(const PlaneArray& originalPlanes, PlaneArray& outPlanes, const Camera& cam,
                                         float newNear, float newFar);
  /// False only for what lies wholly outside of one plane.
  static bool SphereIntersectFrustum(const PlaneArray& planes, Vec3 pos, float radius);
  static bool BoundsIntersectFrustum(const PlaneArray& planes, const Bounds& objectBounds);

  /// Turns by Euler angles in degrees, then moves. The first three numbers of the last row stay as they are.
  static void FastTRS(Mat4& outMat, Vec3 euler, Vec3 pos);
  static void FastTRSAndInvTRS(Mat4& outMat, Mat4& outMatInv, Vec3 euler, Vec3 pos);
};

}  // namespace Zanter
