#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// What the player does with keys, pads and the controls on the screen, as the game understands it.
class ZanterInputManager : public Engine::Component {};

}  // namespace Zanter
