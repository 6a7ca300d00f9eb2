#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// What the player does with keys, pads and the controls on the screen, as the game understands it.
class ZanterInputManager : public Engine::Component {
public:
  void ResetAfkCounter() { m_afkInactivityTimeCounter = 0; }
  float m_afkInactivityTimeCounter = 0;  // seconds since the player did anything
};

}  // namespace Zanter
