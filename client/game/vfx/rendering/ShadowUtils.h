#pragma once
#include "engine/math/Mat4.h"

namespace Engine {
class Light;
}

namespace Zanter {

using namespace Engine;

/// Calculates the matrices of a spot light's shadow map, for effects that sample it.
struct ShadowUtils {
  static constexpr float MinShadowNearPlane = 0.0001f;

  struct SpotLightMatrices {
    Mat4 m_view, m_deviceProjection, m_inverseViewProjection;
    Mat4 m_worldToShadow;  // x, y and depth range from 0 to 1 after the division by w
    Vec3 m_lightDirection;
  };

  /// Returns the matrices of the shadow map that the engine renders for this light.
  static SpotLightMatrices ExtractSpotLightData(const Light& light);
  static SpotLightMatrices ExtractSpotLightMatrix(const Light& light, float spotAngle, float nearPlane,
                                                  float aspectRatio);
  static Mat4 ExtractSpotLightProjectionMatrix(float range, float spotAngle, float nearPlane, float aspectRatio);
  /// Inverts a view matrix that consists only of a rotation and a translation.
  static Mat4 InvertView(const Mat4& view);
  /// Returns the inverse of `projection * view`.
  static Mat4 InvertPerspective(const Mat4& projection, const Mat4& view);
};

}  // namespace Zanter
