#pragma once
#include "engine/object/Object.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

class Body;
class Layers;
class Trigger;
class Types;
class World;

/// The collision world of a World: `Physics::Of(GetWorld()).Raycast(ray, 10)`. After each fixed step it moves the
/// bodies, and then updates the triggers.
class Physics : public CollisionWorld {
public:
  explicit Physics(World& world);
  /// Returns the world's physics. The first call creates it.
  static Physics& Of(World& world);

  /// Returns the layers that collide with this one, as defined in the content file `Global/layers`. Without that file,
  /// all layers collide with each other.
  LayerMask CollidingWith(int layer) const;

  Vec3 m_gravity{0, -9.81f, 0};

private:
  friend class Body;
  friend class Trigger;
  void Step();

  World& m_world;
  Ref<Layers> m_layers;
  std::vector<Ref<Body>> m_bodies;
  std::vector<Ref<Trigger>> m_triggers;
};

/// Registers the components of this folder, so that content files can use them.
void AddPhysicsTypes(Types& types);

}  // namespace Engine
