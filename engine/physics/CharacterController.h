#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/Mover.h"

namespace Engine {

/// Lets its node walk: an upright capsule whose lower end is at the node's position. Other objects collide with it as
/// with any collider. It is stopped by everything that its layer collides with.
class CharacterController : public Collider {
public:
  /// Moves the node as described at Engine::Move.
  void Move(Vec3 step);
  /// Returns whether the last move ended on ground that isn't too steep.
  bool IsGrounded() const { return m_isGrounded; }
  /// Returns whether there is ground at that place, at most one step higher or lower.
  bool HasGroundAt(Vec3 position);

  /// Turns collisions with another collider off or on. For example, a door lets its own team pass.
  void Ignore(Ref<Collider> other, bool ignore = true);
  /// Turns collisions off for a collider that belongs to no component, such as those of the game server's arena.
  void Ignore(ColliderId other) { m_ignoredIds.push_back(other); }
  /// Returns a filter for what stops this controller. It is valid until the next call or move.
  QueryFilter BlockedBy();

  float Radius() const { return m_radius; }
  float Height() const { return m_height; }

  static void Describe(Schema<CharacterController>& schema);

private:
  Shape MakeShape(Vec3) const override { return Shape::OfCapsule(m_radius, m_height); }
  ColliderSettings MakeSettings() const override;

  float m_radius = 0.35f;
  float m_height = 1.8f;
  float m_maxSlope = 45;
  float m_stepHeight = 0.3f;
  bool m_isGrounded = false;
  std::vector<Ref<Collider>> m_ignored;
  std::vector<ColliderId> m_ignoredIds, m_ignoredNow;  // the latter is what the last filter ignores
};

}  // namespace Engine
