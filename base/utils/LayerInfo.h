#pragma once
#include <array>
#include <string_view>

namespace Zanter {
namespace LayerDetail {

inline constexpr std::array<std::string_view, 13> LayerNames = {
    "Default", "Player", "PlayerCapsule", "Death", "PlayerCombatCollision", "PlaceableObjectCollision",
    "World",   "Ghost",  "Replay",        "Ball",  "CollisionSurface",      "CutsceneIgnored",
    "Door",
};
consteval int LayerOf(std::string_view name) {
  int layer = 0;
  while (LayerNames.at(size_t(layer)) != name) ++layer;
  return layer;
}

}  // namespace LayerDetail

/// Numbers of the layers that the game's objects are on. The content file `Global/layers` lists the same layers in the
/// same order; the content checker verifies that.
struct LayerInfo {
  static constexpr auto& Names = LayerDetail::LayerNames;

  static constexpr int m_defaultLayerID = LayerDetail::LayerOf("Default");
  static constexpr int PlayerLayerID = LayerDetail::LayerOf("Player");
  static constexpr int m_playerLayerID = PlayerLayerID;
  static constexpr int m_playerCapsuleLayerID = LayerDetail::LayerOf("PlayerCapsule");
  static constexpr int DeathLayerID = LayerDetail::LayerOf("Death");
  static constexpr int PlayerCombatCollisionID = LayerDetail::LayerOf("PlayerCombatCollision");
  static constexpr int PlaceableObjectLayerID = LayerDetail::LayerOf("PlaceableObjectCollision");
  static constexpr int WorldLayerID = LayerDetail::LayerOf("World");
  static constexpr int GhostLayerID = LayerDetail::LayerOf("Ghost");
  static constexpr int m_replayLayerID = LayerDetail::LayerOf("Replay");
  static constexpr int m_ballLayerID = LayerDetail::LayerOf("Ball");
  static constexpr int m_collisionSurfaceLayerID = LayerDetail::LayerOf("CollisionSurface");
  static constexpr int m_cutsceneIgnoredLayerID = LayerDetail::LayerOf("CutsceneIgnored");
  static constexpr int DoorLayerID = LayerDetail::LayerOf("Door");
};

}  // namespace Zanter
