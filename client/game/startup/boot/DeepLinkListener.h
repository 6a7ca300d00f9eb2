#pragma once
#include <string_view>

namespace Engine {
class World;
}

namespace Zanter {

/// Asks the platform for the link that launched the game.
class DeepLinkListener {
public:
  explicit DeepLinkListener(Engine::World& world) : m_world(world) {}
  /// The platform passes the link to this method of this node, or an empty string if there is none. A desktop does so
  /// immediately, inside this call.
  void Init(std::string_view node, std::string_view method);

private:
  Engine::World& m_world;
};

}  // namespace Zanter
