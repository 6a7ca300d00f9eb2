#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// A point in an arena between which the distances are calculated in advance (see NavigationEstimationMap).
class NavigationEstimationAnchor : public Engine::Component {};

}  // namespace Zanter
