#pragma once
#include "engine/content/Asset.h"

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

/// One step of a game mode's script, such as starting a timer or showing a popup. The server runs the scripts and does
/// its share of what an effect says; each client launches its own copy. Effects that concern clients alone and need
/// their classes lie in client/game.
class BaseGameModeEffect : public Asset {
public:
  /// Does the client's share, in the client's world.
  virtual void LaunchEffect(World& world) const = 0;
};

}  // namespace Zanter
