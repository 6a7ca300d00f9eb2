#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/Mover.h"

namespace Engine {

/// Lets its node walk: an upright capsule whose soles are at the node's place. Others bump into it as into any
/// collider. It is stopped by all that its layer collides with.
class CharacterController : public Collider {
public:
  /// Moves the node as Engine::Move describes it.
  void Move(Vec3 step);
  /// Whether the last move pressed onto ground that one can stand on.
  bool IsGrounded() const { return m_isGrounded; }

  /// From now on it walks through that collider, or not any more: a door lets its own team pass.
  void Ignore(Ref<Collider> other, bool ignore = true);
  /// The same for one that no component stands for.
  void Ignore(ColliderId other) { m_ignoredIds.push_back(other); }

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
  std::vector<ColliderId> m_ignoredIds, m_ignoredNow;
};

}  // namespace Engine
