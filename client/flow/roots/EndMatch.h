#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// The root of the scene after a match, which holds its stages.
class EndMatch : public Engine::Component {};

}  // namespace Zanter
