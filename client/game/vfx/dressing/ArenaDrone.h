#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Quat.h"

namespace Zanter {

/// A decorative drone that hovers above a node. It follows the node with a delay, wobbles around its path, and rotates
/// its body by small random angles.
class ArenaDrone : public ZanterBehaviour {
public:
  Ref<Node> m_TrackedTransform;  // if null, only the wobble moves the drone

  static void Describe(Schema<ArenaDrone>& schema);

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  virtual void UpdateState(float /*deltaTime*/) {}
  virtual void UpdateRotation(float deltaTime);
  virtual void UpdateMovement(float deltaTime);
  virtual void MoveToTrackedObject(float deltaTime);
  virtual void ApplyWobbleMovement(float deltaTime);

  float m_MaxSpeed = 50;  // in metres per second
  float m_Altitude = 10;
  Vec3 m_Offset;
  float m_TimeToReachTarget = 0.3f;

  bool m_IsUsingWobble = true;
  float m_WobbleMovementRange = 5, m_WobbleMovementMaxSpeed = 5;

  bool m_IsUsingRotation = true;
  Ref<Node> m_BodyToRotate;
  Vec3 m_MinRotationAngles{5, 5, 5}, m_MaxRotationAngles{5, 5, 5};
  float m_RotationSpeed = 5;  // in degrees per second
  float m_RotationChangeDelay = 0.5f;

  Vec3 m_Position, m_MovementVelocity;  // exclude the wobble

private:
  Vec3 m_WobblePosition, m_TargetWobblePosition, m_WobbleMovementVelocity;
  Quat m_TargetRotation;
  float m_DelayBeforeNextRotationChange = 0;
};

}  // namespace Zanter
