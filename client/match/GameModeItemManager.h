#pragma once

namespace Zanter {

/// The things of an arena that a game mode can use, by their kind.
class GameModeItemManager {
public:
  void TearDown() {}
};

}  // namespace Zanter
