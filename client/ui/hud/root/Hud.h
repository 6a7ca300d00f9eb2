#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// The root of the HUD scene.
class Hud : public Engine::Component {};

}  // namespace Zanter
