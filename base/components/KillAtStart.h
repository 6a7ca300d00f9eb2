#pragma once
#include "engine/object/Node.h"

namespace Zanter {

/// Destroys its node immediately. Authors put it on objects that help them edit a scene and have no place in the game.
class KillAtStart : public Engine::Component {
private:
  void WhenWoken() override { DestroyNow(GetNode()); }
};

}  // namespace Zanter
