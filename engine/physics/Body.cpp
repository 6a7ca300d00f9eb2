#include "engine/physics/Body.h"

#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {

void Body::WhenEnabled() { Physics::Of(GetWorld()).m_bodies.push_back(this); }
void Body::WhenDisabled() {
  for (Ref<Body>& one : Physics::Of(GetWorld()).m_bodies) {
    if (one == this) one = {};  // not erased, as the list may be in use by a loop
  }
}

void Body::AddForce(Vec3 force, ForceMode kind) {
  if (!force.IsFinite()) return;
  const bool countsMass = kind == ForceMode::Force || kind == ForceMode::Impulse;
  const bool isAtOnce = kind == ForceMode::Impulse || kind == ForceMode::VelocityChange;
  (isAtOnce ? m_velocity : m_acceleration) += countsMass ? force / Max(m_mass, 1e-3f) : force;
  m_resting = 0;
}

void Body::Advance(float seconds) {
  if (m_isKinematic || !(seconds > 0)) return;
  if (m_hasGravity) m_acceleration += Physics::Of(GetWorld()).m_gravity;
  m_velocity = (m_velocity + m_acceleration * seconds) * Clamp01(1 - m_drag * seconds);
  m_acceleration = {};

  Node& node = GetNode();
  const Vec3 from = node.Position(), at = Fly(from, seconds);
  m_resting = Distance(at, from) < 0.001f ? m_resting + seconds : 0;
  node.SetPosition(at);

  for (size_t i = 0; i < m_collisions.size() && IsActive(); ++i) {
    const auto isSame = [&](const Collision& before) { return before.m_other == m_collisions[i].m_other; };
    if (std::none_of(m_collisionsBefore.begin(), m_collisionsBefore.end(), isSame)) m_collided.Raise(m_collisions[i]);
  }
}

/// Moves for some time, bouncing off obstacles or sliding along them. Returns the new position.
Vec3 Body::Fly(Vec3 at, float seconds) {
  m_collisionsBefore.swap(m_collisions);
  m_collisions.clear();
  const Physics& physics = Physics::Of(GetWorld());
  const Ref<Collider> collider = GetNode().Find<Collider>();
  const ColliderSettings* shape = collider ? physics.Find(collider->Handle()) : nullptr;
  if (!shape) return at + m_velocity * seconds;

  const Vec3 offset = shape->m_position - at;
  const ColliderId own[] = {collider->Handle()};
  const QueryFilter filter{.m_layers = physics.CollidingWith(shape->m_layer), .m_ignored = own};
  for (int i = 0; i < 4; ++i) {
    const Vec3 displacement = m_velocity * seconds;
    const auto hit = physics.Sweep(shape->m_shape, at + offset, shape->m_rotation, displacement, filter);
    if (!hit) return at + displacement;
    const float fraction = hit->m_distance / displacement.Length();
    at += displacement * fraction;
    seconds *= 1 - fraction;

    const float speed = -Dot(m_velocity, hit->m_normal);
    const Vec3 along = m_velocity + hit->m_normal * speed;
    const float rebound = speed > 0.5f ? speed * m_restitution : 0;  // a minimum speed, so that bouncing ends
    m_velocity = MoveTowards(along, {}, speed * m_friction) + hit->m_normal * rebound;
    m_collisions.push_back({hit->m_collider, hit->m_point, hit->m_normal, speed});
  }
  return at;
}

void Body::Describe(Schema<Body>& schema) {
  schema.Fields<&Body::m_mass, &Body::m_drag, &Body::m_restitution, &Body::m_friction, &Body::m_hasGravity,
                &Body::m_isKinematic>();
}

}  // namespace Engine
