#pragma once
#include "engine/physics/CollisionWorld.h"

namespace Engine {
class Node;
}

namespace Zanter::Server {
using namespace Engine;

/// The trigger volumes of an arena, such as control zones. Finds those that a skater is in.
class TriggerVolumes {
public:
  /// Adds the volume of the node's collider. Without a collider, the volume contains nobody.
  ColliderId Add(const Node& node);
  /// Returns the volumes that contain a skater whose feet are at this position. The result is valid until the next
  /// call.
  const std::vector<ColliderId>& Containing(Vec3 feet);

private:
  CollisionWorld m_world;
  std::vector<ColliderId> m_found;
};

}  // namespace Zanter::Server
