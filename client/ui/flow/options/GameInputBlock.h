#pragma once

namespace Engine {
class Input;
class World;
}  // namespace Engine

namespace Zanter {

/// Returns true during a match. The tutorial of the onboarding can only be left if its server doesn't respond.
bool CanLeaveMatch(Engine::World& world);

/// Blocks game input to the skater while a menu is open. The skater receives input again when the last of these objects
/// is destroyed.
class GameInputBlock {
public:
  void Set(Engine::Input& input, bool blocks);

private:
  static inline int s_count = 0;
  bool m_blocks = false;
};

}  // namespace Zanter
