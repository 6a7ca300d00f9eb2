#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// A place in an arena to and from which ways are measured beforehand (NavigationEstimationMap).
class NavigationEstimationAnchor : public Engine::Component {};

}  // namespace Zanter
