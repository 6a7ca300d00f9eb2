#pragma once

namespace Engine {
class Input;
class World;
}  // namespace Engine

namespace Zanter {

/// Returns whether the player is in a match that they may leave. They can't leave the tutorial of the onboarding unless
/// its server stops responding.
bool CanLeaveMatch(Engine::World& world);

/// Blocks game input to the skater while a menu is open. Each menu has its own object. The skater receives input as
/// soon as none of them blocks it.
class GameInputBlock {
public:
  /// The owner must set this to false before it is destroyed.
  void Set(Engine::Input& input, bool blocks);

private:
  static inline int s_count = 0;
  bool m_blocks = false;
};

}  // namespace Zanter
