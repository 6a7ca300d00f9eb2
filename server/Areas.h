#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Engine {
class Node;
}

namespace Zanter::Server {
using namespace Engine;

/// Parts of an arena that notice who stands in them.
class Areas {
public:
  /// What the node's collider encloses. Without a collider nobody ever stands there.
  ColliderId Add(const Node& node);
  /// Those in which somebody stands whose feet are there. Holds until the next call.
  const std::vector<ColliderId>& At(Vec3 feet);

private:
  CollisionWorld m_world;
  std::vector<ColliderId> m_found;
};

}  // namespace Zanter::Server
