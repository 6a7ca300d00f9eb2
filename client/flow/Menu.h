#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// The root of the menu scene, which holds the stages behind the menus. They vanish while there is an arena: both would
/// be in one place.
class Menu : public Engine::Component {
private:
  void EachFrame() override;
};

}  // namespace Zanter
