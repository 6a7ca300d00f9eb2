#pragma once
#include "engine/object/Node.h"

namespace Zanter {

/// Ends its node at once: for what helps its authors and has no place in the game.
class KillAtStart : public Engine::Component {
private:
  void WhenWoken() override { DestroyNow(GetNode()); }
};

}  // namespace Zanter
