#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// The owner of all screens and popups.
class ScreenManager : public Engine::Component {
public:
  void Initialize() {}
};

}  // namespace Zanter
