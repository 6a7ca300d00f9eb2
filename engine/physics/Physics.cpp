#include "engine/physics/Physics.h"

#include "engine/content/Content.h"
#include "engine/content/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Trigger.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

namespace Engine {

Physics::Physics(World& world) : m_world(world) {
  if (Content* content = world.Get<Content>(); content && content->Has(Layers::File)) {
    m_layers = content->Load<Layers>(Layers::File);
  }
  world.At(FramePhase::Physics).Add(Bind<&Physics::Step>(this));
}

Physics& Physics::Of(World& world) {
  if (Physics* physics = world.Get<Physics>()) return *physics;
  return world.Provide(std::make_shared<Physics>(world));
}

LayerMask Physics::CollidingWith(int layer) const { return m_layers ? m_layers->CollidingWith(layer) : AllLayers; }

void Physics::Step() {
  const float seconds = m_world.GetTime().Step();
  // Uses indices, as callbacks can disable a body or trigger, which sets its entry to null, or enable one, which
  // appends it.
  for (size_t i = 0; i < m_bodies.size(); ++i) {
    if (m_bodies[i]) m_bodies[i]->Advance(seconds);
  }
  for (size_t i = 0; i < m_triggers.size(); ++i) {
    if (m_triggers[i]) m_triggers[i]->UpdateInside();
  }
  std::erase(m_bodies, nullptr);
  std::erase(m_triggers, nullptr);
}

void AddPhysicsTypes(Types& types) {
  types.Module("Physics")
      .Add<Collider, BoxCollider, SphereCollider, CapsuleCollider, MeshCollider, CharacterController, Trigger, Body>();
}

}  // namespace Engine
