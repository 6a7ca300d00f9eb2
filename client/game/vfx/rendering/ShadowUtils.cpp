#include "client/game/vfx/rendering/ShadowUtils.h"

#include "engine/object/Node.h"
#include "engine/render/Light.h"
#include "engine/render/View.h"

namespace Zanter {

ShadowUtils::SpotLightMatrices ShadowUtils::ExtractSpotLightData(const Light& light) {
  return ExtractSpotLightMatrix(light, light.m_angle, light.m_shadowNear, 1);
}

ShadowUtils::SpotLightMatrices ShadowUtils::ExtractSpotLightMatrix(const Light& light, float spotAngle, float nearPlane,
                                                                   float aspectRatio) {
  const Node& node = light.GetNode();
  const Mat4 view = Mat4::FromPose({}, {}, {1, 1, -1}) * InvertView(Mat4::FromPose(node.Position(), node.Rotation()));
  const Mat4 projection = ToGpu(ExtractSpotLightProjectionMatrix(light.m_range, spotAngle, nearPlane, aspectRatio));
  const Mat4 toTexture = Mat4::FromPose({0.5f, 0.5f, 0}, {}, {0.5f, 0.5f, 1});
  return {view, projection, InvertPerspective(projection, view), toTexture * projection * view, node.Forward()};
}

Mat4 ShadowUtils::ExtractSpotLightProjectionMatrix(float range, float spotAngle, float nearPlane, float aspectRatio) {
  return Mat4::Perspective(spotAngle, aspectRatio, Max(nearPlane, MinShadowNearPlane), range);
}

Mat4 ShadowUtils::InvertView(const Mat4& view) {
  Mat4 inverse = Mat4{{view.m_columns[0], view.m_columns[1], view.m_columns[2], {0, 0, 0, 1}}}.Transposed();
  const Vec3 back = -inverse.TransformDirection(view.m_columns[3].Xyz());
  inverse.m_columns[3] = {back.x, back.y, back.z, 1};
  return inverse;
}

Mat4 ShadowUtils::InvertPerspective(const Mat4& p, const Mat4& view) {
  const Mat4 rows{{{1 / p(0, 0), 0, 0, p(0, 2) / p(0, 0)},
                   {0, 1 / p(1, 1), 0, p(1, 2) / p(1, 1)},
                   {0, 0, 0, -1},
                   {0, 0, 1 / p(2, 3), p(2, 2) / p(2, 3)}}};
  return InvertView(view) * rows.Transposed();
}

}  // namespace Zanter
