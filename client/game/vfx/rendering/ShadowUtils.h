#pragma once
#include "engine/math/Mat4.h"

namespace Engine {
class Light;
}

namespace Zanter {

using namespace Engine;

/// The matrices of a spot's shadow map, for effects that look into it.
struct ShadowUtils {
  static constexpr float MinShadowNearPlane = 0.0001f;

  struct SpotLightMatrices {
    Mat4 m_view, m_deviceProjection, m_inverseViewProjection;
    Mat4 m_worldToShadow;  // x, y and depth from 0 to 1, after the division by w
    Vec3 m_lightDirection;
  };

  /// Of the map that the engine draws for this light.
  static SpotLightMatrices ExtractSpotLightData(const Light& light);
  static SpotLightMatrices ExtractSpotLightMatrix(const Light& light, float spotAngle, float nearPlane,
                                                  float aspectRatio);
  static Mat4 ExtractSpotLightProjectionMatrix(float range, float spotAngle, float nearPlane, float aspectRatio);
  /// Of a view that only turns and moves.
  static Mat4 InvertView(const Mat4& view);
  /// The inverse of `projection * view`.
  static Mat4 InvertPerspective(const Mat4& projection, const Mat4& view);
};

}  // namespace Zanter
