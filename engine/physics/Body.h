#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

/// How Body::AddForce applies a force: during the next step or immediately, and divided by the mass or not.
enum class ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 };

/// A collision of a body with a collider.
struct Collision {
  Ref<Collider> m_other;
  Vec3 m_point, m_normal;  // the normal points towards the body
  float m_speed = 0;       // speed at which they collided, along the normal
};

/// Lets its node fly, fall and bounce. The first collider of its node is its shape; a body without a collider passes
/// through everything. Bodies move after each fixed step, one after the other. They treat everything else as fixed,
/// so they don't push other objects. They don't rotate.
class Body : public Component {
public:
  void AddForce(Vec3 force, ForceMode kind = ForceMode::Force);
  Vec3 Velocity() const { return m_velocity; }
  void SetVelocity(Vec3 velocity) { m_velocity = velocity; }

  /// A kinematic body only moves when its node is moved.
  void SetKinematic(bool isKinematic) { m_isKinematic = isKinematic; }
  void SetGravity(bool hasGravity) { m_hasGravity = hasGravity; }
  /// Returns whether the body has been at rest for half a second. Any force wakes it.
  bool IsSleeping() const { return m_resting >= 0.5f; }

  /// Raised once for each contact, when it begins.
  Event<const Collision&>& Collided() { return m_collided; }

  static void Describe(Schema<Body>& schema);

private:
  friend class Physics;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void Advance(float seconds);
  Vec3 Fly(Vec3 at, float seconds);

  float m_mass = 1;
  float m_drag = 0;         // rate at which the velocity decays, per second
  float m_restitution = 0;  // fraction of the speed that remains after bouncing off a surface
  /// Friction coefficient: how much of the impact's speed also slows the movement along the surface.
  float m_friction = 0.5f;
  bool m_hasGravity = true;
  bool m_isKinematic = false;

  Vec3 m_velocity;
  Vec3 m_acceleration;                                      // sum of the forces for the next step, divided by the mass
  float m_resting = 0;                                      // time at rest, in seconds
  std::vector<Collision> m_collisions, m_collisionsBefore;  // collisions of this step and of the previous one
  Event<const Collision&> m_collided;
};

}  // namespace Engine
