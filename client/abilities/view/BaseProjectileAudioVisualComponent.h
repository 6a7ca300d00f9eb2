#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// What is seen and heard of a projectile, or of an ability in the arena.
class BaseProjectileAudioVisualComponent : public Engine::Component {};

}  // namespace Zanter
