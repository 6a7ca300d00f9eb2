#pragma once
#include "engine/object/Object.h"
#include "engine/physics/CollisionWorld.h"

namespace Engine {

class Body;
class Layers;
class Trigger;
class Types;
class World;

/// The collision world that belongs to a World: `Physics::Of(GetWorld()).CastRay(ray, 10)`. After each step it moves
/// the bodies, and then lets the triggers see who came and went.
class Physics : public CollisionWorld {
public:
  explicit Physics(World& world);
  /// Made when somebody first asks for it.
  static Physics& Of(World& world);

  /// By the content's `Global/layers`. Without that file, all layers collide with each other.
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

/// All components of this folder that files may name.
void AddPhysicsTypes(Types& types);

}  // namespace Engine
