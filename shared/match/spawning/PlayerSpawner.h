#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Arenas may carry this mark. It has no work on a client: the server places the players.
class PlayerSpawner : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
