#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Marker in the scenes of arenas, without function on a client, because the server places the players.
class PlayerSpawner : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
