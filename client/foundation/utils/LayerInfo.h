#pragma once
#include <array>
#include <string_view>

namespace Zanter {
namespace Detail {

inline constexpr std::array<std::string_view, 12> LayerNames = {
    "Default", "Player", "PlayerCapsule", "Death", "PlayerCombatCollision", "PlaceableObjectCollision",
    "World",   "Ghost",  "Replay",        "Ball",  "CollisionSurface",      "CutsceneIgnored",
};
consteval int LayerOf(std::string_view name) {
  int layer = 0;
  while (LayerNames.at(size_t(layer)) != name) ++layer;
  return layer;
}

}  // namespace Detail

/// The numbers of the layers on which the game's objects lie. The content's `Global/layers` lists the same ones in the
/// same order, which the content checker sees to.
struct LayerInfo {
  static constexpr auto& Names = Detail::LayerNames;

  static constexpr int m_defaultLayerID = Detail::LayerOf("Default");
  static constexpr int PlayerLayerID = Detail::LayerOf("Player");
  static constexpr int m_playerCapsuleLayerID = Detail::LayerOf("PlayerCapsule");
  static constexpr int DeathLayerID = Detail::LayerOf("Death");
  static constexpr int PlayerCombatCollisionID = Detail::LayerOf("PlayerCombatCollision");
  static constexpr int PlaceableObjectLayerID = Detail::LayerOf("PlaceableObjectCollision");
  static constexpr int WorldLayerID = Detail::LayerOf("World");
  static constexpr int GhostLayerID = Detail::LayerOf("Ghost");
  static constexpr int m_replayLayerID = Detail::LayerOf("Replay");
  static constexpr int m_ballLayerID = Detail::LayerOf("Ball");
  static constexpr int m_collisionSurfaceLayerID = Detail::LayerOf("CollisionSurface");
  static constexpr int m_cutsceneIgnoredLayerID = Detail::LayerOf("CutsceneIgnored");
};

}  // namespace Zanter
