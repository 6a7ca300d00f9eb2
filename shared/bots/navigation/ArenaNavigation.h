#pragma once
#include "base/utils/LayerInfo.h"
#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/Mover.h"

namespace Zanter {
using namespace Engine;

/// Returns a function that builds the navigation mesh of an arena, considering only its permanent walls. Client and
/// server use the same mesh, so an aim marker shows the position that the server will choose. The function has its own
/// copy of the obstacles and can run on any thread.
inline auto ArenaNavigationBaker(const CollisionWorld& walls, const Bounds& playableSpace) {
  const CharacterCapsule skater{.m_blockedBy = {.m_layers = 1u << LayerInfo::WorldLayerID}};
  return [obstacles = NavigationMesh::ObstaclesOf(walls, playableSpace, skater), playableSpace, skater] {
    return std::make_unique<NavigationMesh>(obstacles, playableSpace, skater);
  };
}

}  // namespace Zanter
