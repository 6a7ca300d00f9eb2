#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

/// How a push counts: over the step or at once, divided by the mass or not.
enum class Push { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 };

/// What a body bumped into.
struct Bump {
  Ref<Collider> m_other;
  Vec3 m_point, m_normal;  // the normal points at the body
  float m_speed = 0;       // along the normal
};

/// Lets its node fly, fall and bounce, with the first collider of its node as its shape; without one nothing stops it.
/// Bodies move after each fixed step, one after the other. To a body everything else stands still: it pushes nothing
/// aside, and what it hits doesn't set it spinning.
class Body : public Component {
public:
  void Add(Vec3 push, Push kind = Push::Force);
  Vec3 Velocity() const { return m_velocity; }
  void SetVelocity(Vec3 velocity) { m_velocity = velocity; }
  Vec3 Spin() const { return m_spin; }
  /// Degrees a second about each axis of the world.
  void SetSpin(Vec3 spin) { m_spin = spin; }

  /// A kinematic body goes only where its node is put.
  bool IsKinematic() const { return m_isKinematic; }
  void SetKinematic(bool isKinematic) { m_isKinematic = isKinematic; }
  void SetGravity(bool hasGravity) { m_hasGravity = hasGravity; }
  /// It has come to rest. Any push wakes it.
  bool IsSleeping() const { return m_resting >= 0.5f; }

  /// Once for each touch, when it begins.
  Event<const Bump&>& Bumped() { return m_bumped; }

  static void Describe(Schema<Body>& schema);

private:
  friend class Physics;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void Advance(float seconds);
  Vec3 Fly(Vec3 at, float seconds);

  float m_mass = 1;
  float m_drag = 0;
  float m_spinDrag = 0.05f;
  float m_bounce = 0;       // the part of the speed that a hit gives back
  float m_friction = 0.5f;  // the part of a hit's change of speed that also slows it along the ground
  bool m_hasGravity = true;
  bool m_isKinematic = false;

  Vec3 m_velocity, m_spin;
  Vec3 m_acceleration;                       // of the next step
  float m_resting = 0;                       // seconds
  std::vector<Bump> m_bumps, m_bumpsBefore;  // of this step and of the last one
  Event<const Bump&> m_bumped;
};

}  // namespace Engine
