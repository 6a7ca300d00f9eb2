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
  /// The platform hands the link to that method of that node: an empty one when there is none. A desktop does it at
  /// once, inside the call.
  void Init(std::string_view node, std::string_view method);

private:
  Engine::World& m_world;
};

}  // namespace Zanter
