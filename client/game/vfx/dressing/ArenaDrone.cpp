#include "client/game/vfx/dressing/ArenaDrone.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void ArenaDrone::Describe(Schema<ArenaDrone>& schema) {
  using T = ArenaDrone;
  schema.Fields<&T::m_MaxSpeed, &T::m_Altitude, &T::m_Offset, &T::m_TimeToReachTarget, &T::m_IsUsingWobble,
                &T::m_WobbleMovementRange, &T::m_WobbleMovementMaxSpeed, &T::m_IsUsingRotation, &T::m_MinRotationAngles,
                &T::m_MaxRotationAngles, &T::m_RotationSpeed, &T::m_RotationChangeDelay>();
  schema.Optional<&T::m_BodyToRotate, &T::m_TrackedTransform>();
}

void ArenaDrone::OnUpdate(float deltatime) {
  UpdateState(deltatime);
  UpdateRotation(deltatime);
  UpdateMovement(deltatime);
}

void ArenaDrone::UpdateRotation(float deltaTime) {
  if (!m_IsUsingRotation || !m_BodyToRotate) return;
  m_DelayBeforeNextRotationChange -= deltaTime;
  if (m_DelayBeforeNextRotationChange <= 0) {
    Vec3 angles;
    for (int axis = 0; axis < 3; ++axis) {
      angles[axis] = GetWorld().GetRandom().Float(m_MinRotationAngles[axis], m_MaxRotationAngles[axis]);
    }
    m_TargetRotation = Quat::FromEuler(angles);
    m_DelayBeforeNextRotationChange = m_RotationChangeDelay;
  }
  m_BodyToRotate->SetRotation(MoveTowards(m_BodyToRotate->Rotation(), m_TargetRotation, m_RotationSpeed * deltaTime));
}

void ArenaDrone::UpdateMovement(float deltaTime) {
  MoveToTrackedObject(deltaTime);
  ApplyWobbleMovement(deltaTime);
}

void ArenaDrone::MoveToTrackedObject(float deltaTime) {
  if (!m_TrackedTransform) return;
  const Vec3 target = m_TrackedTransform->Position() + Vec3::Up * m_Altitude + m_Offset;
  m_Position = SmoothDamp(m_Position, target, m_MovementVelocity, m_TimeToReachTarget, deltaTime, m_MaxSpeed);
  GetNode().SetPosition(m_Position);
}

void ArenaDrone::ApplyWobbleMovement(float deltaTime) {
  if (!m_IsUsingWobble) return;
  if (Distance(m_WobblePosition, m_TargetWobblePosition) < 1) {
    m_TargetWobblePosition = GetWorld().GetRandom().InSphere() * m_WobbleMovementRange;
  }
  m_WobblePosition = SmoothDamp(m_WobblePosition, m_TargetWobblePosition, m_WobbleMovementVelocity, 1, deltaTime,
                                m_WobbleMovementMaxSpeed);
  GetNode().SetPosition(GetNode().Position() + m_WobblePosition);
}

}  // namespace Zanter
