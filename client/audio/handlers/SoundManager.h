#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// Plays what the match and the menus want to be heard.
class SoundManager : public Engine::Component {
public:
  void Initialize() {}
  void OnUpdate() {}
  void Shutdown() {}
};

}  // namespace Zanter
