#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// The root of the menu scene, which holds the stages behind the menus.
class Menu : public Engine::Component {};

}  // namespace Zanter
