#pragma once
#include "engine/content/Asset.h"

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

/// One step of a game mode's script, such as starting a timer or showing a popup. The server runs the scripts and
/// executes its part of an effect; each client launches its own copy. Effects that need client classes are in
/// client/game.
class BaseGameModeEffect : public Asset {
public:
  /// Executes the client's part of the effect.
  virtual void LaunchEffect(World& world) const = 0;
};

}  // namespace Zanter
