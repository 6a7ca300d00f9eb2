#pragma once
#include "base/utils/LayerInfo.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/Mover.h"

namespace Zanter {
using namespace Engine;

/// Where skaters can stand in an arena, by its lasting walls alone. Both ends bake it like this, so an aim marker shows
/// the place that the server will choose. What this gives has its own copy of the walls: any thread may call it.
inline auto ArenaNavigationBaker(const CollisionWorld& walls, const Bounds& playableSpace) {
  const Capsule skater{.m_blockedBy = {.m_layers = 1u << LayerInfo::WorldLayerID}};
  return [obstacles = NavigationMesh::ObstaclesOf(walls, playableSpace, skater), playableSpace, skater] {
    return std::make_unique<NavigationMesh>(obstacles, playableSpace, skater);
  };
}

}  // namespace Zanter
