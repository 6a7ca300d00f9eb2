#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

/// Reports after each step who has entered and who has left the colliders of its node. It notices all that its layer
/// collides with, other triggers aside. Its own colliders should be triggers, too, or nobody can get in.
///
/// Who is switched off or destroyed inside leaves with the next step; a trigger that is switched off forgets everybody.
class Trigger : public Component {
public:
  Event<Ref<Collider>> m_entered;
  Event<Ref<Collider>> m_left;  // empty for one that is gone; its Id still tells who it was

  std::span<const Ref<Collider>> Inside() const { return m_inside; }

  static void Describe(Schema<Trigger>& schema);

private:
  friend class Physics;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void LookInside();

  std::vector<Ref<Collider>> m_inside, m_before;
  std::vector<ColliderId> m_found;
};

}  // namespace Engine
