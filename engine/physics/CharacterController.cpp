#include "engine/physics/CharacterController.h"

#include "engine/object/Node.h"
#include "engine/physics/Physics.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {

QueryFilter CharacterController::BlockedBy() {
  m_ignoredNow = m_ignoredIds;
  m_ignoredNow.push_back(Handle());
  for (const Ref<Collider>& other : m_ignored) {
    if (other) m_ignoredNow.push_back(other->Handle());
  }
  return {.m_layers = Physics::Of(GetWorld()).CollidingWith(GetNode().Layer()), .m_ignored = m_ignoredNow};
}

void CharacterController::Move(Vec3 step) {
  const CharacterCapsule capsule{
      .m_radius = m_radius,
      .m_height = m_height,
      .m_maxSlope = m_maxSlope,
      .m_stepHeight = m_stepHeight,
      .m_blockedBy = BlockedBy(),
  };
  const MoveResult moved = Engine::Move(Physics::Of(GetWorld()), capsule, GetNode().Position(), step);
  m_isGrounded = moved.m_grounded;
  GetNode().SetPosition(moved.m_position);
}

bool CharacterController::HasGroundAt(Vec3 position) {
  const Ray down{position + Vec3::Up * m_stepHeight, -Vec3::Up};
  return Physics::Of(GetWorld()).Raycast(down, 2 * m_stepHeight, BlockedBy()).has_value();
}

void CharacterController::Ignore(Ref<Collider> other, bool ignore) {
  std::erase_if(m_ignored, [&](const Ref<Collider>& one) { return !one || one == other; });
  if (ignore && other) m_ignored.push_back(other);
}

/// Ignores the node's scale and rotation.
ColliderSettings CharacterController::MakeSettings() const {
  ColliderSettings settings = Collider::MakeSettings();
  settings.m_position = GetNode().Position() + Vec3::Up * (Max(m_height / 2, m_radius));
  settings.m_rotation = {};
  return settings;
}

void CharacterController::Describe(Schema<CharacterController>& schema) {
  schema.Fields<&CharacterController::m_radius, &CharacterController::m_height, &CharacterController::m_maxSlope,
                &CharacterController::m_stepHeight>();
}

}  // namespace Engine
