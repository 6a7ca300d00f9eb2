#include "base/utils/SceneObjectExtension.h"

#include "engine/render/Camera.h"

namespace Zanter {
namespace {

Vec3 RelativePosition(const Node& pivot, const Node& node) {
  return RelativePose(pivot.WorldPose(), node.WorldPose()).m_position;
}

}  // namespace

bool TransformExtensions::IsVisibleFrom(const Node& transform, const Camera& camera) {
  return Frustum(camera.GetView()).MaySee(Bounds::Around(transform.Position(), transform.LocalPose().m_scale));
}

void TransformPlus::FollowTransform(const Node& objToFollow, Node& target, const Node& fromPivot, const Node& toPivot) {
  target.SetPosition(toPivot.WorldPose().TransformPoint(RelativePosition(fromPivot, objToFollow)));
}

void TransformPlus::FollowTransform(const Node& objToFollow, Node& target, const Node& fromPivot, const Node& toPivot,
                                    Quat orbitRotationOffset, Vec3 localRotationOffset) {
  target.SetPosition(
      toPivot.WorldPose().TransformPoint(orbitRotationOffset * RelativePosition(fromPivot, objToFollow)));
  target.SetRotation(toPivot.Rotation() * objToFollow.Rotation() * fromPivot.Rotation().Inverse() *
                     Quat::FromEuler(localRotationOffset));
}

}  // namespace Zanter
