#include "shared/pawn/movement/MovementRotation.h"

namespace Zanter {

float MovementRotation::GetGlobalAngularRotation(float deltaTime, const Node& transform) const {
  const float step = m_AngularSpeed * deltaTime;
  float heading = m_AngularTargetAngle;
  switch (m_RotationType) {
    case RotationTypes::None: return 0;
    case RotationTypes::AroundY: return step;
    case RotationTypes::AlignSight: break;
    case RotationTypes::AlignToTarget: {
      if (!m_TargetTransform) return 0;
      const Vec3 toTarget = m_TargetTransform->Position() - transform.Position();
      const Vec3 direction = Vec3{toTarget.x, 0, toTarget.z}.Normalized();
      heading += Atan2(direction.x, direction.z);
    }
  }
  const Vec3 forward = transform.Forward();
  const float turn = heading - Atan2(forward.x, forward.z);
  const float angle = Abs(turn);
  if (angle > Pi) return -Sign(turn) * Min(2 * Pi - angle, step);
  return Sign(turn) * Min(angle, step);
}

}  // namespace Zanter
