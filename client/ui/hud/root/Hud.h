#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// Component on the root node of the HUD scene.
class Hud : public Engine::Component {};

}  // namespace Zanter
