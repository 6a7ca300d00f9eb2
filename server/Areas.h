#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Engine {
class Node;
}

namespace Zanter::Server {
using namespace Engine;

/// Areas of an arena, such as control zones, for finding out which of them a skater is in.
class Areas {
public:
  /// Adds the area inside the node's collider. An area without a collider contains nobody.
  ColliderId Add(const Node& node);
  /// Returns the areas that contain a skater with this position of the feet. The result is valid until the next call.
  const std::vector<ColliderId>& At(Vec3 feet);

private:
  CollisionWorld m_world;
  std::vector<ColliderId> m_found;
};

}  // namespace Zanter::Server
