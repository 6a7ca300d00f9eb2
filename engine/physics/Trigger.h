#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

/// Reports after each step which colliders have entered or left the colliders of its node. It notices everything that
/// its layer collides with, except other triggers. Make its own colliders triggers, too; otherwise nothing can enter
/// them.
///
/// A collider that is disabled or destroyed inside is reported as leaving in the next step. A disabled trigger forgets
/// all colliders.
class Trigger : public Component {
public:
  Event<Ref<Collider>> m_entered;
  Event<Ref<Collider>> m_left;  // null if the collider was destroyed, but its Id is still valid

  std::span<const Ref<Collider>> Inside() const { return m_inside; }

  static void Describe(Schema<Trigger>& schema);

private:
  friend class Physics;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void UpdateInside();

  std::vector<Ref<Collider>> m_inside, m_before;
  std::vector<ColliderId> m_found;
};

}  // namespace Engine
