#pragma once
#include "client/foundation/utils/LayerInfo.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/Mover.h"

namespace Zanter {
using namespace Engine;

/// Where skaters can stand in an arena, by its lasting walls alone. Both ends bake it like this, so an aim marker shows
/// the place that the server will choose.
inline std::unique_ptr<NavigationMesh> BakeArenaNavigation(const CollisionWorld& walls, const Bounds& playableSpace) {
  const Capsule skater{.m_blockedBy = {.m_layers = 1u << LayerInfo::WorldLayerID}};
  return std::make_unique<NavigationMesh>(walls, playableSpace, skater);
}

}  // namespace Zanter
